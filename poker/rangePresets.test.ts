/*
 * Checks the preset data against the hands of the grid, then the menu tree and the search that are
 * built from it. The counts are fixed figures, so a preset added, moved or renamed in the data can
 * need new ones here.
 */
import { expect, test } from 'vitest';
import { buildPresetTree, presetPathLabel, RANGE_PRESETS, searchPresets } from './rangePresets';
import { rangeTextToWeights } from './rangeText';
import { GRID_RANKS, gridCellClass } from './startingHands';

test('every preset names only hands of the grid, each once', () => {
  const hands = new Set(GRID_RANKS.flatMap((_, row) => GRID_RANKS.map((_, column) => gridCellClass(row, column))));
  for (const preset of RANGE_PRESETS as readonly ((typeof RANGE_PRESETS)[number] & { classes: number })[]) {
    // The hands become keys, so one named twice counts once and leaves the length below `classes`.
    const found = Object.keys(rangeTextToWeights(preset.range));
    expect([preset.label, found.length, found.filter(hand => !hands.has(hand))]).toEqual([
      preset.label,
      preset.classes,
      [],
    ]);
  }
});

test('the menu counts what each category holds', () => {
  const tree = buildPresetTree();
  expect(tree.map(({ label, rangeCount }) => [label, rangeCount])).toEqual([
    ['RFI', 5],
    ['Facing RFI', 22],
    ['Facing 3Bet', 28],
    ['Facing 4bet', 15],
  ]);
  // SB under "Facing 3Bet" must show Flat ahead of 4bet, though no preset stands in it.
  const smallBlind = tree[2]!.categories.find(category => category.label === 'SB')!;
  expect(smallBlind.categories.map(({ label, rangeCount }) => [label, rangeCount])).toEqual([
    ['Flat', 0],
    ['4bet', 1],
  ]);
});

test.each([
  [' ', 70],
  ['3bet', 42],
  ['FLAT vs', 8],
  ['utg ', 14],
  ['limp', 0],
])('the search "%s" finds %i presets', (text, count) => {
  const found = searchPresets(text);
  expect(found.length).toBe(count);
  // Only this check trims: the search keeps the blank of "utg ", so a path must have one after
  // UTG.
  expect(found.every(preset => presetPathLabel(preset).toLowerCase().includes(text.trim().toLowerCase()))).toBe(true);
});
