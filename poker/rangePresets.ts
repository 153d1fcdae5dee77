import presets from './data/rangePresets.json';

/** A ready-made range before the flop, for six players with 100 big blinds. */
export type RangePreset = {
  /** The categories it stands in, outermost first. */
  path: string[];
  label: string;
  action: 'raise' | '3bet' | '4bet' | 'call';
  /** See `rangeTextToWeights`. */
  range: string;
};

export const RANGE_PRESETS: readonly RangePreset[] = presets as (RangePreset & { classes: number })[];
