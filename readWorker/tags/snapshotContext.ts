import type { PotOddsCategory } from '../../study/potOdds';

/** Street, stacks and price of a decision, in big blinds. */
export type SnapshotContext = {
  street: 'FLOP' | 'TURN' | 'RIVER';
  potBB: number;
  effectiveStackBB: number | null;
  heroCards: string | null;
  /** Null where the hero faces no bet. */
  potOdds: TagPotOdds | null;
};

export type TagPotOdds = {
  isFacingBet: true;
  betAmountBB: number;
  potBB: number;
  potOdds: number;
  /** "3.0:1" */
  potOddsRatio: string;
  impliedOddsPercentage: number;
  potOddsCategory: PotOddsCategory;
  requiredEquity: number;
  mdf_if_heads_up: number;
  continueShare: number;
};
