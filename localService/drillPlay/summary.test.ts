import { expect, test } from 'vitest';
import type { StudyDecision } from '../../bridge/service';
import { bucketOf } from './summary';

const decision = (playedActionId: string): StudyDecision => ({
  street: 'flop',
  heroOrdinal: 0,
  actionIndex: 9,
  graded: true,
  played: '',
  playedActionId,
  actions: [
    { actionId: 'X', amountBb: null, frequency: 0.12, evBb: 1, lossBb: 0 },
    { actionId: 'B 18', amountBb: 1.8, frequency: 0.78, evBb: 1, lossBb: 0 },
    { actionId: 'B 36', amountBb: 3.6, frequency: 0.02, evBb: 1, lossBb: 0 },
    { actionId: 'A 975', amountBb: 97.5, frequency: 0.08, evBb: 1, lossBb: 0 },
  ],
});

test('a bet is the main action where it is made more often than the check, in whatever size', () => {
  const frequencies = [0.4, 0.35, 0.25, 0];
  const actions = decision('').actions!.map((action, place) => ({ ...action, frequency: frequencies[place]! }));
  expect(bucketOf({ ...decision('B 18'), actions, label: 'correct' }, 1.8)).toBe('matched-top');
});

test.each<[string, string, playedBb: number | null, StudyDecision['label'], string]>([
  ['the main action', 'B 18', 1.8, 'correct', 'matched-top'],
  ['a size of his own near it', 'B 18', 2.3, 'correct', 'matched-top'],
  ['another size that costs nothing', 'B 36', 3.6, 'correct', 'matched-mix'],
  ['a rare play that costs nothing', 'F', null, 'correct', 'matched-mix'],
  ['a bet that is too large', 'B 18', 2.6, 'inaccuracy', 'off-tree-near'],
  ['something that is mixed in, but gives up much', 'X', null, 'mistake', 'off-tree-near'],
  ['all of it where he bets little', 'A 975', 97.5, 'mistake', 'off-tree-far'],
  ['something else', 'F', null, 'mistake', 'off-tree-far'],
])('%s', (_name, code, playedBb, label, bucket) => {
  expect(bucketOf({ ...decision(code), label }, playedBb)).toBe(bucket);
});
