import { within } from './answerButtons.view';

/** The size at a share of the bar, in halves. Right below the end it is the end. */
export function draggedSize(share: number, minBB: number, maxBB: number): number {
  const size = Math.round((minBB + within(share, 0, 1) * (maxBB - minBB)) * 2) / 2;
  return maxBB - size < 0.5 ? maxBB : within(size, minBB, maxBB);
}

export const filledShare = (sizeBB: number, minBB: number, maxBB: number) =>
  maxBB <= minBB ? 1 : within((sizeBB - minBB) / (maxBB - minBB), 0, 1);
