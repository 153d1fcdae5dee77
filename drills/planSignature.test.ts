import { expect, test } from 'vitest';
import { dealOfSignature } from './planSignature';

test.each([
  ['overfold', [true]],
  ['missed_aggression', [false]],
  ['overshove', [false, true]], // in place of a bet, or of a raise
])('%s is practised where there is a bet: %j', (axis, facesBet) => {
  const { places } = dealOfSignature({ axis, handFunction: 'overpair', context: { street: 'turn' } })!;
  expect([...new Set(places.map(({ played }) => /[BR]$/.test(played)))].sort()).toEqual(facesBet);
});
