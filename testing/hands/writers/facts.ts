import { sum, sumOf } from '../../../figures/sums';
import type { Card } from '../../../handHistory/parsedHand';
import type { PlayedAction, PlayedHand, PlayedPlayer, PlayedStreet } from '../playedHand';

export const playerAt = ({ players }: PlayedHand, seat: number): PlayedPlayer =>
  players.find(player => player.seat === seat)!;

export const actionsOn = ({ actions }: PlayedHand, street: PlayedStreet): PlayedAction[] =>
  actions.filter(action => action.street === street);

/** Everything that a player took out of the pots, or only for one of two boards. */
export const wonBy = ({ pots }: PlayedHand, seat: number, board?: number): number =>
  pots
    .flatMap(({ shares }) => shares)
    .filter(share => share.seat === seat && (board === undefined || share.board === board))
    .reduce((total, { amount }) => total + amount, 0);

export const potTotal = ({ pots }: PlayedHand): number => sumOf(pots, ({ amount }) => amount);

export type DealtStreet = {
  street: 'flop' | 'turn' | 'river';
  before: Card[];
  cards: Card[];
  /** Its cards behind those that lay there: "[Ah Kd 2c] [7s]". */
  text: string;
  board: number;
  /** Dealt for both boards, so that there are two such streets. */
  isTwice: boolean;
};

const STREET_CARDS = [
  { street: 'flop', from: 0, to: 3 },
  { street: 'turn', from: 3, to: 4 },
  { street: 'river', from: 4, to: 5 },
] as const;

/** The streets in the order in which they were dealt: the first board to its end, then what the second has of its own. */
export function dealtStreets({ boards }: PlayedHand): DealtStreet[] {
  const [first, second] = boards as [Card[], Card[]?];
  const shared = second ? first.findIndex((card, i) => card !== second[i]) : first.length;
  return boards.flatMap((all, board) =>
    STREET_CARDS.filter(({ from, to }) => to <= all.length && (board === 0 || from >= shared)).map(
      ({ street, from, to }) => {
        const [before, cards] = [all.slice(0, from), all.slice(from, to)];
        const text = `${from ? `[${before.join(' ')}] ` : ''}[${cards.join(' ')}]`;
        return { street, before, cards, text, board, isTwice: from >= shared };
      },
    ),
  );
}

/** What the summary calls a seat: " (button)", " (small blind)", for two players both. */
export function roles({ button, smallBlind, bigBlind }: PlayedHand, seat: number): string {
  const held = [seat === button && 'button', seat === smallBlind && 'small blind', seat === bigBlind && 'big blind'];
  return held.map(role => (role ? ` (${role})` : '')).join('');
}

/** Put something in before the flop, antes aside. */
export const hasBet = ({ posts, actions }: PlayedHand, seat: number): boolean =>
  [...posts, ...actions].some(entry => entry.seat === seat && entry.type !== 'ante' && entry.amount > 0);

/** The seats that hold cards. */
export const dealtIn = ({ players }: PlayedHand): PlayedPlayer[] => players.filter(({ cards }) => cards);

/** The hero when he was dealt in. */
export const heroOf = (hand: PlayedHand): PlayedPlayer | undefined =>
  dealtIn(hand).find(({ seat }) => seat === hand.hero);

export const foldOf = ({ actions }: PlayedHand, seat: number): PlayedAction | undefined =>
  actions.find(action => action.seat === seat && action.type === 'fold');

/** What went back to a player because nobody matched it. */
export const returnedTo = ({ actions }: PlayedHand, seat: number): number =>
  sumOf(actions, ({ type, ...action }) => (type === 'bet-returned' && action.seat === seat ? action.amount : 0));

/** What lies in the middle when a street begins. */
export function potBefore({ posts, actions }: PlayedHand, street: PlayedStreet): number {
  const earlier = actions.slice(0, actions.findIndex(action => action.street === street) >>> 0);
  const signed = earlier.map(({ type, amount }) => (type === 'bet-returned' ? -amount : amount));
  return sum([...posts.map(({ amount }) => amount), ...signed]);
}
