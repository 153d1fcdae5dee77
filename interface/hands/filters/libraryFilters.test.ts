/*
 * Checks how filters become database requests and button labels, and when they count as set. The
 * functions get a fixed time instead of reading the clock, and the expected times are built from
 * local calendar parts, so the results don't depend on the day or the time zone of the run.
 */
import { expect, test } from 'vitest';
import { type DateFilter, dateLabel, dateRange, filterOf, hasFilters, NO_FILTERS } from './libraryFilters';

/**
 * Months count from 0, so this is 9 March 2026, and yesterday is the 8th.
 */
const now = new Date(2026, 2, 9, 15, 30).getTime();
const local = (...parts: [number, number, number, number?, number?, number?, number?]) =>
  new Date(...parts).toISOString();

test.each<[DateFilter, string | undefined, string | undefined, string]>([
  [{ mode: 'all' }, undefined, undefined, 'Date'],
  [{ mode: 'today' }, local(2026, 2, 9), undefined, 'Today'],
  [{ mode: 'yesterday' }, local(2026, 2, 8), local(2026, 2, 9), 'Yesterday'],
  [{ mode: 'since', from: '2026-03-01' }, local(2026, 2, 1), undefined, 'Since Mar 1, 2026'],
  [{ mode: 'exact', from: '2026-03-01' }, local(2026, 2, 1), local(2026, 2, 1, 23, 59, 59, 999), 'Mar 1, 2026'],
  [
    { mode: 'between', from: '2026-03-01', to: '2026-03-08' },
    local(2026, 2, 1),
    local(2026, 2, 8, 23, 59, 59, 999),
    'Mar 1, 2026 – Mar 8, 2026',
  ],
])('%j covers whole days of this computer', (date, startDate, endDate, label) => {
  // toEqual treats a missing key like an undefined one, so the empty range of "all" matches too.
  expect([dateRange(date, now), dateLabel(date)]).toEqual([{ startDate, endDate }, label]);
});

test.each([
  ['KK', { hero_combo: { rank1: 'K', rank2: 'K', suited: undefined } }],
  ['AKs', { hero_combo: { rank1: 'A', rank2: 'K', suited: true } }],
  ['tens', { hero_ranks: 'T' }],
  ['pocket pairs', { is_pocket_pair: true }],
  ['suited connectors', { is_suited: true }],
  ['Kh on board', { board_cards: ['Kh'] }],
])('the database looks for all of "%s"', (search, asked) => {
  // Only the named keys are compared; the rest of the request may hold anything.
  expect(filterOf({ ...NO_FILTERS, search }, now)).toMatchObject(asked);
});

test('a blank search filters nothing', () => {
  expect(hasFilters({ ...NO_FILTERS, search: '  ' })).toBe(false);
  expect(hasFilters({ ...NO_FILTERS, tags: ['tilt'] })).toBe(true);
  expect(hasFilters({ ...NO_FILTERS, vpip: 'no' })).toBe(true);
});
