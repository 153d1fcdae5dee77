import type { Tier } from '../ranges/regionTable';

/** The hero's hand against each part of the range that he faces, as the cards lie now. */
export type HeroVsRegions = Partial<Record<Tier, TierStanding>> & { vs_actual_range: RangeStanding };

export type TierStanding = {
  share: number;
  removed_share: number;
  currently_ahead: number | null;
  currently_behind: number | null;
  currently_tied: number | null;
  removed_refs?: string[];
};
export type RangeStanding = { ahead: number | null; behind: number | null; tie: number | null };
