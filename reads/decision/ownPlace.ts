import type { PercentileProfile } from '../../readWorker/ranges/boardMap';

/**
 * How much of his own range a hand beats, where its place among all hands of the board is known. Who has bet twice holds few
 * weak hands, so that one of the best hands of a board can be in the middle of what he has.
 */
export function ownPlace(percentile: number, range: PercentileProfile | null): number {
  if (!range) return percentile;
  const { median_pct: median, top10_share: top, nut_share: nuts } = range;
  const known = [
    [0, 0],
    [median, 0.5],
    [0.9, top === null ? null : 1 - top],
    [0.97, nuts === null ? null : 1 - nuts],
    [1, 1],
  ].filter((point): point is [number, number] => !point.includes(null));
  const points = known.sort(([a], [b]) => a - b);
  const after = Math.max(
    1,
    points.findIndex(([at]) => at >= percentile),
  );
  const [[from, low], [to, high]] = [points[after - 1]!, points[after]!];
  return to === from ? high : low + ((high - low) * (percentile - from)) / (to - from);
}
