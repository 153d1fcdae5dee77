/*
 * Pins rounding and trailing zeros in percentages and big blinds.
 */
import { expect, test } from 'vitest';
import { formatBbShort, formatPct, formatPctShort, formatSolverBb } from './numberFormats';

test('percentages', () => {
  expect([formatPct(0.456), formatPct(0.456, { digits: 1 }), formatPct(Number.NaN), formatPct(null)]).toEqual([
    '46%',
    '45.6%',
    null,
    null,
  ]);
  // The 10% limit is tested before rounding, so 9.99 keeps its decimal and becomes "10.0%".
  expect([0.42, 0.075, 0.0999, -0.2].map(formatPctShort)).toEqual(['42%', '7.5%', '10.0%', '-20.0%']);
});

test('big blinds', () => {
  // The arrow keeps map's index out of the digits parameter.
  expect([12.4, 9.96, 3, 2.5, -0.04, Number.POSITIVE_INFINITY].map(bb => formatBbShort(bb))).toEqual([
    '12bb',
    '10bb',
    '3bb',
    '2.5bb',
    '-0bb',
    null,
  ]);
  // Only decimals that are all zeros are cut.
  expect(formatBbShort(2.5, 2)).toBe('2.50bb');
  expect([33, 25, 1000, 3.333, -25, 0].map(chips => formatSolverBb(chips))).toEqual([
    '3.3bb',
    '2.5bb',
    '100bb',
    '0.33bb',
    '-2.5bb',
    '0bb',
  ]);
});
