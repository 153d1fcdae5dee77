/*
 * Checks two things about the deal made for a signature: whether its places face a bet, and which
 * solver actions leave room for the mistake.
 */
import { expect, test } from 'vitest';
import { dealOfSignature } from './planSignature';

test.each([
  ['overfold', [true]],
  ['missed_aggression', [false]],
  ['overshove', [false, true]], // in place of a bet, or of a raise
])('%s is practised where there is a bet: %j', (axis, facesBet) => {
  // Sorting puts false before true, so a row that allows both lists them in that order.
  const { places } = dealOfSignature({ axis, handFunction: 'overpair', context: { street: 'turn' } })!;
  expect([...new Set(places.map(({ played }) => /[BR]$/.test(played)))].sort()).toEqual(facesBet);
});

// The letters keep the order of 'XFCBRA', which is filtered to get them.
test.each([
  ['overfold', 'XCBRA'],
  ['overcontinue', 'F'],
  ['missed_aggression', 'BA'],
  ['excess_aggression', 'X'],
  ['missed_raise', 'RA'],
  ['overraise', 'C'],
  ['overshove', 'BR'],
])('%s is a mistake where the solver does one of %s', (axis, does) => {
  expect(dealOfSignature({ axis, handFunction: 'overpair' })?.does).toBe(does);
});
