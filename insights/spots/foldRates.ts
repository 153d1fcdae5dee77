import { SIZE_BUCKETS } from '../../classification/dimensions';
import type { SpotStreet } from '../../classification/spotIds';

/** How sure one can be of a rate, by the number of decisions behind it. */
export type ExploitConfidence = 'high' | 'moderate' | 'low';

/** What a bet is worth against players who fold this often. */
export type FoldJudgement = {
  /** The fold rate that the players have at least, with 95% certainty. */
  wilsonLowPct: number;
  breakEvenPct: number;
  /** By how many points they fold more than the bet needs. Always above 0. */
  excessPct: number;
  /** The higher, the more a bettor gains: by excess, certainty and the price of the street. */
  exploitScore: number;
  confidenceLevel: ExploitConfidence;
};

/** Null when the bet doesn't pay for sure. */
export function judgeFolds(folds: number, trials: number, sizePct: number, street: SpotStreet): FoldJudgement | null {
  const wilsonLowPct = wilsonLowerBound(folds, trials);
  const breakEvenPct = breakEvenFoldPct(sizePct);
  const excessPct = wilsonLowPct - breakEvenPct;
  if (excessPct <= 0) return null;
  const exploitScore = excessPct * Math.sqrt(trials) * EXPLOIT_STREET_WEIGHTS[street];
  return { wilsonLowPct, breakEvenPct, excessPct, exploitScore, confidenceLevel: confidenceLevel(trials) };
}

/** Later streets have larger pots. */
const EXPLOIT_STREET_WEIGHTS: Record<SpotStreet, number> = { PREFLOP: 1, FLOP: 1, TURN: 1.2, RIVER: 1.5 };

/** The lowest rate, in percent, that so many successes still fit to: a few hands prove little. */
export function wilsonLowerBound(successes: number, trials: number, z = 1.645): number {
  if (trials === 0) return 0;
  const rate = successes / trials;
  const centre = rate + z ** 2 / (2 * trials);
  const margin = z * Math.sqrt((rate * (1 - rate) + z ** 2 / (4 * trials)) / trials);
  const lowest = (centre - margin) / (1 + z ** 2 / trials);
  return Math.min(100, Math.max(0, lowest * 100));
}

/** How often a bet of this size, in percent of the pot, must win at once to cost nothing. */
const breakEvenFoldPct = (sizePct: number) => (sizePct <= 0 ? 0 : (sizePct / (100 + sizePct)) * 100);

/** The usual size of a bet in the bucket, in percent of the pot. An all-in has none. */
export function sizeBucketMidpoint(bucketId: number | null): number | null {
  const bucket = SIZE_BUCKETS.find(({ id }) => id === bucketId);
  if (!bucket || bucket.minPct < 0) return null;
  // The last bucket is open at its end.
  return bucket.maxPct > 200 ? 175 : (bucket.minPct + bucket.maxPct) / 2;
}

export function confidenceLevel(sampleSize: number): ExploitConfidence {
  if (sampleSize >= 200) return 'high';
  return sampleSize >= 50 ? 'moderate' : 'low';
}
