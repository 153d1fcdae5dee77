import { roundTo } from '../../figures/rounding';
import { combosForHandClass, GRID_RANKS } from '../../poker/startingHands';
import { rangeColor } from './rangeColors';

/** Starting hand to how often it is played, from 0 to 1. A hand that is missing is never played. */
export type HandRange = Readonly<Record<string, number>>;
export type RangeLegendEntry = { color: string; label: string };

export const DEFAULT_RANGE_LEGENDS: RangeLegendEntry[] = [
  { color: 'bg-success', label: 'Always' },
  { color: 'bg-primary', label: 'Mixed Strategy' },
  { color: 'bg-dark-highlight', label: 'Not in Range' },
];

const ACTION_LEGENDS: ReadonlyMap<string, RangeLegendEntry> = new Map([
  ['raise', { label: 'Raise', color: 'bg-success' }],
  ['call', { label: 'Call', color: 'bg-primary' }],
  ['fold', { label: 'Fold', color: 'bg-dark-highlight' }],
  ['check', { label: 'Check', color: 'bg-info' }],
  ['bluff', { label: 'Bluff', color: 'bg-danger' }],
  ['valuebet', { label: 'Value Bet', color: 'bg-warning' }],
  ['checkraise', { label: 'Check-Raise', color: 'bg-purple' }],
  ['mixed', { label: 'Mixed Strategy', color: 'bg-gradient-mixed' }],
]);

/** What is played less often than this could not be seen. */
const LEAST_FILL_PCT = 12;

/** A frequency in quarters, for charts that are read at a glance. What is played mostly stays as it is. */
export function quantizeFrequency(frequency: number): number {
  const pct = frequency * 100;
  if (pct < 8) return 0;
  if (pct <= 37) return 0.25;
  return pct <= 62 ? 0.5 : frequency;
}

/** Each action once, in the order of the cells. Without actions the owner's own legend. */
export function rangeLegend(legend: RangeLegendEntry[], actionMap: Readonly<Record<string, string>> = {}) {
  const actions = [...new Set(Object.values(actionMap))];
  if (actions.length === 0) return legend;
  return actions.map(action => ACTION_LEGENDS.get(action) ?? { label: action, color: 'bg-primary' });
}

type Cell = { value: number; custom?: string; action?: string; legend: RangeLegendEntry[] };

export function rangeCellView({ value, custom, action, legend }: Cell) {
  const level = value >= 1 ? 0 : value > 0 ? 1 : 2;
  return {
    color: rangeColor(custom, legend[level]?.color, DEFAULT_RANGE_LEGENDS[level]!.color),
    fillPct: value > 0 ? Math.min(100, Math.max(LEAST_FILL_PCT, value * 100)) : 0,
    badge: value > 0 && action ? action.charAt(0).toUpperCase() : null,
    share: value > 0 ? wholePct(value) : null,
  };
}

export function rangeCellTitle(handClass: string, frequency: number): string {
  return [
    `${handClass} - ${kindOf(handClass)}`,
    `Frequency: ${wholePct(frequency)}`,
    `Combos: ${combosForHandClass(handClass).length}`,
    `Estimated Equity: ${roughEquityPct(handClass).toFixed(1)}%`,
  ].join('\n');
}

const wholePct = (fraction: number) => `${roundTo(fraction * 100, 0)}%`;

function kindOf(handClass: string) {
  if (handClass.length === 2) return 'pair';
  return handClass.endsWith('s') ? 'suited' : 'offsuit';
}

/** A rule of thumb from the ranks alone. */
function roughEquityPct(handClass: string): number {
  const kind = kindOf(handClass);
  const [first, second] = [...handClass].map(rank => 13 - GRID_RANKS.indexOf(rank)) as [number, number];
  if (kind === 'pair') return first * 4.5;
  return roundTo((first + second) * (kind === 'suited' ? 0.85 : 0.65), 1);
}
