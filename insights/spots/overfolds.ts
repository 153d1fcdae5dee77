import type { SpotStreet } from '../../classification/spotIds';
import { type ExploitConfidence, judgeFolds, sizeBucketMidpoint } from './foldRates';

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
  /** The size that is faced most often in this spot, by whomever. */
  modalSizeBucketId: number | null;
};

/** A spot in which players give up more often than the usual bet needs to pay. */
export type OverfoldExploit = {
  spotTypeId: number;
  spotLabel: string;
  displayName: string;
  street: SpotStreet;
  totalOpps: number;
  foldPct: number;
  foldPctWilsonLow: number;
  breakEvenPct: number;
  foldExcessPct: number;
  /** What such a bet wins on average. */
  evPerOppBb: number;
  avgPotBb: number;
  exploitScore: number;
  confidenceLevel: ExploitConfidence;
  headline: string;
  detail: string;
  category: 'overfold';
};

export type OverfoldOptions = {
  /** The least decisions. */
  minTrials?: number;
  /** Who folds, as the headline names him. */
  labelPrefix?: string;
};

const MOST_EXPLOITS = 15;

/** The most profitable first. */
export function scanPopulationOverfolds(
  spots: ExploitScanRow[],
  { minTrials = 30, labelPrefix = 'Population' }: OverfoldOptions = {},
): OverfoldExploit[] {
  return spots
    .filter(({ isFacingSpot, opps }) => isFacingSpot && opps >= minTrials)
    .flatMap(spot => overfoldIn(spot, labelPrefix) ?? [])
    .sort((a, b) => b.exploitScore - a.exploitScore)
    .slice(0, MOST_EXPLOITS);
}

function overfoldIn(spot: ExploitScanRow, labelPrefix: string): OverfoldExploit | null {
  const { spotTypeId, spotLabel, displayName, street, opps, foldPct, avgPotBb } = spot;
  const sizePct = sizeBucketMidpoint(spot.modalSizeBucketId);
  const judgement = sizePct && judgeFolds(Math.round((foldPct / 100) * opps), opps, sizePct, street);
  if (!judgement) return null;
  const { wilsonLowPct, breakEvenPct, excessPct, exploitScore, confidenceLevel } = judgement;
  const evPerOppBb = (excessPct / 100) * avgPotBb;
  return {
    spotTypeId,
    spotLabel,
    displayName,
    street,
    totalOpps: opps,
    foldPct,
    foldPctWilsonLow: wilsonLowPct,
    breakEvenPct,
    foldExcessPct: excessPct,
    evPerOppBb,
    avgPotBb,
    exploitScore,
    confidenceLevel,
    headline: `${labelPrefix} overfolds to ${displayName} (${foldPct.toFixed()}% vs ${breakEvenPct.toFixed()}% BE)`,
    detail:
      `Wilson 90% lower bound: ${wilsonLowPct.toFixed(1)}%. Excess: +${excessPct.toFixed(1)}pp. ` +
      `EV: +${evPerOppBb.toFixed(2)}bb/opp (n=${opps}). Average pot: ${avgPotBb.toFixed(1)}bb.`,
    category: 'overfold',
  };
}
