import type { SpotStreet } from '../patternsContext';

/** A high confidence rests on 200 decisions, a moderate one on 50. */
export type ExploitConfidence = 'high' | 'moderate' | 'low';

/** How a group of players acts in one spot. */
export type ExploitScanRow = {
  spotTypeId: number;
  spotLabel: string;
  displayName: string;
  street: SpotStreet;
  opps: number;
  isFacingSpot: boolean;
  isOpportunitySpot: boolean;
  isPostflop: boolean;
  foldPct: number;
  /** Bets and raises. Calls don't count here. */
  activePct: number;
  avgResultBb: number;
  avgPotBb: number;
  avgFacingSizeMidpointPct: null;
  /** The size that is faced most often in this spot, by whomever. */
  modalSizeBucketId: number | null;
};

/** A spot in which players fold more often than a bet of the usual size needs. */
export type OverfoldExploit = {
  spotTypeId: number;
  spotLabel: string;
  displayName: string;
  street: SpotStreet;
  totalOpps: number;
  foldPct: number;
  /** What the fold percentage is at least, as far as so few decisions tell. */
  foldPctWilsonLow: number;
  breakEvenPct: number;
  foldExcessPct: number;
  evPerOppBb: number;
  avgPotBb: number;
  exploitScore: number;
  confidenceLevel: ExploitConfidence;
  headline: string;
  detail: string;
  category: 'overfold';
};
