import type { PopulationStats } from '../../../bridge/requests';
import {
  STAT_DISPLAY_RANGES,
  type StatBadge,
  type StatInsight,
  type StatThresholdInsights,
} from '../../../insights/opponents/statThresholds';

export const SEVERITY_LABELS = {
  critical: { label: 'CRITICAL', color: '#B83428' },
  high: { label: 'HIGH', color: '#B35A1F' },
  med: { label: 'MED', color: '#7A6840' },
  low: { label: 'LOW', color: 'color-mix(in srgb, var(--color-ink) 45%, transparent)' },
};
export type Severity = keyof typeof SEVERITY_LABELS;
const ORDER = Object.keys(SEVERITY_LABELS);

export function severityOfStat(stat: Pick<StatBadge, 'value' | 'range'> | undefined): Severity {
  if (!stat) return 'low';
  const [veryLow, low, high, veryHigh] = stat.range;
  if (stat.value <= veryLow || stat.value >= veryHigh) return 'critical';
  return stat.value <= low || stat.value >= high ? 'high' : 'med';
}

const MOST_OFFENSES = 6;

/** What stands out in his figures, the worst first. */
export const rapSheet = (
  { preflop, postflop }: StatThresholdInsights,
  population: PopulationStats | null,
): (StatInsight & { severity: Severity })[] =>
  [...preflop, ...postflop]
    .filter(({ stat }) => stat && isBeyondOthers(stat, population))
    .map(insight => ({ ...insight, severity: severityOfStat(insight.stat) }))
    .sort((a, b) => ORDER.indexOf(a.severity) - ORDER.indexOf(b.severity))
    .slice(0, MOST_OFFENSES);

const STAT_OF = new Map(Object.values(STAT_DISPLAY_RANGES).map(({ label, stat }) => [label, stat]));

/** What the others do as much is no offense, once they are measured. */
function isBeyondOthers({ label, value, range: [, , high] }: StatBadge, population: PopulationStats | null): boolean {
  const usual = population && usualOf(label, population);
  if (typeof usual !== 'number') return true;
  return value >= high ? value > usual : value < usual;
}

function usualOf(label: string, { avg }: PopulationStats): number | undefined {
  const stat = STAT_OF.get(label)!;
  return stat === 'gap' ? (avg.vpip_pct ?? 0) - (avg.pfr_pct ?? 0) : avg[stat];
}
