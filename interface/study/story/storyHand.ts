import type { BettingStreet, ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import type { Card } from '../../../poker/cards';
import { bigBlindOf, boardOf, cardsOf, type ReplayHand, scriptWithSizes } from '../../replay';

/** What a hand's story is told from. Amounts are in chips. */
export type StoryHand = {
  bigBlind: number;
  board: Card[];
  players: { name: string; position: string; startingStack: number; cards: Card[] }[];
  /** -1 when he only watched. */
  heroIndex: number;
  posts: StoryPost[];
  actions: StoryAction[];
  heroResult: number | null;
};
/** A dead post is no part of a bet. */
export type StoryPost = { playerIndex: number; amount: number; isDead: boolean };
export type StoryAction = {
  street: BettingStreet;
  playerIndex: number;
  type: 'fold' | 'check' | 'call' | 'bet' | 'raise' | 'allin';
  /** Put in by this action. A raise may tell only what the player has in front after it. */
  amount?: number;
  toTotal?: number;
};

const ACTIONS: ReadonlySet<string> = new Set(['fold', 'check', 'call', 'bet', 'raise', 'allin']);
const DEAD_POSTS: ReadonlySet<string> = new Set(['ante', 'dead']);

/** Null for a hand that doesn't tell how it was played. */
export function storyHandFromReplay(hand: ReplayHand): StoryHand | null {
  if (!hand.actionScript?.length) return null;
  const { playerChips = [], info, posts = [] } = hand;
  const heroIndex = info?.heroSeatIndex ?? playerChips.findIndex(({ hero }) => hero);
  return {
    bigBlind: bigBlindOf(hand),
    board: boardOf(hand),
    players: storyPlayers(hand, heroIndex),
    heroIndex,
    posts: posts.map(({ playerIndex, amount, type }) => ({ playerIndex, amount, isDead: DEAD_POSTS.has(type) })),
    actions: storyActions(hand),
    heroResult: playerChips[heroIndex]?.winLoss ?? null,
  };
}

function storyPlayers(hand: ReplayHand, heroIndex: number): StoryHand['players'] {
  const { playerChips = [], players = [], preflopSummary, spoilers = [] } = hand;
  return playerChips.map(({ pos, name, chips }, index) => {
    const shown = [
      players[index]?.cards,
      index === heroIndex ? preflopSummary?.cards : undefined,
      spoilers.find(spoiler => spoiler.pos === pos)?.cards,
    ];
    const cards = shown.map(cardsOf).find(({ length }) => length > 0) ?? [];
    return { name, position: seatName(pos), startingStack: chips, cards };
  });
}

function storyActions(hand: ReplayHand): StoryAction[] {
  const { script, sizes } = scriptWithSizes(hand);
  return script.flatMap((entry, place) => {
    if (entry.isNewStreet || entry.street === 'showdown') return [];
    const type = entry.action.type.toLowerCase();
    if (!ACTIONS.has(type)) return [];
    return [storyAction(entry as ScriptAction & { street: BettingStreet }, type as StoryAction['type'], sizes[place]!)];
  });
}

function storyAction(
  { street, playerIndex, action }: ScriptAction & { street: BettingStreet },
  type: StoryAction['type'],
  size: number,
): StoryAction {
  const isAllIn = action.allin && (type === 'bet' || type === 'raise');
  return {
    street,
    playerIndex,
    type: isAllIn ? 'allin' : type,
    // A raise adds less than it says where blinds were short: its total is what counts.
    ...(type === 'raise' ? { toTotal: size } : { amount: size }),
  };
}
