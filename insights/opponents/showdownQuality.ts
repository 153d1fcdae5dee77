import { sumOf } from '../../figures/sums';
import { LEAST_DECISIONS } from '../findings/chance';
import { high, type Rates } from '../findings/difference';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type Habit,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
} from '../findings/finding';
import { inSpots, isFacingBet } from '../findings/rates';
import type { HandCategory, ShowdownCategory } from '../patternsContext';
import type { OpponentRows } from './opponentRows';

/** How good the starting hands of each kind are that somebody shows. */
export const SHOWDOWN_CATEGORY_GROUPS: Record<'strong' | 'medium' | 'weak', HandCategory[]> = {
  strong: ['pocket_pair', 'suited_broadway', 'offsuit_broadway'],
  medium: ['suited_ace', 'suited_connector', 'suited_gapper'],
  weak: ['offsuit_ace', 'suited_other', 'offsuit_other'],
};

const MANY_WEAK_PCT = 35;
const MANY_STRONG_PCT = 65;

/** Shows weak hands often, or hardly any. */
export function detectShowdownQuality(profile: ShowdownCategory[]): Habit | null {
  const showdowns = sumOf(profile, row => row.showdowns);
  if (showdowns < LEAST_DECISIONS) return null;
  const weak = profile.filter(isOf('weak'));
  return showdownQualityFinding({ showdowns, weak, pctOf: group => shownPct(profile, group), ratesOf: shownRates });
}

export type HandGroup = 'strong' | 'weak';

const isOf =
  (group: HandGroup) =>
  ({ category }: ShowdownCategory) =>
    SHOWDOWN_CATEGORY_GROUPS[group].includes(category);
const shownPct = (profile: ShowdownCategory[], group: HandGroup) =>
  (sumOf(profile.filter(isOf(group)), row => row.showdowns) * 100) / sumOf(profile, row => row.showdowns);
const shownRates =
  (group: HandGroup) =>
  ({ showdownProfile = [] }: OpponentRows): Rates =>
    new Map([['', { pct: shownPct(showdownProfile, group), opps: sumOf(showdownProfile, row => row.showdowns) }]]);

type Quality = {
  showdowns: number;
  /** The weak kinds among them. */
  weak: ShowdownCategory[];
  /** How many of his hands are weak, or strong, and how that is asked of anybody. */
  pctOf: (group: HandGroup) => number;
  ratesOf: (group: HandGroup) => (rows: OpponentRows) => Rates;
};

export function showdownQualityFinding({ showdowns, weak, pctOf, ratesOf }: Quality): Habit | null {
  const [weakPct, strongPct] = [pctOf('weak'), pctOf('strong')];
  if (weakPct >= MANY_WEAK_PCT) {
    const metric = buildInsightMetric('weak_showdown_pct', 'Weak hands at showdown', weakPct, showdowns);
    const [most] = weak.toSorted((a, b) => b.showdowns - a.showdowns);
    const score = ((weakPct - 25) / 100) * Math.sqrt(showdowns) * 1.5;
    // Who bluffs shows weak hands too. That he calls with them has to show in his calls.
    const asks = [high(ratesOf('weak')), high(inSpots(isFacingBet, 'CALL'))];
    return { ...finding('showdown-weak', score, metric, most ? [sliceOf(most, showdowns)] : []), asks };
  }
  if (strongPct < MANY_STRONG_PCT) return null;
  const metric = buildInsightMetric('strong_showdown_pct', 'Strong hands at showdown', strongPct, showdowns);
  const score = ((strongPct - 50) / 100) * Math.sqrt(showdowns) * 1.2;
  return { ...finding('showdown-strong', score, metric, []), asks: [high(ratesOf('strong'))] };
}

const finding = (
  key: string,
  score: number,
  metric: InsightMetric,
  supportingSlices: InsightSlice[],
): InsightFinding => ({
  key,
  subject: 'villain',
  family: 'showdown_quality',
  kind: 'tendency',
  assertionTier: 'showdown',
  target: { spotTypeId: 0, spotLabel: 'Showdown hand quality', street: 'POSTFLOP' },
  score,
  evidence: { ...buildInsightEvidence(metric, metric.opps), supportingSlices },
});

const sliceOf = ({ category, showdowns }: ShowdownCategory, all: number): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey: category,
  bucketLabel: category.replaceAll('_', ' '),
  opps: showdowns,
  metrics: [buildInsightMetric('showdown_pct', 'Share of showdowns', (showdowns * 100) / all, showdowns)],
});
