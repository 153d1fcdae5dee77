/*
 * Pins the texts of formatSeatAmount for the five forms, once in big blinds and once in money.
 * Each row lists its expected texts in the order of the amounts, joined by spaces, so a failure
 * shows the whole line at once.
 */
import { expect, test } from 'vitest';
import { formatSeatAmount } from './seatAmount';

type Form = Parameters<typeof formatSeatAmount>[2];
test.each<[Form, inBb: string, inMoney: string]>([
  ['pill', '0.5 12.5 999.9 1.2k 9.9k 12k 1234k', '0.50 12.56 999.99 1.2k 9.9k 12k 1.2M'],
  ['minimal', '0.5 12.5 999.9 1.2k 9.9k 12k 1234k', '0.50 12.56 999.99 1.2k 9.9k 12k 1.2M'],
  ['review', '0.5 12.5 999.9 1.2k 9.9k 12.3k 1.2M', '0.50 12.56 999.99 1.2k 9.9k 12.3k 1.2M'],
  ['pot', '0.5 12.6 1000 1.2k 9.9k 12k 1234k', '0.50 12.56 999.99 1.2k 9.9k 12k 1.2M'],
  ['tag', '0.5 12.6 1000 1.2k 9.9k 12k 1234k', '1 13 1000 1.2k 9.9k 12k 1.2M'],
])('amounts in the form "%s"', (form, inBb, inMoney) => {
  // The amounts lie around the limits. 999.99 is still below 1000, so 'pot' rounds it to "1000"
  // while 'pill' cuts it to "999.9", and 9999.9 is cut to "9.9k" instead of reaching "10k".
  const amounts = [0.5, 12.56, 999.99, 1250, 9999.9, 12345, 1234567];
  expect(amounts.map(amount => formatSeatAmount(amount, true, form)).join(' ')).toBe(inBb);
  expect(amounts.map(amount => formatSeatAmount(amount, false, form)).join(' ')).toBe(inMoney);
});

test('whole amounts are short, and what is no number stays', () => {
  const forms = ['pill', 'minimal', 'review', 'pot', 'tag'] as const;
  // 'tag' uses toFixed(1) below 100 and so keeps the zero; the others drop it from whole numbers.
  expect(forms.map(form => formatSeatAmount(12, true, form))).toEqual(['12', '12', '12', '12', '12.0']);
  expect(forms.map(form => formatSeatAmount(5, false, form))).toEqual(['5', '5.00', '5.00', '5.00', '5']);
  expect([formatSeatAmount('abc', true), formatSeatAmount(2.3, true), formatSeatAmount(-3, false)]).toEqual([
    'abc',
    '2.3',
    '-3',
  ]);
});
