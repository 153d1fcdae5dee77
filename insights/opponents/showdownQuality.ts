import {
  buildInsightEvidence,
  buildInsightMetric,
  type InsightFinding,
  type InsightMetric,
  type InsightSlice,
} from '../findings/finding';
import { sumOf } from '../findings/groupBy';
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
  if (showdowns < LEAST_SHOWDOWNS) return null;
  const isWeak = ({ category }: ShowdownCategory) => SHOWDOWN_CATEGORY_GROUPS.weak.includes(category);
  const isStrong = ({ category }: ShowdownCategory) => SHOWDOWN_CATEGORY_GROUPS.strong.includes(category);
  const weak = profile.filter(isWeak);
  const weakPct = (sumOf(weak, row => row.showdowns) * 100) / showdowns;
  const strongPct = (sumOf(profile.filter(isStrong), row => row.showdowns) * 100) / showdowns;

  if (weakPct >= MANY_WEAK_PCT) {
    const metric = buildInsightMetric('weak_showdown_pct', 'Weak hands at showdown', weakPct, showdowns);
    const most = weak.reduce((top, row) => (row.showdowns > top.showdowns ? row : top));
    const score = ((weakPct - 25) / 100) * Math.sqrt(showdowns) * 1.5;
    return finding('showdown-weak', score, metric, [sliceOf(most, showdowns)]);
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
  ...{ key, subject: 'villain', family: 'showdown_quality', kind: 'tendency', assertionTier: 'showdown' },
  ...{ target: { spotTypeId: 0, spotLabel: 'Showdown hand quality', street: 'POSTFLOP' }, score },
  evidence: { ...buildInsightEvidence(metric, metric.opps), supportingSlices },
});

const sliceOf = ({ category, showdowns }: ShowdownCategory, all: number): InsightSlice => ({
  ...{ dimension: 'board_tier', bucketKey: category, bucketLabel: category.replaceAll('_', ' '), opps: showdowns },
  metrics: [buildInsightMetric('showdown_pct', 'Share of showdowns', (showdowns * 100) / all, showdowns)],
});
