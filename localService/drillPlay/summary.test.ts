import { expect, test } from 'vitest';
import type { StudyDecision } from '../../bridge/service';
import { bucketOf } from './summary';

const decision = (playedActionId: string): StudyDecision => ({
  ...{ street: 'flop', heroOrdinal: 0, actionIndex: 9, graded: true, played: '', playedActionId },
  actions: [
    { actionId: 'X', amountBb: null, frequency: 0.12, evBb: 1 },
    { actionId: 'B 18', amountBb: 1.8, frequency: 0.78, evBb: 1 },
    { actionId: 'B 36', amountBb: 3.6, frequency: 0.02, evBb: 1 },
    { actionId: 'A 975', amountBb: 97.5, frequency: 0.08, evBb: 1 },
  ],
});

test.each<[string, string, playedBb: number | null, string | null]>([
  ['the main action', 'B 18', 1.8, 'matched-top'],
  ['a size of his own near it', 'B 18', 2.3, 'matched-top'],
  ['something that is mixed in', 'X', null, 'matched-mix'],
  ['a bet that is too large', 'B 36', 3.6, 'off-tree-near'],
  ['one read at the nearest size', 'B 18', 2.6, 'off-tree-near'],
  ['an all-in', 'A 975', 97.5, 'off-tree-near'],
  ['something else', 'F', null, 'off-tree-far'],
])('%s', (_name, code, playedBb, bucket) => {
  expect(bucketOf(decision(code), playedBb)).toBe(bucket);
});
