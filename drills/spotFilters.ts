import { type Card, RANKS } from '../poker/cards';

/** Whether a stack fits a choice such as "100bb" or "short". "all" fits any. */
export function stackDepthMatches(depthBB: number, choice: string): boolean {
  if (/^\d+bb$/.test(choice)) return depthBB === Number.parseInt(choice, 10);
  const bucket = DRILL_STACK_BUCKETS.find(({ value }) => value === choice);
  return !bucket || (depthBB > bucket.minBB && depthBB <= bucket.maxBB);
}

/** A depth lies above `minBB` and not above `maxBB`. */
export const DRILL_STACK_BUCKETS = [
  { value: 'short', label: 'Short', minBB: 0, maxBB: 25 },
  { value: 'mid', label: 'Mid', minBB: 25, maxBB: 60 },
  { value: 'deep', label: 'Deep', minBB: 60, maxBB: Number.POSITIVE_INFINITY },
];

export type BoardTexture = 'rainbow' | 'monotone' | 'two-tone' | 'paired';

/** What is asked of a flop. Null is anything. */
export type FlopFilters = { boardTexture: string | null; highCard: string | null };

export function flopFits(board: readonly Card[], { boardTexture, highCard }: FlopFilters): boolean {
  const flop = board.slice(0, 3);
  const suits = new Set(flop.map(card => card[1])).size;
  const ranks = new Set(flop.map(card => card[0]));
  const textures: Record<BoardTexture, boolean> = {
    rainbow: suits === 3,
    'two-tone': suits === 2,
    monotone: suits === 1,
    paired: ranks.size < 3,
  };
  const top = [...RANKS].findLast(rank => ranks.has(rank))!;
  return (
    (boardTexture === null || textures[boardTexture as BoardTexture] === true) &&
    (highCard === null || (highCard === 'T-low' ? RANKS.indexOf(top) <= RANKS.indexOf('T') : top === highCard))
  );
}
