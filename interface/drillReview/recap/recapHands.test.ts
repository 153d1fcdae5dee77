/*
 * Checks how the hands of a session are filtered and numbered, what a card says of a hand, and at
 * which action a hand opens.
 */
import { expect, test } from 'vitest';
import { toldDecisionOf } from '../../replay';
import { recapHandsOf, recapHandView } from './recapHands.view';

/**
 * Read by column with the scores below: the first hand is a loss and the only leak, the third the
 * only win. A result of 0 is no win, and a missing or null score is no leak.
 */
const results = [-1, 0, 2, undefined, undefined];
const scores = [40, 90, undefined, undefined, null];
const journey = results.map((evDeltaBB, place) => ({ handId: `${place}`, evDeltaBB, handScore: scores[place] }));

test('hands keep their number under a filter', () => {
  const numbers = (['all', 'wins', 'leaks'] as const).map(filter =>
    recapHandsOf(journey, filter).map(({ entry, index }) => recapHandView(entry, index).number),
  );
  expect(numbers).toEqual([['01', '02', '03', '04', '05'], ['03'], ['01']]);
});

test('a card says what is known of its hand', () => {
  const faults = { mistakeCount: 1, inaccuracyCount: 2 };
  const known = { handId: 'a', conceptId: 'facing-cbet', evDeltaBB: 1.25, ...faults };
  // Without a headline the concept becomes the title, and without a score the verdict reads
  // "Played". The result has one decimal, with 1.25 going up to 1.3.
  expect(recapHandView(known, 4)).toMatchObject({
    title: 'Facing C-Bet (Blind)',
    faults: '1 mistake · 2 inaccuracies',
    result: '+1.3bb',
    verdict: { label: 'Played' },
  });
  expect(recapHandView({ handId: 'b' }, 4)).toMatchObject({ title: 'Hand 5', concept: null, faults: '', result: null });
});

test('a hand opens at the decision that its headline is about', () => {
  // Snapshots 0, 1 and 2 belong to actions 2, 7 and 12.
  const decisionPointIndices = [2, 7, 12].map((actionIndex, snapshotIndex) => ({ actionIndex, snapshotIndex }));
  const analysis = {
    decisionPointIndices,
    mistakes: [
      { snapshotIndex: 1, evLoss: 3 },
      { snapshotIndex: 2, evLoss: 12.9 },
    ],
  };
  // The mistake that cost 12.9 is told, not the one that cost 3, and the answer is its action, not
  // its snapshot.
  expect(toldDecisionOf({ analysis })).toBe(12);
  expect([toldDecisionOf({ analysis: { decisionPointIndices } }), toldDecisionOf({})]).toEqual([null, null]);
});
