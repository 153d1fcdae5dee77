/*
 * Covers the strict parser, the equities with their cache, the curve and the action colours. The
 * equity cases share one river, so each figure can be worked out by hand from wins, ties and
 * weights.
 */
import { expect, test } from 'vitest';
import { actionColor, mixHexColors } from './actionColors';
import { equityCurve, parseWeightedRange, rangeEquity } from './rangeTextEquity';

test('a range text is read to the letter', () => {
  // Lost here are a zero weight, a minus sign, a leading blank and a missing weight.
  const range = parseWeightedRange('AhKh:0.5,askd:1e-3,7c7d:0,QsQd:-1, JsJc:1,TcTd');
  expect(range).toEqual([
    { combo: 'AhKh', weight: 0.5 },
    { combo: 'AsKd', weight: 0.001 },
  ]);
});

test('equities are kept with their texts, those of ranges that never meet too', () => {
  const river = '2c 7d 9h Js 3c';
  const result = rangeEquity('AhAd:1,KhKd:1', 'QsQd:2,AcAs:1', river)!;
  // AhAd beats the queens (weight 2) and ties AcAs (weight 1): 2.5 / 3 = 0.8333.
  expect(result.byCombo).toEqual({ hero: { AhAd: 0.8333, KhKd: 0.6667 }, villain: { QsQd: 0, AcAs: 0.75 } });
  expect(result.equity).toBeCloseTo(0.75);
  expect(result.hero).toHaveLength(60);
  // The list gives the same cache key as the text, hence the very same object.
  expect(rangeEquity('AhAd:1,KhKd:1', 'QsQd:2,AcAs:1', ['2c', '7d', '9h', 'Js', '3c'])).toBe(result);
  expect(rangeEquity('AhAd:1', 'AhAs:1', river)).toBeNull();
  expect(rangeEquity('', 'AhAs:1', river)).toBeNull();
});

test('a curve gives every part of a range as much room as it weighs', () => {
  const entries = [
    { combo: 'weak', eq: 0.2, w: 1 },
    { combo: 'strong', eq: 0.9, w: 3 },
  ];
  // The targets are 0.5, 1.5, 2.5 and 3.5 of a total weight of 4; only the last lies beyond the 3
  // of "strong".
  expect(equityCurve(entries, 4).map(({ combo }) => combo)).toEqual(['strong', 'strong', 'strong', 'weak']);
  expect(equityCurve([], 4)).toEqual([]);
});

test('every size of a menu has its shade, and a call never looks like an all-in', () => {
  const menu = ['X', 'B 33', 'B 100', 'A'];
  expect(['B 33', 'B 100', 'A'].map(code => actionColor(code, menu))).toEqual(['#e4694a', '#a8433a', '#6b1d2a']);
  expect(actionColor('B 33', ['X', 'B 33'])).toBe('#C9405A');
  expect(['CALL', 'Call 2bb', 'ALLIN', 'Q'].map(code => actionColor(code, menu).toUpperCase())).toEqual([
    '#5AB966',
    '#5AB966',
    '#6B1D2A',
    '#A8A39A',
  ]);
  expect(mixHexColors('#000000', '#ffffff', 0.5)).toBe('#808080');
});
