/*
 * Checks the arithmetic behind the page without rendering it: sort orders, grouping by kind,
 * relative scores and the radar outline. Bare patterns are wrapped as entries first, since the
 * functions under test take entries.
 */
import { expect, test } from 'vitest';
import type { LeakPattern } from '../patterns';
import { groupPatterns, mistakeKindScores, type PatternSort, sortPatterns } from './patternsPage.view';
import { radarPolygonPoints, shownShare } from './radar';

const entriesOf = (patterns: LeakPattern[]) => patterns.map(pattern => ({ pattern, isPractice: false }));
const severe = (behavior: string, medianSeverity?: number): LeakPattern => ({ behavior, counts: { medianSeverity } });

test.each<[PatternSort, string]>([
  ['rank', 'a b c d'],
  ['severity', 'b a c d'],
  ['times', 'b c a d'], // equal counts keep their order
  ['recent', 'd a b c'],
])('by %s', (sort, order) => {
  // Missing figures count as 0. By recency only d has hits, so it leads and a, b, c keep their
  // given order.
  const patterns: LeakPattern[] = [
    { title: 'a', counts: { examples: 1, medianSeverity: 5 } },
    { title: 'b', counts: { examples: 3, medianSeverity: 9 } },
    { title: 'c', counts: { examples: 3 } },
    { title: 'd', trend: { recentSessionHits: 2 } },
  ];
  expect(
    sortPatterns(entriesOf(patterns), sort)
      .map(({ pattern }) => pattern.title)
      .join(' '),
  ).toBe(order);
});

test('kinds of mistakes have their order, and an unknown one comes last', () => {
  const groups = groupPatterns(entriesOf([severe('odd'), severe('overraise'), severe('odd')]));
  expect(groups.map(({ kind, entries }) => [kind.label, entries.length])).toEqual([
    ['Overraise', 1],
    ['Pattern', 2],
  ]);
});

test('each kind is measured by the one that counts most, also when that has no axis', () => {
  // The unknown severity counts as 1 against the largest sum of 40, which gives 1/40. A kind
  // without patterns still gets its key, with 0.
  expect(mistakeKindScores(entriesOf([severe('overfold', 40), severe('missed_raise')]))).toMatchObject({
    overfold: 1,
    missed_raise: 1 / 40,
    overraise: 0,
  });
  // The odd behavior has no axis, yet its 80 sets the scale: 40 / 80 = 0.5.
  expect(mistakeKindScores(entriesOf([severe('overfold', 40), severe('odd', 80)])).overfold).toBe(0.5);
});

test('the shape begins at the top and never falls into the centre', () => {
  // A full score reaches 104 above the centre at 150, hence y = 46. Zeros are raised to 0.06,
  // about 6.2 units out.
  expect(radarPolygonPoints([1, 0, 0, 1, 0, 0, 0].map(shownShare))).toBe(
    '150.0,46.0 154.9,146.1 156.1,151.4 195.1,243.7 147.3,155.6 143.9,151.4 145.1,146.1',
  );
});
