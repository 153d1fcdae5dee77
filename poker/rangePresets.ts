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

/** A category with what stands in it, in order. */
export type PresetCategory = {
  label: string;
  /** How many ranges it holds at any depth. */
  rangeCount: number;
  categories: PresetCategory[];
  presets: RangePreset[];
};

export const RANGE_PRESETS: readonly RangePreset[] = presets as (RangePreset & { classes: number })[];

/** Calls in the small blind belong here: there are none. */
const EMPTY_CATEGORY = { before: 'SB - 4bet BB', path: ['Facing 3Bet', 'SB', 'Flat'] };

/** The presets as a menu shows them. */
export function buildPresetTree(): PresetCategory[] {
  const root: PresetCategory = { label: '', rangeCount: 0, categories: [], presets: [] };
  for (const preset of RANGE_PRESETS) {
    if (preset.label === EMPTY_CATEGORY.before) openCategory(root, EMPTY_CATEGORY.path, 0);
    openCategory(root, preset.path, 1).presets.push(preset);
  }
  return root.categories;
}

/** "Facing RFI > BTN > 3Bet > BTN - 3Bet CO" */
export const presetPathLabel = ({ path, label }: RangePreset) => [...path, label].join(' > ');

/** Those whose whole path has the text in it, whatever its capitals. All for a blank text. */
export function searchPresets(text: string): readonly RangePreset[] {
  if (!text.trim()) return RANGE_PRESETS;
  return RANGE_PRESETS.filter(preset => presetPathLabel(preset).toLowerCase().includes(text.toLowerCase()));
}

/** Finds the category or makes it, and counts the ranges that come into it. */
function openCategory(root: PresetCategory, path: string[], ranges: number): PresetCategory {
  let category = root;
  for (const label of path) {
    let next = category.categories.find(child => child.label === label);
    if (!next) {
      next = { label, rangeCount: 0, categories: [], presets: [] };
      category.categories.push(next);
    }
    next.rangeCount += ranges;
    category = next;
  }
  return category;
}
