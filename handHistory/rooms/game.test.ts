/*
 * Tests how stakes get their currency and how a date is split into its parts.
 */
import { expect, test } from 'vitest';
import { readDate, readStakesCurrency } from './game';

test.each([
  ['$0.05/$0.10', '$'],
  ['US$1/US$2', '$'],
  ['0,50 €/1 € EUR', '€'],
  ['₮0.02/₮0.05', '₮'],
  ['â‚®0.02/â‚®0.05', '₮'], // saved in a wrong encoding
  ['10/20', 'play'],
  // No currency that we don't list is ever taken for dollars.
  ['RSD5/RSD10', 'RSD'],
  ['5/10 SEK', 'SEK'],
  ['$0.05/$0.10 CAD', 'CAD'],
  ['R$0.50/R$1', 'R$'],
  ['kr5/kr10', 'kr'],
  ['0,50zł/1zł', 'zł'],
  ['₱25/₱50', '₱'],
  ['SEK', 'SEK'],
])('%s is played for %s', (stakes, currency) => {
  expect(readStakesCurrency(stakes)).toBe(currency);
});

test.each([
  ['2008/08/31 - 04:25:28 ET', '2008 08 31 04 25 28'],
  ['2016/3/5 16:1:21 UTC', '2016 3 5 16 1 21'],
  ['2026-07-20 21:00', '2026 07 20 21 00 '],
  ['Level 10 (25/50)', ''],
])('%s is the date %s', (text, parts) => {
  // The parts stay text, so "3" gains no zero. A missing second joins as an empty string, hence
  // the blank at the end of the third row, and a text without a date gives no parts.
  expect(Object.values(readDate(text)).join(' ')).toBe(parts);
});
