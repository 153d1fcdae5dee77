import { expect, test } from 'vitest';
import { glossaryHitsOf } from './glossaryHits';

test.each([
  ['With an overpair you called a bet of 8bb, which takes 31% equity.', ['equity', 'overpair']],
  ['The chart for "BB 3-bet vs CO open" always has AKs in it.', ['open-raise', 'three-bet']],
  ['The chart leaves KK out. The fold gives nothing up.', []],
])('%s', (comment, slugs) => {
  expect(glossaryHitsOf(comment).map(({ slug }) => slug)).toEqual(slugs);
});
