import { expect, test } from 'vitest';
import { findPlanBlock, type PlanBlock, planBlockProgress, planBlockStreet, type TrainingPlan } from './trainingPlan';
import { userChannel } from './userChannel';

const block = (key: string, handsPlayed = 0): PlanBlock => ({ key, handsPlayed, handsToComplete: 5 });
const signature = { axis: 'calls', handFunction: 'overpair', context: { street: 'turn' } };
const KEY = 'calls|overpair|turn';
const finished = { title: 'Old', axis: 'calls', blocks: [block('x'), block(KEY, 5)] };

test.each<[string, TrainingPlan, place: [index: number, total: number, next: string | undefined] | null]>([
  ['in the plan', { blocks: [block(KEY), block('y')] }, [0, 2, 'y']],
  [
    'in the plan before',
    { eligible: true, blocks: [block('y')], cycle: { lastCompleted: finished } },
    [1, 2, undefined],
  ],
  [
    'which is over once the next one has begun',
    { eligible: true, blocks: [block('y', 1)], cycle: { lastCompleted: finished } },
    null,
  ],
  ['nowhere', {}, null],
])('the block of a drill is found %s', (_name, plan, place) => {
  const match = findPlanBlock(plan, signature);
  expect(match && [match.index, match.total, match.next?.key]).toEqual(place);
  expect(findPlanBlock({ blocks: [block('calls||any')] }, { axis: 'calls' })).toBe(null);
});

test('without a target a block is never done, and an unknown street is any', () => {
  expect(planBlockProgress(block('x', 7))).toEqual({ played: 7, target: 5, done: true, fraction: 1 });
  expect(planBlockProgress({ key: 'x', handsPlayed: 3 })).toEqual({ played: 3, target: 0, done: false, fraction: 0 });
  expect(['RIVER', 'preflop', undefined].map(street => planBlockStreet({ street }))).toEqual([
    'river',
    'any street',
    'any street',
  ]);
  expect(userChannel('local|anna:7')).toBe('user-local-anna-7');
});
