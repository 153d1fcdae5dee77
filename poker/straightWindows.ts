import { rankLabel } from './cards';

export type StraightWindow = { name: string; high: number; ranks: number[] };

/** The ten runs of five ranks that make a straight, the lowest first. The wheel begins with its ace. */
export const STRAIGHT_WINDOWS: readonly StraightWindow[] = [
  { name: 'wheel', high: 5, ranks: [14, 2, 3, 4, 5] },
  ...[6, 7, 8, 9, 10, 11, 12, 13, 14].map(high => ({
    name: `${rankLabel(high)}_high`,
    high,
    ranks: [high - 4, high - 3, high - 2, high - 1, high],
  })),
];
