/*
 * Checks the ages and day headings, the row statuses, and the search of the list. The tables hold
 * one case per line, and the clock stands still, because some of the functions read the time
 * themselves when they are given none.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AnalyzedHandEntry } from '../../../bridge/service';
import type { HandAnalysisRecord } from '../../replay';
import { dayGroupLabel, formatAnalyzedAge } from './handLabels';
import { findHands } from './listedHands';
import { analysisRowStatus, liveStageRowStatus } from './rowStatus';

/**
 * A Wednesday in March, as months count from 0. It is built in local time, like the times from
 * `at`, so the cases mean the same days in any time zone.
 */
const now = new Date(2026, 2, 11, 14, 30);
// Only `Date` is faked; real timers go on running.
beforeEach(() => void vi.useFakeTimers({ now, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute).getTime();

// Ages count the time passed, headings the calendar days. So 23:00 of the day before is "15h" old
// and yet "Yesterday". The last two cases lie on both sides of the week: 6 days back gives a
// weekday, 7 days a date.
test.each<[number, string, string]>([
  [at(11, 14, 30), 'Now', 'Today'],
  [at(11, 13, 45), '45m', 'Today'],
  [at(11, 0), '14h', 'Today'],
  [at(10, 23), '15h', 'Yesterday'],
  [at(10, 0, 5), '1d', 'Yesterday'],
  [at(5, 9), '6d', 'Thursday'],
  [at(4, 9), 'Mar 4', 'March 4'],
])('%#. told as %s below "%s"', (timeMs, age, group) => {
  expect([formatAnalyzedAge(timeMs, Date.now()), dayGroupLabel(timeMs)]).toEqual([age, group]);
});

// A failure outweighs a headline, and a score of 0 counts as done. The two narrations differ in
// age: one started a minute ago is still being written, one queued ten minutes ago isn't waited
// for.
test.each<[(Partial<HandAnalysisRecord> & { studyFailed?: object }) | null, string, string]>([
  [null, 'empty', 'Not analyzed yet'],
  [{ studyFailed: {}, headline: 'A call' }, 'failed', 'Could not solve this hand'],
  [{ studyUnsupported: {}, headline: 'A limped pot' }, 'notes', 'Coach notes only, no solve'],
  [{ pipeline: 'study-v3' }, 'working', 'Solving'],
  [{ studySummary: {}, narration: { status: 'running', startedAt: at(11, 14, 29) } }, 'working', 'Writing the comment'],
  [{ studySummary: {}, narration: { status: 'queued', queuedAt: at(11, 14, 20) } }, 'done', ''], // given up long ago
  [{ handScore: 0 }, 'done', ''],
  [{}, 'empty', 'Not analyzed yet'],
])('%#. a stored analysis is "%s": %s', (analysis, key, label) => {
  // `time` is left unchecked, as `toMatchObject` looks only at the keys it is given.
  expect(analysisRowStatus({ analysis } as Pick<AnalyzedHandEntry, 'analysis'>)).toMatchObject({ key, label });
});

test('a live solve says for how long it has been going on', () => {
  const nowMs = now.getTime();
  const status = liveStageRowStatus({ key: 'solving', street: 'turn', since: nowMs - 75_000 }, nowMs);
  expect(status).toEqual({ key: 'working', label: 'Solving the turn', time: '1:15' });
});

// "3-bet" finds one hand by its pot type and another by the player's words. "btn" finds the hand
// stored with "BU", since the search uses the shown name of the seat.
test.each([
  ['AKs', ['suited']],
  ['3-bet', ['suited', 'words']],
  ['squeeze', ['squeezed']],
  ['btn', ['squeezed']],
  ['', ['suited', 'words', 'squeezed']],
  ['river bluff', []],
])('"%s" finds %j', (query, ids) => {
  // `rest` comes last and replaces whole fields, which is why the squeezed hand repeats its cards
  // next to `pos`.
  const hand = (_id: string, card1: string, card2: string, potType: string, rest: object = {}) =>
    ({ _id, preflopSummary: { cards: { card1, card2 } }, info: { potType }, ...rest }) as unknown as AnalyzedHandEntry;
  const hands = [
    hand('suited', 'Ah', 'Kh', '3bp'),
    hand('words', 'Ah', 'Kd', 'srp', { nlInput: { originalDescription: 'He made it a 3-bet' } }),
    hand('squeezed', '7h', '7d', 'sqz_caller', { preflopSummary: { cards: { card1: '7h', card2: '7d' }, pos: 'BU' } }),
  ];
  expect(findHands(hands, query).map(({ _id }) => _id)).toEqual(ids);
});
