/*
 * Checks how a rare hand of the hero is lifted in the range of a street, and that its rarity is
 * judged beside the other hands there.
 */
import { expect, test } from 'vitest';
import type { StreetNode, StreetProblem } from '../solver/street';
import { BET_SIZES } from './flopProblem';
import { isExpected, withHeroHand } from './heroHand';

/** In the range are also many hands that hardly ever come here, and one that does more often. */
const RIVER: StreetProblem = {
  board: ['Kd', '9h', '5c', '2d', '7s'],
  positions: { oop: 'BB', ip: 'BTN' },
  profile: 'srp',
  potChips: 100,
  stackChips: 300,
  ranges: {
    oop: [
      ['AcKc', 0.001],
      ['AhKh', 0],
      ['AsKs', 0.45],
      ['AhKc', 0],
      ['KcQc', 0.4],
      ['KhQh', 0.4],
      ['KsQs', 0.4],
      ['8c8d', 0.1],
      ['3c3d', 0.6],
    ],
    ip: [['9c9d', 1]],
  },
  betSizes: BET_SIZES,
};

// The two suited AK hands below 0.4 rise to it, though 3c3d stands at 0.6. AsKs keeps its 0.45, so
// a higher weight is not pulled down.
test.each([
  ['a hand that its player bets before', 'AcKc', ['AcKc 0.4', 'AhKh 0.4']],
  ['a hand that is there now and then', '8c8d', null],
])('the next street begins with %s', (_name, combo, changed) => {
  const kept = withHeroHand(RIVER, { side: 'oop', combo });
  // Pairs old and new weights by place, so the range has to keep its order.
  const news = kept?.problem.ranges.oop.filter(([, weight], i) => weight !== RIVER.ranges.oop[i]![1]);
  expect(news?.map(entry => entry.join(' ')) ?? null).toEqual(changed);
});

test.each([
  ['that others play', 0.6, [false, true]],
  ['that is as rare for all of them', 0.002, [true, true]],
])('whether a hand is expected that its player seldom plays so, in a line %s', (_name, othersReach, expected) => {
  // AcKc keeps 0.001 of 0.5, which is 0.002. Beside hands that keep 0.6 it is not expected, but
  // where they too keep 0.002 it is. 7c2c keeps 0.8 and passes either way.
  const range_oop = [
    { combo: 'AcKc', reach: 0.001, root_weight: 0.5 },
    { combo: '7c2c', reach: 0.0008, root_weight: 0.001 }, // outside its chart, but played on like the solver
    { combo: 'KcQc', reach: othersReach, root_weight: 1 },
    { combo: 'KhQh', reach: othersReach, root_weight: 1 },
  ];
  const node = { range_oop } as unknown as StreetNode;
  expect(['AcKc', '7c2c'].map(combo => isExpected(node, { side: 'oop', combo }))).toEqual(expected);
});
