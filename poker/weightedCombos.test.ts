/*
 * Covers the range texts exchanged with the solver and the naming of starting hands they rest on.
 * Texts are parsed into combos by hand, written back sorted, and stripped of dead cards. The last
 * test weighs a hand by the combos that remain possible.
 */
import { expect, test } from 'vitest';
import { combosForHandClass, gridCellClass, handClassOfCombo, handGridNames, liveCombosOfClass } from './startingHands';
import {
  classComboWeights,
  parseWeightedCombos,
  rangeWithoutDeadCards,
  serializeWeightedCombos,
} from './weightedCombos';

test('a range text is read by starting hand and written in order', () => {
  // Skipped are a weight of 0, a lower-case rank, a weight that is no number, and an empty weight,
  // which `Number` reads as 0.
  expect(parseWeightedCombos('AhKh:0.5, QsQd, 7c2d:0, ahKh:1, JsJc:x, TcTd:')).toEqual({
    AKs: [{ combo: 'AhKh', weight: 0.5 }],
    QQ: [{ combo: 'QsQd', weight: 1 }],
  });
  const combos = [
    { combo: 'QsQd', weight: 1 },
    { combo: 'AhKh', weight: 0.5 },
  ];
  expect(serializeWeightedCombos(combos)).toBe('AhKh:0.5000000000,QsQd:1.0000000000');
  expect(rangeWithoutDeadCards('AhKh:0.5,AcKc,KsAh', ['Ah'])).toBe('AcKc:1.0000000000');
});

test('starting hands and their combos', () => {
  expect([gridCellClass(0, 1), gridCellClass(1, 0), gridCellClass(12, 12)]).toEqual(['AKs', 'AKo', '22']);
  expect(['KdAh', 'AhKh', '7c7d'].map(handClassOfCombo)).toEqual(['AKo', 'AKs', '77']);
  // 13 pairs * 6 + 78 suited * 4 + 78 offsuit * 12 = 1326, with no combo named twice.
  expect(new Set(handGridNames.flatMap(combosForHandClass))).toHaveLength(1326);
  expect(combosForHandClass('AA')).toEqual(['AhAd', 'AhAc', 'AhAs', 'AdAc', 'AdAs', 'AcAs']);
  expect(liveCombosOfClass('AKo', [])).toHaveLength(12);
  expect(liveCombosOfClass('AKs', ['Ah'])).toEqual(['AcKc', 'AdKd', 'AsKs']);
  // Live combos follow the grid's suit order, unlike the h, d, c, s order above.
  expect(liveCombosOfClass('AA', [])).toEqual(['AcAd', 'AcAh', 'AcAs', 'AdAh', 'AdAs', 'AhAs']);
});

test('a starting hand weighs what its live combos weigh on average', () => {
  const combos = { QQ: [{ weight: 1 }, { weight: 9, input_weight: 1 }], AKs: [{ weight: 1 }] };
  // Qs leaves three queen combos, and `input_weight` outranks `weight`: (1 + 1) / 3. No AKs combo
  // is left, which gives 0 instead of a division by zero.
  expect(classComboWeights(combos, ['Qs', 'Ac', 'Ad', 'Kh', 'Ks'])).toEqual({ QQ: 2 / 3, AKs: 0 });
});
