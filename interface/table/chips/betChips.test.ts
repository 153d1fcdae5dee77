/*
 * Checks the label, unit and piles of a bet, each row changing some settings of a bet drawn as
 * chips in big blinds. Cutting a pile does not alter the rest: 175 takes three purple, shows two
 * when compact, and leaves 25 for one black.
 */
import { expect, test } from 'vitest';
import { betChipsView } from './betChips.view';

test.each<[number, Partial<Parameters<typeof betChipsView>[1]>, string, string]>([
  [12.5, {}, '12.5 BB', 'green 2, red 2, white 1'],
  [400, {}, '400.0 BB', 'purple 3'],
  [175, { compact: true }, '175.0 BB', 'purple 2, black 1'],
  [0.3, {}, '0.3 BB', 'white 1'],
  [2.5, { displayAsBB: false }, '2.50', 'red 1'],
  [1500, { displayAsBB: false, chipStyle: 'classic' }, '$1.5k', ''],
  [2.5, { displayAsBB: false, chipStyle: 'classic', compact: true }, '2.50', ''],
])('a bet of %d as chips %o', (amount, change, text, chips) => {
  const bet = betChipsView(amount, { displayAsBB: true, sign: '$', chipStyle: 'visual', ...change })!;
  expect([bet.label, bet.unit].filter(Boolean).join(' ')).toBe(text);
  expect(bet.piles.map(({ id, count }) => `${id} ${count}`).join(', ')).toBe(chips);
});
