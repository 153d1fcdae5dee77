import { sumOf } from '../../figures/sums';
import {
  type LeakPattern,
  MISTAKE_KINDS,
  type MistakeKind,
  type MistakeKindKey,
  medianPatternSeverity,
  mistakeKindOf,
  type PatternEntry,
} from '../patterns';

export type PatternSort = 'rank' | 'severity' | 'times' | 'recent';

const countOr0 = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** What each order puts first. The service's own order is the rank. */
const FIGURES: Record<PatternSort, (pattern: LeakPattern) => number> = {
  rank: () => 0,
  severity: pattern => medianPatternSeverity(pattern) ?? 0,
  times: ({ counts }) => countOr0(counts?.examples),
  recent: ({ trend }) => countOr0(trend?.recentSessionHits),
};

export const sortPatterns = (entries: readonly PatternEntry[], sort: PatternSort) =>
  entries.toSorted((a, b) => FIGURES[sort](b.pattern) - FIGURES[sort](a.pattern));

/** The kinds of mistakes in the order of the groups, and of the axes of the chart. */
export const MISTAKE_KIND_ORDER = [
  'overfold',
  'overcontinue',
  'missed_aggression',
  'excess_aggression',
  'missed_raise',
  'overraise',
  'overshove',
] as const satisfies MistakeKindKey[];
export type ChartedKind = (typeof MISTAKE_KIND_ORDER)[number];

/** Patterns of one kind of mistake below each other. */
export const groupPatterns = (entries: readonly PatternEntry[]): { kind: MistakeKind; entries: PatternEntry[] }[] =>
  [...MISTAKE_KIND_ORDER, 'unknown' as const]
    .map(key => ({
      kind: MISTAKE_KINDS[key],
      entries: entries.filter(({ pattern }) => mistakeKindOf(pattern.behavior).key === key),
    }))
    .filter(group => group.entries.length > 0);

/** How much each kind counts, as a fraction of the one that counts most. A pattern of unknown severity counts a little. */
export function mistakeKindScores(entries: readonly PatternEntry[]): Record<ChartedKind, number> {
  const sums = new Map(
    groupPatterns(entries).map(group => [
      group.kind.key,
      sumOf(group.entries, ({ pattern }) => medianPatternSeverity(pattern) || 1),
    ]),
  );
  const most = Math.max(1, ...sums.values());
  return Object.fromEntries(MISTAKE_KIND_ORDER.map(key => [key, (sums.get(key) ?? 0) / most])) as never;
}
