import { sumOf } from '../../../figures/sums';
import { presetPathLabel, type RangePreset } from '../../../poker/rangePresets';
import { rangeTextToWeights } from '../../../poker/rangeText';
import { DEFAULT_RANGE_LEGENDS, type RangeLegendEntry } from '../../widgets';

/** A painted range as notes store it. The three records have the same starting hands. */
export type RangeBlockAttrs = {
  /** How often each hand is played, above 0 and at most 1. */
  range: Record<string, number>;
  /** Names of colours: see `RANGE_COLORS`. */
  customColors: Record<string, string>;
  actionMap: Record<string, string>;
  showLegend: boolean;
  legends: RangeLegendEntry[];
  title: string;
  notes: string;
};

export const EMPTY_RANGE: RangeBlockAttrs = {
  range: {},
  customColors: {},
  actionMap: {},
  showLegend: true,
  legends: DEFAULT_RANGE_LEGENDS,
  title: '',
  notes: '',
};

export const RANGE_ACTIONS = [
  { id: 'raise', label: 'Raise', color: 'bg-success' },
  { id: 'call', label: 'Call/Flat', color: 'bg-primary' },
  { id: 'fold', label: 'Fold', color: 'bg-dark-highlight' },
  { id: 'check', label: 'Check', color: 'bg-info' },
  { id: '3bet', label: '3Bet', color: 'bg-danger' },
  { id: '4bet', label: '4Bet', color: 'bg-warning' },
  { id: 'checkraise', label: 'Check-Raise', color: 'bg-purple' },
  { id: 'mixed', label: 'Mixed', color: 'bg-gradient-mixed' },
] as const;

export type RangeAction = (typeof RANGE_ACTIONS)[number];

export const rangeAction = (id: string | undefined) => RANGE_ACTIONS.find(action => action.id === id);

/** Frequency 0 removes the hand. */
export function paintCell(
  block: RangeBlockAttrs,
  hand: string,
  frequency: number,
  { id, color }: RangeAction,
): RangeBlockAttrs {
  const { [hand]: _weight, ...range } = block.range;
  const { [hand]: _color, ...customColors } = block.customColors;
  const { [hand]: _action, ...actionMap } = block.actionMap;
  if (frequency === 0) return { ...block, range, customColors, actionMap };
  return {
    ...block,
    range: { ...range, [hand]: frequency },
    customColors: { ...customColors, [hand]: color },
    actionMap: { ...actionMap, [hand]: id },
  };
}

const IMPORTED = 'Imported from preset: ';

/** The preset takes the place of what was painted, and of the words of an earlier preset, but never of the player's own. */
export function loadPreset(
  block: RangeBlockAttrs,
  preset: RangePreset,
  title = presetPathLabel(preset),
): RangeBlockAttrs {
  const range = rangeTextToWeights(preset.range);
  const { id, color } = rangeAction(preset.action)!;
  const eachHand = <Value>(value: (weight: number) => Value) =>
    Object.fromEntries(Object.entries(range).map(([hand, weight]) => [hand, value(weight)]));
  const isTyped = block.notes.trim() !== '' && block.notes !== IMPORTED + block.title;
  return {
    ...block,
    range,
    customColors: eachHand(weight => (weight < 1 ? 'bg-gradient-mixed' : color)),
    actionMap: eachHand(() => id),
    title,
    notes: isTyped ? block.notes : IMPORTED + title,
  };
}

/** Of the 169 starting hands, each as much as it is played: "24.6%". */
export function rangeShare({ range }: Pick<RangeBlockAttrs, 'range'>): string {
  const played = sumOf(Object.values(range), weight => Math.max(0, weight));
  return `${((played / 169) * 100).toFixed(1)}%`;
}

/** Of the 169 starting hands, each that is played at all. */
export function playedShare(range: Record<string, number>): string {
  const played = Object.values(range).filter(weight => weight > 0).length;
  return `${Math.round((played / 169) * 100)}%`;
}
