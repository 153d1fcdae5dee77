/*
 * Checks how bucketOf sorts a graded decision by its label, the solver's frequencies and the size
 * played. The cases build on one solved spot with a check, two bets and an all-in, and on a
 * decision that gets its actions only where a test adds them.
 */
import { expect, test } from 'vitest';
import type { GradeLabel, SolvedActions } from '../../study/grading';
import { bucketOf } from './summary';

const actionsAt = (frequencies: [number, number, number, number]): SolvedActions => [
  { actionId: 'X', amountBb: null, frequency: frequencies[0], evBb: 1, lossBb: 0 },
  { actionId: 'B 18', amountBb: 1.8, frequency: frequencies[1], evBb: 1, lossBb: 0 },
  { actionId: 'B 36', amountBb: 3.6, frequency: frequencies[2], evBb: 1, lossBb: 0 },
  { actionId: 'A 975', amountBb: 97.5, frequency: frequencies[3], evBb: 1, lossBb: 0 },
];
/**
 * Without actions, bucketOf goes by the label alone.
 */
const decision = (playedActionId: string, label: GradeLabel) => ({
  street: 'flop',
  heroOrdinal: 0,
  actionIndex: 9,
  graded: true as const,
  played: '',
  best: '',
  playedActionId,
  bestActionId: 'B 18',
  mistake: label === 'mistake',
  label,
  evLossBb: 0,
});

test('a bet is the main action where it is made more often than the check, in whatever size', () => {
  const actions = actionsAt([0.4, 0.35, 0.25, 0]);
  expect(bucketOf({ ...decision('B 18', 'correct'), actions }, 1.8)).toBe('matched-top');
});

test('what the price of a call has graded is right or wrong', () => {
  expect((['correct', 'mistake'] as const).map(label => bucketOf(decision('F', label), null))).toEqual([
    'matched-top',
    'off-tree-far',
  ]);
});

test.each<[string, string, playedBb: number | null, GradeLabel, string]>([
  ['the main action', 'B 18', 1.8, 'correct', 'matched-top'],
  ['a size of his own near it', 'B 18', 2.3, 'correct', 'matched-top'],
  ['another size that costs nothing', 'B 36', 3.6, 'correct', 'matched-mix'],
  ['a rare play that costs nothing', 'F', null, 'correct', 'matched-mix'],
  ['a bet that is too large', 'B 18', 2.6, 'inaccuracy', 'off-tree-near'],
  ['something that is mixed in, but gives up much', 'X', null, 'mistake', 'off-tree-near'],
  ['all of it where he bets little', 'A 975', 97.5, 'mistake', 'off-tree-far'],
  ['something else', 'F', null, 'mistake', 'off-tree-far'],
])('%s', (_name, code, playedBb, label, bucket) => {
  // A mistake is still near from a frequency of 0.1 on, so the check at 0.12 is and the all-in at
  // 0.08 isn't.
  const actions = actionsAt([0.12, 0.78, 0.02, 0.08]);
  expect(bucketOf({ ...decision(code, label), actions }, playedBb)).toBe(bucket);
});
