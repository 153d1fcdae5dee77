import type { SolveSide } from '../../poker/solverNode';
import type { Tier } from './regionTable';

/** How strong both ranges are on a board. */
export type BoardMap = Record<SolveSide, RangeStrength> & {
  /** What the player out of position has more of. */
  strong_advantage: number;
  nut_advantage: number | null;
};

export type RangeStrength = {
  total_reach: number;
  tiers: Partial<Record<Tier, { share: number; refs: string[] }>>;
  pct_profile: PercentileProfile;
};

/** Percentiles are places among all hands of the board, from 0 to 1. Null for an empty range. */
export type PercentileProfile = {
  median_pct: number | null;
  /** The parts of the range from 0.9 and from 0.97 up. */
  top10_share: number | null;
  nut_share: number | null;
};
