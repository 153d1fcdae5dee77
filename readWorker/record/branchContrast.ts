import type { Tier } from '../ranges/regionTable';

/** The hero's bet against his check: who folds to the one and would have bet after the other. Shares of the villain's range. */
export type BranchContrast = {
  bet_label: string;
  bet_child: string;
  check_child: string;
  folds_to_bet: number;
  stabs_after_check: number;
  fold_and_stab_overlap: number;
  hero_currently_ahead_of_overlap: number | null;
  continues_vs_bet: number;
  hero_equity_vs_continuers: number | null;
  /** The tier with the largest overlap first. */
  by_tier: Partial<Record<Tier, TierContrast>>;
  top_overlap_refs: string[];
  note: string;
};

export type TierContrast = {
  share_of_range: number;
  folds_to_bet: number;
  stabs_after_check: number;
  fold_and_stab: number;
};
