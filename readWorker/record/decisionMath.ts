import type { Tier } from '../ranges/regionTable';
import type { FuturePressure } from './futurePressure';

/** The price of a decision, and what the hero's hand is worth there. Ratios are fractions. */
export type DecisionMath = {
  bb_size_chips: number;
  pot_chips: number;
  pot_bb: number;
  effective_stack_bb: number | null;
  spr: number | null;
  /** The code of the bet or raise that he faces. What follows is null where he faces none. */
  facing_bet: string | null;
  to_call_chips: number | null;
  to_call_bb: number | null;
  pot_includes_bet: boolean | null;
  required_equity: number | null;
  equity_vs_live_range: number | null;
  equity_by_tier: Partial<Record<Tier, number | null>>;
  /** By hand class, and by the broader keys that have words. The largest part of the range comes first. */
  matchup_by_bucket: Record<string, MatchupBucket>;
  matchup_by_strategic_bucket: Record<string, MatchupBucket>;
  /** The part of his own range that his hand beats now. */
  own_range_ahead_share: number | null;
  mdf: number | null;
  actual_defense_frequency: number | null;
  defense_by_bucket: Record<string, { share: number; continue_freq: number }> | null;
  n_live_villain_combos: number;
  note: string;
  /** Only where the next cards have been solved. */
  future_pressure?: FuturePressure;
};

export type MatchupBucket = {
  share: number;
  hero_equity_vs: number;
  currently_ahead: number;
  removed_share: number;
  equity_contribution: number;
  refs: string[];
};

export type DecisionMathError = { error: 'node_not_found' };
