/*
 * Checks the figures behind the performance chart: running lines, totals, periods, the account
 * marker and recent results. Sessions are built relative to one fixed moment, which is passed in
 * wherever a period is counted, so the results don't depend on the day of the run.
 */
import { expect, test } from 'vitest';
import {
  type ChartedSession,
  chartedSessions,
  performanceChart,
  performanceTotals,
  recentResults,
} from './performance.view';
import { buildPerformanceSeries } from './performanceSeries';

/**
 * Three in the afternoon of 20 March 2026, local time. Months count from 0.
 */
const NOW_MS = new Date(2026, 2, 20, 15).getTime();

/** Played so many days before now, the rest of a day counted in hours. */
const session = (id: number, daysAgo: number, fields: Partial<ChartedSession> = {}): ChartedSession => ({
  id,
  session_start: new Date(NOW_MS - daysAgo * 86_400_000).toISOString(),
  game_type: 'cashgame',
  hand_count: 100,
  hero_win_loss_bb: 10,
  red_line_bb: 2,
  showdown_count: 25,
  isCounted: true,
  ...fields,
});

// Blue is green minus red: 10 - 2 = 8, then -4 + 6 = 2 makes 10, then 6 - 0 makes 16.
test('the three lines run on from session to session, and a missing figure counts nothing', () => {
  const sessions = [
    session(1, 3),
    session(2, 2, { hero_win_loss_bb: -4, red_line_bb: -6 }),
    session(3, 1, { hero_win_loss_bb: 6, red_line_bb: null as never }),
  ];
  const points = buildPerformanceSeries(sessions);
  expect(points.map(point => point.cumulativeGreenLine)).toEqual([10, 6, 12]);
  expect(points.map(point => point.cumulativeRedLine)).toEqual([2, -4, -4]);
  expect(points.map(point => point.cumulativeBlueLine)).toEqual([8, 10, 16]);

  // Two links to session 3 make it count as two, hence 4 sessions. The hands still come from the
  // sessions: 12 BB over 300 hands is 4.0 per 100, and 75 showdowns are 25.0%.
  const { total, winRate, tiles, volume } = performanceTotals(sessions, [link(3), link(3)]);
  expect([total, winRate?.text, volume]).toEqual(['+12.00', '+4.0 BB/100', '300 hands across 4 sessions']);
  expect(tiles.map(({ value }) => value)).toEqual(['+12.00', '-4.00', '+16.00', '25.0']);
});

test('a period begins at midnight, and so do the last days', () => {
  // From 15:00, 7 days and 15 hours lead back to 13 March at 0:00, the first moment of the 7 days.
  // The next session lies about 86 seconds earlier and falls out.
  const atMidnight = session(1, 7 + 15 / 24);
  const before = session(2, 7 + 15 / 24 + 0.001);
  const tournament = session(3, 1, { game_type: 'MTT' });
  const all = [before, atMidnight, tournament];
  expect(chartedSessions(all, '7d', 'cash', NOW_MS)).toEqual([atMidnight]);
  expect(chartedSessions(all, 'all', 'mtt', NOW_MS)).toEqual([tournament]);
  expect(chartedSessions(all, '30d', 'all', NOW_MS)).toEqual([before, atMidnight, { ...tournament, isCounted: false }]);
  expect(performanceTotals([before], [], all).volume).toBe('cash · 100 hands across 1 session');
  expect(performanceTotals([tournament], []).winRate).toEqual({ text: '+10.0 BB/100', isWin: false });
  expect(recentResults(all, [], 'cash', NOW_MS).map(({ sessions }) => sessions)).toEqual(['1', '2']);
});

// The tournament's 900 adds nothing: the green line goes 10, 10, 20, and the recent result is
// +20.0 over 2 sessions.
test('a tournament has its place among cash games, and the line runs level there', () => {
  const all = [session(1, 3), session(2, 2, { game_type: 'MTT', hero_win_loss_bb: 900 }), session(3, 1)];
  const chart = performanceChart(chartedSessions(all, 'all', 'all', NOW_MS), null);
  expect(chart?.lines.map(({ values }) => values)).toEqual([
    [10, 10, 20],
    [2, 2, 4],
    [8, 8, 16],
  ]);
  expect(chart?.describe?.(1)).toMatchObject({ notes: ['', 'This session: tournament', 'SD rate: 25.0%'] });
  expect(chart?.lines[0]?.area).toBeDefined();
  expect(recentResults(all, [], 'all', NOW_MS)[0]).toMatchObject({ sessions: '2', result: '+20.0' });
});

// The marker stands on the first session after the account was created. The sessions lie 4, 3 and
// 2 days back, so 2.5 days gives index 2. With no session on one of the two sides there is no
// marker.
test.each([
  ['before the first session', 9, undefined],
  ['between two sessions', 2.5, 2],
  ['after the last one', 0, undefined],
])('an account created %s', (_when, daysAgo, index) => {
  const sessions = [session(1, 4), session(2, 3), session(3, 2)];
  const chart = performanceChart(sessions, NOW_MS - daysAgo * 86_400_000);
  expect(chart?.marker?.index).toBe(index);
});

// Dividing 0 showdowns by 0 hands would give NaN, so the rate has to read 0%. Without any session
// the total is +0.00 and the win rate null.
test('a session without hands has no rate of showdowns', () => {
  const chart = performanceChart([session(1, 1, { hand_count: 0, showdown_count: 0 })], null);
  expect(chart?.describe?.(0)).toEqual({
    title: 'Session 1 · 0 hands',
    notes: ['', 'This session: +10.00 BB', 'SD rate: 0%'],
  });
  expect(performanceTotals([], [])).toMatchObject({ total: '+0.00', winRate: null });
});

/**
 * Declared below its uses, which works because the tests run after the whole module has been
 * evaluated. The cast lets so partial a link pass the type check.
 */
const link = (session_id: number) => ({ session_id, hand_count: 50, watched_count: 0 }) as never;
