import type { SolveSide } from '../poker/solverNode';
import type { BothHands, Hands } from './hands';

/** The cards that can follow a board. */
export type NextCards = {
  cards: NextCard[];
  /** By hand, where cards stand for others: makes up for those among them that the hand holds and so can't meet. */
  makesUp: Record<SolveSide, Float64Array>;
};
export type NextCard = {
  card: number;
  /** How much of all that can follow it stands for. */
  share: number;
  /** With this card. */
  board: number[];
  next: () => NextCards;
};

/** After a flop every turn card is played, but only one river card of each rank; after a turn every river card. */
export function cardsAfter(hands: BothHands, board: number[], isSampled = false): NextCards {
  if (board.length === 5) return NO_CARDS;
  const deck = Array.from({ length: 52 }, (_, card) => card).filter(card => !board.includes(card));
  const picked = isSampled ? pickOneOfEachRank(deck, board) : deck.map(card => ({ card, count: 1 }));
  // Each player holds two of the cards that are left.
  const cardsToMeet = isSampled ? deck.length : deck.length - 4;
  const cards = picked.map(({ card, count }): NextCard => {
    const after = [...board, card];
    return { card, share: count / cardsToMeet, board: after, next: once(() => cardsAfter(hands, after, true)) };
  });
  const counts = new Float64Array(52);
  for (const { card, count } of picked) counts[card] = count;
  const makeUp = ({ low, high }: Hands) =>
    Float64Array.from(low, (card, hand) =>
      isSampled ? deck.length / (deck.length - counts[card]! - counts[high[hand]!]!) : 1,
    );
  return { cards, makesUp: { oop: makeUp(hands.oop), ip: makeUp(hands.ip) } };
}
const NO_CARDS: NextCards = { cards: [], makesUp: { oop: new Float64Array(0), ip: new Float64Array(0) } };

/** Takes every suit about as often as it comes, and other cards on other boards. */
function pickOneOfEachRank(deck: number[], board: readonly number[]): { card: number; count: number }[] {
  const missing = [0, 1, 2, 3].map(suit => deck.filter(card => (card & 3) === suit).length);
  const firstSuit = board.reduce((sum, card) => sum + card, 0);
  return Array.from({ length: 13 }, (_, i) => (i * 5 + firstSuit) % 13).flatMap(rank => {
    const live = deck.filter(card => card >> 2 === rank);
    if (live.length === 0) return [];
    const byNeed = live.sort(
      (a, b) => missing[b & 3]! - missing[a & 3]! || ((a + firstSuit + rank) & 3) - ((b + firstSuit + rank) & 3),
    );
    const card = byNeed[0]!;
    missing[card & 3]! -= live.length;
    return [{ card, count: live.length }];
  });
}

function once<T>(make: () => T): () => T {
  let made: T | null = null;
  return () => {
    made ??= make();
    return made;
  };
}
