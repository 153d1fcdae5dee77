/*
 * Judges whether a player shows weak hands too often or strong ones very often, and makes at most
 * one finding of it. detectShowdownQuality derives the shares from starting-hand categories and
 * passes them to showdownQualityFinding, which applies the limits and also accepts shares worked
 * out by a caller. Too few showdowns, or shares that reach neither limit, give null.
 */
import { sumOf } from '../../figures/sums';
import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
} from '../findings/finding';
import type { HandCategory, ShowdownCategory } from '../patternsContext';

/** How good the starting hands of each kind are that somebody shows. */
export const SHOWDOWN_CATEGORY_GROUPS: Record<'strong' | 'medium' | 'weak', HandCategory[]> = {
  strong: ['pocket_pair', 'suited_broadway', 'offsuit_broadway'],
  medium: ['suited_ace', 'suited_connector', 'suited_gapper'],
  weak: ['offsuit_ace', 'suited_other', 'offsuit_other'],
};

const LEAST_SHOWDOWNS = 8;
const MANY_WEAK_PCT = 35;
const MANY_STRONG_PCT = 65;

/** Shows weak hands often, or hardly any. */
export function detectShowdownQuality(profile: ShowdownCategory[]): InsightFinding | null {
  const showdowns = sumOf(profile, row => row.showdowns);
  const of = (group: keyof typeof SHOWDOWN_CATEGORY_GROUPS) =>
    profile.filter(({ category }) => SHOWDOWN_CATEGORY_GROUPS[group].includes(category));
  // Without showdowns this divides by zero, but showdownQualityFinding returns null before it
  // reads the result.
  const pctOf = (rows: ShowdownCategory[]) => (sumOf(rows, row => row.showdowns) * 100) / showdowns;
  const weak = of('weak');
  return showdownQualityFinding({ showdowns, weak, weakPct: pctOf(weak), strongPct: pctOf(of('strong')) });
}

type Quality = {
  showdowns: number;
  /** The weak kinds among them. */
  weak: ShowdownCategory[];
  weakPct: number;
  strongPct: number;
};

export function showdownQualityFinding({ showdowns, weak, weakPct, strongPct }: Quality): InsightFinding | null {
  if (showdowns < LEAST_SHOWDOWNS) return null;
  // Weak hands are tested first and win when both limits are met: 7 weak and 13 strong of 20
  // showdowns are exactly 35% and 65%.
  if (weakPct >= MANY_WEAK_PCT) {
    const metric = buildInsightMetric('weak_showdown_pct', 'Weak hands at showdown', weakPct, showdowns);
    // Undefined when no weak kind is listed, which can happen because the share may come from made
    // hands. The finding then has no slice.
    const [most] = weak.toSorted((a, b) => b.showdowns - a.showdowns);
    // At 50% of 16 showdowns this is 0.25 × 4 × 1.5 = 1.5.
    const score = ((weakPct - 25) / 100) * Math.sqrt(showdowns) * 1.5;
    return finding('showdown-weak', score, metric, most ? [sliceOf(most, showdowns)] : []);
  }
  if (strongPct < MANY_STRONG_PCT) return null;
  const metric = buildInsightMetric('strong_showdown_pct', 'Strong hands at showdown', strongPct, showdowns);
  return finding('showdown-strong', ((strongPct - 50) / 100) * Math.sqrt(showdowns) * 1.2, metric, []);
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

/**
 * The share is taken of all showdowns, but opps is the count of this kind: 4 of 16 give 25% with 4
 * opps.
 */
const sliceOf = ({ category, showdowns }: ShowdownCategory, all: number): InsightSlice => ({
  dimension: 'board_tier',
  bucketKey: category,
  bucketLabel: category.replaceAll('_', ' '),
  opps: showdowns,
  metrics: [buildInsightMetric('showdown_pct', 'Share of showdowns', (showdowns * 100) / all, showdowns)],
});
