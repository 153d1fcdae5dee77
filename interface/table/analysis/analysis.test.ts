/*
 * Pins down how the two view functions turn raw analysis data into texts, mainly where fields are
 * missing, of the wrong type or out of range.
 */
import { expect, test } from 'vitest';
import { mistakeView } from './mistake.view';
import { potOddsView } from './potOdds.view';

test('the card of a mistake compares two actions, or says what it knows', () => {
  // With both actions known the sentence is dropped. The loss has a true minus sign, not a hyphen.
  expect(mistakeView({ severity: 'Inaccuracy', played: 'Call', best: 'Fold', evLoss: 1.234 })).toMatchObject({
    kind: 'Inaccuracy',
    loss: '\u22121.23 BB',
    sentence: null,
  });
  // Case counts in the severity, so the small letter makes it a `Mistake`. A numeric street and a
  // loss that is no number become null.
  expect(
    mistakeView({ severity: 'inaccuracy', street: 3, recommendation: 'Fold', text: 'Too loose.', evLoss: 'much' }),
  ).toEqual({
    kind: 'Mistake',
    street: null,
    loss: null,
    played: null,
    best: 'Fold',
    sentence: 'Too loose.',
  });
  expect(mistakeView({}).sentence).toBe('Mistake detected in play');
});

test('the price of a call', () => {
  const odds = { isFacingBet: true, potOddsCategory: 'VERY_GOOD', potBB: 10, betAmountBB: 2.5, mdf_if_heads_up: 1.2 };
  expect(potOddsView({ ...odds, isFacingBet: false })).toBe(null);
  const view = potOddsView(odds)!;
  expect(view).toMatchObject({ category: 'very good', isGood: true, neededEquity: null });
  expect(potOddsView({ ...odds, potOddsCategory: 'FAIR' })).toMatchObject({ isGood: false });
  expect(view.minimumDefence).toEqual({ label: '120.0%', barPct: 100 });
  // The ratio and the needed equity are absent from `odds`, hence two dashes without a unit.
  expect(view.figures.map(({ value, unit }) => value + unit)).toEqual(['10.0bb', '2.5bb', '—', '—']);
});
