import type { Card } from '../poker/cards';
import { RANKS } from '../poker/cards';

/** Whether a stack fits a choice such as "100bb", "short" or "all". */
export function stackDepthMatches(depthBb: number, choice: string | null | undefined): boolean {
  const [, exactBb] = /^(\d+)bb$/.exec(choice ?? '') ?? [];
  if (exactBb) return depthBb === Number(exactBb);
  const bucket = DRILL_STACK_BUCKETS.find(({ key }) => key === choice);
  return !bucket || (bucket.min < depthBb && depthBb <= bucket.max);
}

/** In big blinds. `max` belongs to the bucket, `min` to the one below. */
export const DRILL_STACK_BUCKETS = [
  { key: 'short', label: 'Short', min: 0, max: 25 },
  { key: 'mid', label: 'Mid', min: 25, max: 60 },
  { key: 'deep', label: 'Deep', min: 60, max: Number.POSITIVE_INFINITY },
] as const;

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
