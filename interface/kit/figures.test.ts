/*
 * Checks which sign each format gives, above all to values that round to nothing.
 */
import { expect, test } from 'vitest';
import {
  formatSignedCompact,
  formatSignedDelta,
  formatSignedMoney,
  formatSignedNumber,
  formatSignedPercent,
} from './figures';

// 999.6 gives "+1,000" and not "+1k", because the unit is chosen before rounding. Money and
// percentages follow the system's locale, so their texts need one that writes figures as en-US
// does.
test.each<[string, (value: number) => string, number[], string[]]>([
  [
    'a result',
    formatSignedNumber,
    [0, -3.456, 1234.5, -1e-13, 6.944999999999999],
    ['+0.00', '-3.46', '+1,234.50', '+0.00', '+6.95'],
  ],
  ['money', value => formatSignedMoney(value, '€'), [1234.5, -12, -0.001], ['+€1,234.50', '-€12.00', '+€0.00']],
  ['money without a sign', value => formatSignedMoney(value, 'RSD'), [-120], ['-RSD 120.00']],
  ['a percentage', formatSignedPercent, [12.5, -3, 140.4, -0.04], ['+12.5%', '-3%', '+140%', '+0%']],
  ['a step in a chart', formatSignedDelta, [2414.03, -3, -0.04], ['+2,414.0', '\u22123.0', '0.0']],
  ['a label of an axis', formatSignedCompact, [1234, -15000, 999.6, 0], ['+1.2k', '\u221215k', '+1,000', '0']],
])('%s carries its sign', (_name, format, values, texts) => {
  // Given to `map` directly, a format would take the index for its number of decimals.
  expect(values.map(value => format(value))).toEqual(texts);
});
