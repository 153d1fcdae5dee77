/*
 * Pins down how a score is named and what `performanceView` makes of hands, a review and study
 * counts. The cases start from the shared `known`, a session of three hands that is not analysed,
 * and override only what they are about. Most compare with `toMatchObject`, so fields they do not
 * name are free to change.
 */
import { expect, test } from 'vitest';
import type { SessionHand } from '../sessionHand';
import { performanceView } from './performance.view';
import { sessionScoreLabel } from './sessionScoreLabel';

// 90 and 89.9 lie on either side of a limit, and '75' shows that a score may come as a string. A
// score of 0 is a real verdict, while null depends on whether the session was analysed.
test.each([
  [90, {}, 'Excellent'],
  [89.9, {}, 'Strong'],
  ['75', {}, 'Strong'],
  [30, {}, 'Needs Work'],
  [0, {}, 'Needs Improvement'],
  [null, {}, 'Not analyzed'],
  [null, { isAnalyzed: true }, 'Unavailable'],
])('the score %j with %o is called "%s"', (score, options, label) => {
  expect(sessionScoreLabel(score, options).label).toBe(label);
});

/**
 * With pots of 8, 6 and 3 only two hands exceed the limit of 5, and only the first is complete.
 * That gives the 1 analysed of 2 eligible expected below. The cast is needed because a real hand
 * has more fields.
 */
const hands = [8, 6, 3].map((total_pot_bb, id) => ({
  is_vpip: 1,
  total_pot_bb,
  analysis_status: id === 0 ? 'complete' : 'pending',
})) as SessionHand[];
/**
 * The score of 0 would be lost if it were tested for truth, and the two colons in the strength
 * check where it is split.
 */
const review = { sessionScore: 0, summary: 'Solid.', strengths: ['Rivers: you bet: often'], improvements: ['Sizing'] };
const counts = { total: 4, ready: 3, failed: 0, unsupported: 1 };
const known = { handCount: 3, isOnlyWatched: false, hands, isAnalyzed: false, review: null, counts: null };

test('an analysis of some of the hands is called partial, and tells only what it has', () => {
  const partial = { analyzed: 1, eligible: 2, note: expect.stringContaining('all 3 hands') };
  expect(performanceView({ ...known, review })).toMatchObject({ partial, score: 0, summary: 'Solid.', strengths: [] });
  // Now 3 hands are complete and 2 eligible, so nothing is partial. As the session is not marked
  // analysed either, the review is held back and the score is null.
  const all = hands.map(hand => ({ ...hand, analysis_status: 'complete' as const }));
  expect(performanceView({ ...known, hands: all, review })).toMatchObject({
    partial: false,
    isLocked: true,
    score: null,
  });
});

test('a session that was only watched promises nothing', () => {
  expect(performanceView({ ...known, isOnlyWatched: true, hands: [] })).toMatchObject({
    isLocked: false,
    label: null,
    summary: expect.stringContaining('nothing to analyze'),
  });
});

// The cases lie around the limits: 5 of 6 hands carry a verdict, 2 of 6 replace the label but keep
// the score, and 9 decisions are too few where 10 are enough.
test.each([
  [
    { gradedHands: 5, gradedDecisions: 10 },
    { label: 'Excellent', description: 'Near-optimal play throughout · 5 of 6 hands graded' },
  ],
  [
    { gradedHands: 2, gradedDecisions: 10 },
    { label: '2 of 6 hands graded', score: 100, tone: 'muted' },
  ],
  [
    { gradedHands: 5, gradedDecisions: 9, lossBb: 0.46 },
    { label: null, score: null, tone: 'faint', description: '9 decisions graded, 0.5bb given up', strengths: [] },
  ],
  [{ gradedHands: 1, gradedDecisions: 1, lossBb: 0 }, { description: '1 decision graded, nothing to correct' }],
  [
    { gradedHands: 0, sessionScore: undefined },
    { label: 'Unavailable', score: null },
  ],
])('the score of a night with %o', (changes, expected) => {
  // The changes are spread last, so an undefined `sessionScore` really replaces the 100.
  const night = { ...review, sessionScore: 100, studiedHands: 6, ...changes };
  expect(performanceView({ ...known, isAnalyzed: true, review: night })).toMatchObject(expected);
});

// The rows follow the order of precedence: a written summary, then the counts, then the invitation
// to analyse.
test.each([
  [{ review }, 'Solid.'],
  [{ counts }, '3 of 4 eligible hands graded against the solver, 1 outside the library. Open a hand for its read.'],
  [{ counts: { ...counts, total: 0 } }, expect.stringContaining('You did not play a hand')],
  [{}, expect.stringContaining('Complete the analysis')],
])('an analysed session with %o is summed up', (changes, summary) => {
  // `toEqual` accepts matchers such as `stringContaining` as well as plain strings, which `toBe`
  // would not.
  expect(performanceView({ ...known, isAnalyzed: true, ...changes }).summary).toEqual(summary);
});

test('a strength is split at its first colon', () => {
  const { strengths, improvements } = performanceView({ ...known, isAnalyzed: true, review });
  expect([...strengths, ...improvements]).toEqual([
    { topic: 'Rivers', text: 'you bet: often' },
    { topic: 'Sizing', text: '' },
  ]);
});
