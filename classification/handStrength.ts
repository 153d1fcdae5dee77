import type { Card } from '../handHistory/parsedHand';
import { rankValue } from './rankValue';

type Holding = {
  hole: [number, number];
  isPocketPair: boolean;
  /** Ranks from high to low, repeats kept. */
  board: number[];
  /** How often each rank and each suit occurs among all cards. */
  rankCounts: number[];
  suitCounts: number[];
  /** The ranks of all cards from low to high, each once. An ace is both 1 and 14. */
  ladder: number[];
};

// The first test that holds gives the answer. The cards on the board count as fully as the player's own.
const HAND_STRENGTHS = [
  { strength: 'quads', holds: h => h.rankCounts.some(count => count >= 4) },
  {
    strength: 'fullHouse',
    holds: h => h.rankCounts.some(count => count >= 3) && ranksHeld(h, count => count >= 2) >= 2,
  },
  { strength: 'flush', holds: h => h.suitCounts.some(count => count >= 5) },
  { strength: 'straight', holds: h => hasRun(h, { cards: 5, span: 5 }) },
  { strength: 'set', holds: h => h.isPocketPair && h.board.includes(h.hole[0]) },
  { strength: 'trips', holds: h => !h.isPocketPair && h.hole.some(rank => timesOnBoard(h, rank) === 2) },
  { strength: 'twoPair', holds: h => ranksHeld(h, count => count === 2) >= 2 },
  { strength: 'overPair', holds: h => h.isPocketPair && h.hole[0] > h.board[0]! },
  { strength: 'topPair', holds: h => h.hole.includes(h.board[0]!) },
  { strength: 'middlePair', holds: h => h.board.length >= 3 && h.hole.includes(h.board[1]!) },
  { strength: 'weakPair', holds: h => h.hole.includes(h.board.at(-1)!) },
  { strength: 'underPair', holds: h => h.isPocketPair && h.hole[0] < h.board.at(-1)! },
  { strength: 'flushDraw', holds: h => h.suitCounts.includes(4) },
  { strength: 'oesd', holds: h => hasRun(h, { cards: 4, span: 4 }) },
  { strength: 'gutshot', holds: h => hasRun(h, { cards: 4, span: 5 }) },
  { strength: 'aceHigh', holds: h => h.hole.includes(rankValue('A')) },
  { strength: 'air', holds: () => true },
] as const satisfies { strength: string; holds: (holding: Holding) => boolean }[];

export type HandStrength = (typeof HAND_STRENGTHS)[number]['strength'];

/** What two hole cards, written as one text such as "AhKd", make of a board. */
export function classifyHandStrength(holeCards: string, board: Card[]): HandStrength {
  const cards = [holeCards.slice(0, 2), holeCards.slice(2, 4), ...board];
  const ranks = cards.map(card => rankValue(card.charAt(0)));
  const [first, second, ...boardRanks] = ranks as [number, number, ...number[]];
  const holding: Holding = {
    hole: [first, second],
    isPocketPair: first === second,
    board: boardRanks.sort((a, b) => b - a),
    rankCounts: countsOf(ranks),
    suitCounts: countsOf(cards.map(card => card.charAt(1))),
    ladder: [...new Set(ranks.includes(14) ? [1, ...ranks] : ranks)].sort((a, b) => a - b),
  };
  return HAND_STRENGTHS.find(({ holds }) => holds(holding))!.strength;
}

const countsOf = <T>(values: T[]) => [...new Set(values)].map(value => values.filter(other => other === value).length);

const ranksHeld = ({ rankCounts }: Holding, test: (count: number) => boolean) => rankCounts.filter(test).length;

const timesOnBoard = ({ board }: Holding, rank: number) => board.filter(other => other === rank).length;

/** Whether so many neighbouring ranks fit into so many steps of the ladder. */
const hasRun = ({ ladder }: Holding, { cards, span }: { cards: number; span: number }) =>
  ladder.some((rank, index) => ladder[index + cards - 1]! - rank === span - 1);
