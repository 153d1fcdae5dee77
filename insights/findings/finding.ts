import type { Counterplays } from '../opponents/counterplay';
import { wilsonLowerBound } from '../spots/foldRates';
import type { Question } from './difference';

/**
 * One observation about how somebody plays, with the figure that proves it. Detectors and patterns make findings; ranking and
 * wording know nothing else.
 */
export type InsightFinding = {
  /** Of several findings with one key only the strongest is told. */
  key: string;
  subject: 'villain' | 'hero';
  /** What kind of habit it is. It chooses the words, and how many of its kind are told. */
  family: string;
  kind: InsightKind;
  /** What the claim rests on, such as "behavioral" for how often he acts and "showdown" for hands he showed. */
  assertionTier: string;
  target: FindingTarget;
  /** The higher, the more it matters. */
  score: number;
  evidence: InsightEvidence;
  /** Advice for the narrative. */
  recommendation?: string;
  /** What may be advised against an opponent. Any play when left out. */
  counterplays?: Counterplays;
  /** What he must do unlike the others, where that is what the sentence says of him. */
  asks?: Question[];
  /** How often he folds there, where no metric says so. */
  foldPct?: number;
  /** Another finding explains this one. */
  suppressedBySynthesis?: boolean;
} & Partial<PatternCard>;

export type InsightKind = 'tendency' | 'strength' | 'exploit' | 'leak';

/** Where the habit shows. The spot type is 0 when it shows in several. */
export type FindingTarget = {
  spotTypeId: number;
  spotLabel: string;
  street: string;
  /** He answers a bet there. */
  isFacing?: boolean;
  /** He made the last bet or raise before. */
  hasInitiative?: boolean;
  ipOopSplit?: IpOopSplit;
};

/** Percentages in and out of position, there only when they differ. */
export type IpOopSplit = { ipOpps: number; oopOpps: number; ipRate: number; oopRate: number };

export type InsightEvidence = {
  primaryMetric: InsightMetric;
  /** Where the habit is strongest. */
  supportingSlices: InsightSlice[];
  /** Where it is weakest, or turns round. */
  counterSlices: InsightSlice[];
  stability: { opps: number; confidence: StabilityConfidence };
};

export type InsightSlice = {
  dimension: string;
  bucketKey: string;
  bucketLabel: string;
  opps: number;
  metrics: InsightMetric[];
  /** From the best bucket to the worst, in percentage points. */
  spread?: number;
};

/** A key that ends in "_pct" means a percentage. */
export type InsightMetric = {
  key: string;
  label: string;
  value: number;
  displayValue: string;
  baseline?: number;
  baselineDisplay?: string;
  opps: number;
};

/** What a finding of several spots together has besides, for its card. */
export type PatternCard = {
  metricDisplay: string;
  shortTip: string;
  correlationCategory: string;
  correlationVariant: string;
  contextChips: ContextChip[];
  detailSections: DetailSection[];
  headlineOverride: string;
};
export type ContextChip = { label: string; value: string; spread?: number };
export type DetailSection = { heading: string; body: string };

export function buildInsightMetric(
  key: string,
  label: string,
  value: number,
  opps: number,
  baseline?: number | null,
): InsightMetric {
  const display = (figure: number) => (key.endsWith('_pct') ? pctText(figure) : rounded(figure, 1));
  return {
    key,
    label,
    value,
    displayValue: display(value),
    opps,
    ...(typeof baseline === 'number' && { baseline, baselineDisplay: display(baseline) }),
  };
}

export const pctText = (pct: number) => `${rounded(pct, 0)}%`;

/** The inner rounding keeps a minus from standing before zero. */
export const rounded = (value: number, digits: number) => Number(value.toFixed(digits)).toFixed(digits);

export const buildInsightEvidence = (primaryMetric: InsightMetric, opps: number): InsightEvidence => ({
  primaryMetric,
  supportingSlices: [],
  counterSlices: [],
  stability: stabilityOf(opps),
});

export const stabilityOf = (opps: number) => ({ opps, confidence: stabilityConfidence(opps) });

export type StabilityConfidence = 'insufficient' | 'early' | 'developing' | 'likely' | 'solid' | 'established';

/** How sure one can be after so many decisions. Above "likely" it takes a measure of how even they are, from 0 to 1. */
export function stabilityConfidence(opps: number, outlierShare = 0, consistencyScore = 0): StabilityConfidence {
  if (opps < 8) return 'insufficient';
  if (opps < 20) return 'early';
  if (opps < 40) return 'developing';
  if (opps < 80 || outlierShare > 0.3) return 'likely';
  if (opps >= 150 && consistencyScore > 0.6) return 'established';
  return opps < 150 && consistencyScore > 0.5 ? 'solid' : 'likely';
}

/** Later streets have larger pots. */
const STREET_SCORE_WEIGHTS = new Map([
  ['RIVER', 1.5],
  ['TURN', 1.2],
]);

/** The farther from what is usual and the more often, the higher. */
export const insightScore = (edge: number, opps: number, street: string) =>
  edge * Math.sqrt(opps) * (STREET_SCORE_WEIGHTS.get(street.toUpperCase()) ?? 1);

/** The lowest share, from 0 to 1, that so many successes still fit to. */
export const insightWilsonLower = (successes: number, trials: number, z = 1.5) =>
  wilsonLowerBound(successes, trials, z) / 100;
