/*
 * Checks the rules of a stored range: its three records gain and lose a hand together, shares are
 * counted out of 169 hands, and a preset replaces painted hands and imported notes but not typed
 * ones.
 */
import { expect, test } from 'vitest';
import { RANGE_PRESETS } from '../../../poker/rangePresets';
import { EMPTY_RANGE, loadPreset, paintCell, playedShare, rangeAction, rangeShare } from './rangeBlock';

/**
 * Finds the first preset with this label; the `!` expects that there is one.
 */
const preset = (label: string) => RANGE_PRESETS.find(each => each.label === label)!;

test('a hand is painted with its action and colour, and removed with both', () => {
  const half = paintCell(EMPTY_RANGE, 'AKs', 0.5, rangeAction('3bet')!);
  expect(half).toMatchObject({ range: { AKs: 0.5 }, actionMap: { AKs: '3bet' }, customColors: { AKs: 'bg-danger' } });
  // Half of one hand is 0.5 / 169, or 0.3%. `playedShare` counts the hand as whole, 1 / 169, which
  // rounds to 1% at any frequency above 0.
  expect([rangeShare(half), playedShare(half.range), playedShare({ AA: 0.25 })]).toEqual(['0.3%', '1%', '1%']);
  // The action passed along has no effect on a removal.
  expect(paintCell(half, 'AKs', 0, rangeAction('raise')!)).toEqual(EMPTY_RANGE);
});

test('a preset takes the place of the range and of another preset, but never of typed words', () => {
  const opened = loadPreset(paintCell(EMPTY_RANGE, '72o', 1, rangeAction('fold')!), preset('UTG'));
  expect(Object.keys(opened.range).length).toBe(43);
  // 55 is played less than always, so it has the mixed colour although its action is still
  // 'raise'.
  expect([opened.customColors['55'], opened.customColors.AA]).toEqual(['bg-gradient-mixed', 'bg-success']);
  expect(new Set(Object.values(opened.actionMap))).toEqual(new Set(['raise']));
  expect([rangeShare(opened), opened.notes]).toEqual(['24.6%', 'Imported from preset: RFI > UTG']);

  // The note left by the first preset counts as imported, not typed, and gives way.
  const flat = loadPreset(opened, preset('UTG - Flat MP 3bet'), 'UTG - Flat MP 3bet');
  expect([flat.notes, ...new Set(Object.values(flat.actionMap))]).toEqual([
    'Imported from preset: UTG - Flat MP 3bet',
    '3bet',
  ]);
  expect(loadPreset({ ...flat, notes: 'He never folds' }, preset('UTG')).notes).toBe('He never folds');
});
