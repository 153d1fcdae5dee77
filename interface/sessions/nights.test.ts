/*
 * Checks how files are split into nights and that the separate count agrees with the split. The
 * helpers build rows whose figures differ between file and sitting, so an assertion shows which of
 * the two a value came from.
 */
import { expect, test } from 'vitest';
import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow } from '../../bridge/rows';
import { countNights, splitSessionsIntoNights } from './nights';

const session = (id: number) =>
  ({ id, title: `File ${id}`, hand_count: 100, hero_win_loss_bb: 7, analysis_complete: 1 }) as SessionRow;
/**
 * Hands and result repeat the sitting's id, so sitting 20 has 20 hands and -20 BB. Each sitting
 * lasts from 20:00 to 21:30, which is 5,400,000 ms.
 */
const link = (session_id: number, sitting_id: number, day: string | null): SessionSittingLink => ({
  session_id,
  sitting_id,
  hand_count: sitting_id,
  watched_count: 0,
  hero_win_loss_bb: -sitting_id,
  session_start: day && `${day}T20:00:00Z`,
  session_end: day && `${day}T21:30:00Z`,
});

test('a file of several evenings is one night for each, the oldest first, with figures of its own', () => {
  // One file has a single link, one has three in mixed order, and one has none. Only the second is
  // split, which makes 1 + 3 + 1 = 5 nights.
  const sessions = [session(1), session(2), session(3)];
  const links = [
    link(2, 30, '2026-03-03'),
    link(1, 11, '2026-03-01'),
    link(2, 10, '2026-03-01'),
    link(2, 20, '2026-03-02'),
  ];
  const analyzed = new Map([[20, { analysis_complete: 1 as const, analysis_summary: '{"sessionScore":80}' }]]);
  const nights = splitSessionsIntoNights(sessions, links, analyzed);

  expect(nights.map(night => night.night_key)).toEqual(['1', '2-10', '2-20', '2-30', '3']);
  expect(nights[0]).toEqual({ ...sessions[0], night_key: '1' });
  expect(nights[2]).toMatchObject({
    id: 2,
    title: 'File 2',
    night_sitting_id: 20,
    hand_count: 20,
    hero_win_loss_bb: -20,
    session_start: '2026-03-02T20:00:00Z',
    active_ms: 5_400_000,
    analysis_complete: 1,
  });
  // The file is marked as analysed, but sitting 10 is not in the map, so its night must not
  // inherit that mark.
  expect(nights[1]!.analysis_complete).toBe(0);
  expect(countNights(sessions, links)).toBe(nights.length);
});

test('a night without times stands first, and nobody knows how long it was', () => {
  const nights = splitSessionsIntoNights([session(1)], [link(1, 10, '2026-03-01'), link(1, 20, null)]);
  expect(nights.map(night => [night.night_sitting_id, night.active_ms])).toEqual([
    [20, null],
    [10, 5_400_000],
  ]);
});
