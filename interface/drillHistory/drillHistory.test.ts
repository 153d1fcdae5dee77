/*
 * Pins down the calculations and wordings behind the drill history: calendar days, concept groups,
 * the filtered day, the brief and the archive figures. Most attempts come from attemptsAt, which
 * spells results as letters and returns them latest first, so code that needs them by time has to
 * sort. Times are fixed and "now" is passed in, which keeps the outcome independent of the day the
 * tests run.
 */
import { expect, test } from 'vitest';
import type { DrillAttempt } from '../../bridge/service';
import { attemptActionLabel } from './AttemptGroup';
import { addDays, dayOf, daysUpTo, monthsOf } from './calendarDays';
import { accuracyPct, attemptTone, conceptGroups, dayBrief, spanLabel } from './dayBrief.view';
import { drillDayView } from './drillDay.view';
import { archiveRowView, archiveTotals } from './fullHandArchive.view';

// The second case fills June exactly and must not touch May. In the third, a February of 28 days
// makes thirty days reach into three months.
test.each([
  ['2024-06-15', '2024-05-17', ['2024-06', '2024-05']],
  ['2024-06-30', '2024-06-01', ['2024-06']],
  ['2023-03-01', '2023-01-31', ['2023-03', '2023-02', '2023-01']],
])('thirty days up to %s', (today, first, months) => {
  const days = daysUpTo(today, 30);
  expect([days.length, days[0], days.at(-1)]).toEqual([30, first, today]);
  expect(monthsOf(days)).toEqual(months);
});

test('a day is that of the player, and the next one is the next in the calendar', () => {
  // Built in local time, a minute before midnight: a day taken from UTC would already be the next
  // one in zones behind it.
  expect(dayOf(new Date(2024, 11, 31, 23, 59))).toBe('2024-12-31');
  expect(addDays('2024-12-31', 1)).toBe('2025-01-01');
});

const RESULTS = { c: 'correct', a: 'acceptable', i: 'incorrect' } as const;
/** "ccai" of a concept, a minute after each other. The latest comes first. */
const attemptsAt = (concept: string, results: string, more: Partial<DrillAttempt> = {}) =>
  Array.from(results, (result, place) => ({
    concept,
    result: RESULTS[result as keyof typeof RESULTS],
    createdAt: 1e12 + place * 60_000,
    ...more,
  })).reverse() as DrillAttempt[];

test('the answers of a day, by concept', () => {
  const groups = conceptGroups([...attemptsAt('a', 'cc'), ...attemptsAt('b', 'ca'), ...attemptsAt('c', 'ccaii')]);
  // The largest group leads, and the two of equal size keep their order. For b, one correct and
  // one acceptable answer make 1.5 / 2, so 75.
  expect(groups.map(group => `${group.concept} ${accuracyPct(group)}`)).toEqual(['c 50', 'a 100', 'b 75']);
  // A verdict can have another tone than the answer counts as.
  expect(attemptsAt('a', 'cai', { resultTone: 'success' }).map(attemptTone)).toEqual(['danger', 'warning', 'success']);
});

test('a filter leaves the day as it was, and shows the answers that pass it', () => {
  const attempts = [...attemptsAt('a', 'cai'), ...attemptsAt('b', 'cci')];
  // The accuracy is 3 correct plus half of 1 acceptable, over 6 spots: 3.5 / 6.
  const day = { date: '2026-12-24', totalSpots: 6, correct: 3, acceptable: 1, incorrect: 2, accuracy: 0.583, attempts };
  // The filter narrows groups and listed alone. Accuracy, pulse and the count on each filter still
  // cover all six attempts.
  const { accuracy, note, filters, pulse, groups, listed } = drillDayView(day, 'danger');
  expect([accuracy, note, pulse.length]).toEqual(['58%', 'accuracy, the mix counts half · 6 spots', 6]);
  expect(filters.map(({ label, count }) => `${label} ${count}`)).toEqual(['All 6', 'Correct 3', 'In mix 1', 'Off 2']);
  expect(groups.map(({ concept }) => concept)).toEqual(['a', 'b']);
  expect(listed.map(({ result }) => result)).toEqual(['incorrect', 'incorrect']);
});

