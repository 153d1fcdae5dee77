/*
 * Checks how days are bounded in time zones where the clock changes, and which texts are refused
 * as dates or zones.
 */
import { expect, test } from 'vitest';
import { dayOf, periodOf, readDate, timeZoneOr } from './calendar';

test.each([
  ['2026-12-24', 'America/Los_Angeles', '2026-12-24T08:00:00.000Z', 24],
  ['2026-12-24', 'Pacific/Kiritimati', '2026-12-23T10:00:00.000Z', 24],
  ['2026-03-29', 'Europe/Berlin', '2026-03-28T23:00:00.000Z', 23],
  ['2026-10-25', 'Europe/Berlin', '2026-10-24T22:00:00.000Z', 25],
  // In Beirut the clock is changed at midnight, which then doesn't exist.
  ['2025-03-30', 'Asia/Beirut', '2025-03-29T22:00:00.000Z', 23],
])('%s in %s begins at %s and has %s hours', (day, timeZone, start, hours) => {
  const { fromMs, untilMs } = periodOf(day, timeZone);
  expect([new Date(fromMs).toISOString(), (untilMs - fromMs) / 3600_000]).toEqual([start, hours]);
  // The end belongs to the next day, so the last millisecond before it must still fall on this
  // one.
  expect([dayOf(fromMs, timeZone), dayOf(untilMs - 1, timeZone)]).toEqual([day, day]);
});

test('what is no date or time zone is told apart', () => {
  // The pattern lets 2026-02-30 through, and only the comparison with a real date refuses it.
  // 2026-2-3 already fails the pattern.
  expect(['2026-02-30', '2026-2-3', 'today', null].map(text => readDate(text, 'day'))).toEqual([
    null,
    null,
    null,
    null,
  ]);
  expect([readDate('2026-02', 'month'), readDate('2026-13', 'month')]).toEqual(['2026-02', null]);
  expect(timeZoneOr('Nowhere/Here')).toBe(timeZoneOr(null));
});
