/*
 * Checks that a hand which hardly reaches a street is put back into its player's range, and when
 * such a hand counts as unexpected.
 */
import { expect, test } from 'vitest';
import type { StreetNode, StreetProblem } from '../solver/street';
import { BET_SIZES } from './flopProblem';
import { isExpected, withHeldHand } from './heldHand';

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
      ['AhKc', 0],
      ['KcQc', 0.4],
      ['8c8d', 0.1],
    ],
    ip: [['9c9d', 1]],
  },
  betSizes: BET_SIZES,
};

// AcKc rises from 0.001 to 0.4 and AhKh from 0 along with it, while the offsuit AhKc stays out.
// 8c8d at 0.1 is there often enough, which null says.
test.each([
  ['a hand that its player bets before', 'AcKc', { AcKc: 0.4, AhKh: 0.4, AhKc: 0, KcQc: 0.4, '8c8d': 0.1 }],
  ['a hand that is there now and then', '8c8d', null],
])('the next street begins with %s', (_name, combo, expected) => {
  const kept = withHeldHand(RIVER, { side: 'oop', combo });
  expect(kept && Object.fromEntries(kept.problem.ranges.oop)).toEqual(expected);
  if (kept) expect(kept.problem.ranges.ip).toBe(RIVER.ranges.ip);
});

test('after a play that the solver hardly ever makes with it, nobody expects the hand', () => {
  // Reach is weighed against the weight at the root: 0.001 of 0.5 is 0.002, but 0.0008 of 0.001 is
  // 0.8, so the smaller reach is the expected one.
  const reached = [
    { combo: 'AcKc', reach: 0.001, root_weight: 0.5 },
    { combo: '7c2c', reach: 0.0008, root_weight: 0.001 }, // outside its chart, but played on like the solver
  ];
  const node = { range_oop: reached } as unknown as StreetNode;
  expect(reached.map(({ combo }) => isExpected(node, { side: 'oop', combo }))).toEqual([false, true]);
});