// In the first case 2.5 of 4 is 62.5, rounded to 63. In the second, both concepts share the same
// three times, so sorted answers alternate between right and wrong and no streak is told; its
// sizes and actions come from the first three attempts alone. The third has no actions, hence no
// sentence on style. The last has too few attempts for a concept to be judged.
test.each<[string, DrillAttempt[], string]>([
  [
    'one concept, without sizes',
    attemptsAt('cbet-ip', 'ccai', { selectedActionType: 'call' }),
    '4 spots across 1 session in 3 min. Your C-Betting (IP) game is sharp at 63%. Passive day — 0% bet/raise.',
  ],
  [
    'two concepts and a streak',
    [
      ...attemptsAt('cbet-ip', 'ccc', { sessionId: 'x', selectedActionType: 'bet', selectedSizeCategory: 'small' }),
      ...attemptsAt('new-one', 'iii'),
    ],
    '6 spots across 1 session in 2 min. Your C-Betting (IP) game is sharp at 100%, but New One slipped to 0%. Aggressive day — 100% bet/raise with a small-sizing bias.',
  ],
  [
    'a hard day',
    [...attemptsAt('cbet-ip', 'aai'), ...attemptsAt('double-barrel', 'iii')],
    '6 spots across 1 session in 2 min. Your C-Betting (IP) game is at 33%, and Double Barrel is at 0%.',
  ],
  [
    'one answer names no concept, but how he played',
    attemptsAt('cbet-ip', 'c', { selectedActionType: 'bet', selectedSizeCategory: 'overbet' }),
    '1 spot across 1 session in < 1 min. Aggressive day — 100% bet/raise with a big-sizing bias.',
  ],
])('what a day was like: %s', (_name, attempts, expected) => {
  // Compares the joined text, so the tones of the pieces are not covered here.
  expect(
    dayBrief(attempts)
      .map(({ text }) => text)
      .join(''),
  ).toBe(expected);
});

test.each([
  [59_000, '< 1 min'],
  [59.6 * 60_000, '1h'],
  [90 * 60_000, '1h 30m'],
])('%d ms are "%s"', (ms, text) => {
  expect(spanLabel(ms)).toBe(text);
});

// The size in the label is the one given in big blinds, not the number inside the action. An
// action that isn't recognised is shown as it came.
test.each([
  ['bet 25', 2.5, 'Bet 2.5bb'],
  ['r 90', 9, 'Raise 9bb'],
  ['raise', null, 'Raise'],
  ['CALL', null, 'Call'],
  ['all-in', 97.5, 'all-in'],
  ['', null, '—'],
])('the action "%s" with %s', (action, sizeBB, label) => {
  expect(attemptActionLabel(action, sizeBB)).toBe(label);
});

test('a session of whole hands as a line of the archive', () => {
  const hand = { handId: 'a', profit: 2.5, handScore: 80, mistakeCount: 1, maxSeverity: 3 as const };
  // Scores 80, 60 and 90 average 76.7, shown as 77, and two of them reach 75, hence 67%. Profits
  // add up to 1.5 and mistakes to 2.
  const hands = [hand, { ...hand, profit: -1, handScore: 60 }, { ...hand, profit: 0, handScore: 90, mistakeCount: 0 }];
  const now = new Date(2026, 11, 24, 15).getTime();
  const session = {
    sessionId: 's',
    conceptIds: ['cbet-ip', 'double-barrel', 'gone'],
    totalHandsPlayed: 3,
    totalHandIds: [],
    startedAt: now - 30 * 3_600_000,
    summary: { status: 'ready' as const, handsIndex: hands },
  };
  // The two matched buckets make 11 + 4 = 15 of 20, and take precedence over the count of good
  // hands.
  const buckets = { decisionCount: 20, 'matched-top': 11, 'matched-mix': 4, 'off-tree-near': 2, 'off-tree-far': 3 };
  expect(archiveRowView(session, now)).toMatchObject({
    when: { day: 'Yesterday' },
    moreConcepts: 2,
    accuracy: { pct: 67, hint: '2 of 3 hands matched' },
    mistakes: 2,
    isCostly: true,
    handScore: 77,
    netBb: 1.5,
    score: null,
  });
  const counted = { ...session, summary: { ...session.summary, accuracyBuckets: buckets } };
  expect(archiveRowView(counted, now).accuracy).toEqual({ pct: 75, hint: '15 of 20 decisions matched' });
  const running = { ...session, startedAt: now - 3 * 3_600_000, summary: null };
  expect(archiveRowView(running, now)).toMatchObject({
    when: { day: 'Today' },
    accuracy: null,
    mistakes: null,
    netBb: null,
  });
  const scored = (sessionScore: number) => ({
    ...session,
    summary: {
      status: 'ready' as const,
      review: { headline: '', sessionScore, netEvBB: 0, strengths: [], improvements: [] },
    },
  });
  // The mean of 70 and 81 is 75.5, rounded to 76. The running session has no score and stays out
  // of it, but its 3 hands count towards the 9.
  expect(archiveTotals([scored(70), scored(81), running])).toEqual({
    sessions: 3,
    hands: 9,
    avgScore: 76,
    bestScore: 81,
  });
});
