import type { CoachRead } from '../../../bridge/service';
import { ACCURACY_BANDS } from '../../../drills/coachRead';
import { DRILL_CONCEPTS } from '../../../drills/concepts';
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';

type ConceptStat = CoachRead['conceptStats'][0];

/** The share of good answers over all concepts, from 0 to 100. Null where nothing is known. */
export function readScore(stats: readonly ConceptStat[]): number | null {
  const known = stats.filter(({ accuracy, n }) => Number.isFinite(accuracy) && n > 0);
  const spots = sumOf(known, ({ n }) => n);
  return spots === 0 ? null : roundTo((sumOf(known, ({ accuracy, n }) => accuracy * n) / spots) * 100, 0);
}

const COLORS = { Sharp: '#4bde80', Solid: '#a3e635', Mixed: '#fbbf24', Leaks: '#E74C3C' };
export function scoreBand(score: number) {
  const { label } = ACCURACY_BANDS.find(({ from }) => score >= from)!;
  return { label, color: COLORS[label] };
}

/** The concept that went best; if two went equally well, the first one. */
export const topConcept = (stats: readonly ConceptStat[]): ConceptStat | undefined =>
  stats.toSorted((a, b) => (b.accuracy ?? 0) - (a.accuracy ?? 0))[0];

export const conceptName = (slug: string | undefined) => DRILL_CONCEPTS.get(slug ?? '')?.name ?? (slug || 'Drill');

/** "Mar 5" */
export const readDate = (generatedAt: string | undefined) =>
  generatedAt ? new Date(generatedAt).toLocaleDateString('en-US', { month: 'short', day: 'numeric' }) : '';
