/*
 * Pins the texts, times and results that session lists show, mostly at the edges where rounding,
 * missing values or odd spellings decide.
 */
import { readdirSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { POKER_ROOMS, ROOM_KEYS } from '../../handHistory/pokerRooms';
import { formatSignedNumber } from '../kit/figures';
import { getRoomIcon } from './rooms';
import {
  formatActiveDuration,
  formatHandAge,
  formatRelativeTime,
  formatSessionDuration,
  formatSessionResult,
  getSessionTitle,
  hasSessionBreaks,
  isTournamentSession,
  toEpochMs,
} from './sessionFormats';
import { countOutcomes, sessionResult } from './sessionResult';

const threeHours = { session_start: '2026-03-05T10:00:00Z', session_end: '2026-03-05T13:00:00Z' };

// The two formats part at the minute: 59 minutes 40 seconds rounds up to "1h 0m" in one and is cut
// to "59m" in the other. An active time of 0 is a known value, so the span does not replace it.
test.each([
  ['a span without an active time', threeHours, '3h 0m', '3h'],
  ['an active time of 0, whatever the span', { ...threeHours, active_ms: 0 }, null, null],
  ['59 minutes 40 seconds', { active_ms: 3_580_000 }, '1h 0m', '59m'],
  ['25 seconds', { active_ms: 25_000 }, null, '0m'],
  ['no times', { session_start: null, session_end: null, active_ms: null }, null, null],
])('the duration of %s', (_name, row, rounded, whole) => {
  expect(formatSessionDuration(row)).toBe(rounded);
  expect(formatActiveDuration(row)).toBe(whole);
});

test('a session has breaks when it spans more than its active time', () => {
  expect(hasSessionBreaks({ ...threeHours, active_ms: 3_600_000 })).toBe(true);
  expect(hasSessionBreaks({ ...threeHours, active_ms: 10_800_000 })).toBe(false);
  // Without an active time there is nothing to compare the span with, so no break is claimed.
  expect(hasSessionBreaks(threeHours)).toBe(false);
});

describe('times', () => {
  // Numbers below 1e11 are read as seconds, also when they come as text. The form with a space is
  // taken as UTC, not as local time.
  test.each([
    [1_700_000_000, 1_700_000_000_000],
    ['1700000000', 1_700_000_000_000],
    [1_700_000_000_000, 1_700_000_000_000],
    ['2024-03-05T10:00:00Z', Date.UTC(2024, 2, 5, 10)],
    ['2024-03-05 10:00:00', Date.UTC(2024, 2, 5, 10)],
    [new Date('nonsense'), null],
    ['yesterday', null],
    ['', null],
  ])('%s is read as %s', (value, ms) => expect(toEpochMs(value)).toBe(ms));

  test.each([
    [-2, 'Now'],
    [0.5, 'Now'],
    [23.9, '23h'],
    [25, '1d'],
    [8 * 24, 'Mar 5'],
    [100 * 24, 'Dec 3, 2025'],
  ])('%s hours ago', (hours, text) => {
    // Built in local time, because the day is formatted in local time too. A time ahead of now
    // still reads "Now", and after seven days the date takes over, with its year if that differs.
    const nowMs = new Date(2026, 2, 13, 12).getTime();
    expect(formatRelativeTime(nowMs - hours * 3_600_000, nowMs)).toBe(text);
  });
});

// "2 Tables" only counts tables, so the room and the kind of game stand in for it.
test.each([
  [{ title: ' Sunday grind ', room: 'PokerStars' }, 'Sunday grind'],
  [{ title: '2 Tables', room: 'pokerstars', game_type: "Hold'em No Limit Tournament" }, 'PokerStars Tournament'],
  [{ title: null, room: null, game_type: 'NLH' }, 'Cash game'],
])('%o is titled %s', (row, title) => expect(getSessionTitle(row)).toBe(title));

// "KO" counts only as a word of its own, which keeps "Kojak" out.
test.each([
  ['Bounty KO', true],
  ['Sit & Go', true],
  ['SitGo', true],
  ['6-max SNG', true],
  ['Freerolls', true],
  ['Kojak', false],
  ['No Limit', false],
])('%s is a tournament: %s', (game_type, isTournament) =>
  expect(isTournamentSession({ game_type })).toBe(isTournament),
);

test.each([
  ['PokerStars.IT', '/assets/icons/pokerstars.webp', false],
  [['GGPoker', 'x'], '/assets/icons/gg.webp', false],
  ['iPoker', '/assets/icons/ipoker.webp', true],
  ['Americas Cardroom', null, false],
])('the logo of %s', (room, src, lightBg) => expect(getRoomIcon(room)).toEqual({ src, lightBg }));

// The path is relative, so the tests have to run from the folder that holds `interface`.
test('every room has its logo', () => {
  const logos = readdirSync('interface/public/assets/icons');
  expect(ROOM_KEYS.filter(room => !logos.includes(POKER_ROOMS[room].logo))).toEqual([]);
});

// At one decimal -0.04 becomes zero, so it counts as known but as neither won nor lost.
test('a result that rounds to nothing is no loss, in figure, colour and count', () => {
  const row = { id: 1, hero_win_loss_bb: -0.04 };
  expect(sessionResult(row, new Map(), bb => formatSignedNumber(bb, 1))).toMatchObject({ text: '+0.0', tone: 'good' });
  expect(countOutcomes([row], new Map())).toEqual({ won: 0, lost: 0, known: 1 });
});

test('results carry their sign', () => {
  // Empty text and null would turn into 0 as numbers, and so into "+0.0", but they have to stay
  // without a result.
  const numerals = [0, -0.04, 1234, -15.85, 'abc', '', null].map(
    hero_win_loss_bb => formatSessionResult({ hero_win_loss_bb }).numeral,
  );
  expect(numerals).toEqual(['+0.0', '+0.0', '+1.2k', '-15.9', null, null, null]);
});

test('the age of a hand', () => {
  // Days are full spans of 24 hours, not calendar days: 25 hours ago is "Yday", 73 hours "3d", and
  // 169 hours reach the date.
  const nowMs = Date.parse('2026-03-12T12:00:00Z');
  const ages = ['2026-03-12T01:00:00Z', '2026-03-11T11:00:00Z', '2026-03-09T11:00:00Z', '2026-03-05T11:00:00Z', null];
  expect(ages.map(age => formatHandAge(age, nowMs))).toEqual(['Today', 'Yday', '3d', 'Mar 5', '—']);
});
