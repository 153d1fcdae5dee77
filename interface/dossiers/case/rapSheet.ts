/*
 * Picks the statistics that stand out and ranks them by severity. Each insight with a badge is
 * first held against the measured population, then graded by the four bounds of its range, sorted
 * and cut to a maximum.
 */
import type { PopulationStats } from '../../../bridge/requests';
import {
  STAT_DISPLAY_RANGES,
  type StatBadge,
  type StatThresholdInsights,
} from '../../../insights/opponents/statThresholds';

export const SEVERITY_LABELS = {
  critical: { label: 'CRITICAL', color: '#B83428' },
  high: { label: 'HIGH', color: '#B35A1F' },
  med: { label: 'MED', color: '#7A6840' },
};
export type Severity = keyof typeof SEVERITY_LABELS;
/**
 * The order of the keys is the sort rank, so moving an entry in the labels reorders the list.
 */
const ORDER = Object.keys(SEVERITY_LABELS);

export function severityOfStat({ value, range }: Pick<StatBadge, 'value' | 'range'>): Severity {
  const [veryLow, low, high, veryHigh] = range;
  if (value <= veryLow || value >= veryHigh) return 'critical';
  return value <= low || value >= high ? 'high' : 'med';
}

const MOST_OFFENSES = 6;

/** What stands out in his figures, the worst first. */
export const rapSheet = (
  { preflop, postflop }: StatThresholdInsights,
  population: PopulationStats | null,
): { text: string; stat: StatBadge; severity: Severity }[] =>
  [...preflop, ...postflop]
    .flatMap(({ text, stat }) =>
      stat && isBeyondOthers(stat, population) ? [{ text, stat, severity: severityOfStat(stat) }] : [],
    )
    .sort((a, b) => ORDER.indexOf(a.severity) - ORDER.indexOf(b.severity))
    .slice(0, MOST_OFFENSES);

const STAT_OF = new Map(Object.values(STAT_DISPLAY_RANGES).map(({ label, stat }) => [label, stat]));

/** What the others do as much is no offense, once they are measured. */
function isBeyondOthers({ label, value, range: [, , high] }: StatBadge, population: PopulationStats | null): boolean {
  // Without a population or a usual figure for this label, the offense stays.
  const usual = population && usualOf(label, population);
  if (typeof usual !== 'number') return true;
  // A value below the upper bound is treated as a low one and must lie under the usual figure. An
  // equal value is dropped on either side.
  return value >= high ? value > usual : value < usual;
}

function usualOf(label: string, { avg }: PopulationStats): number | undefined {
  const stat = STAT_OF.get(label)!;
  // The gap is no column of its own: averages of 38 and 20 give 18.
  return stat === 'gap' ? (avg.vpip_pct ?? 0) - (avg.pfr_pct ?? 0) : avg[stat];
}
