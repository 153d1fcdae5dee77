/*
 * Checks the pure list functions on four made-up players: filters and orders, who is wanted, the
 * win rate of the pool, and new faces. The rows go through listPlayers first, so archetypes and
 * defaults come from the real code.
 */
import { expect, test } from 'vitest';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import {
  FIRST_FILTERS,
  filterPlayers,
  isWantedPlayer,
  listPlayers,
  NO_FILTERS,
  newFaces,
  type PlayerFilters,
  poolBbPer100,
} from './playersList';

const row = (player_name: string, total_hands: number, more: Partial<PlayerStatsRow> = {}) =>
  ({ player_name, total_hands, room_id: 1, first_seen: null, ...more }) as PlayerStatsRow;

const station = { vpip_pct: 40, pfr_pct: 5, wtsd_pct: 40 };
const list = (rows: PlayerStatsRow[]) => listPlayers(rows, new Map([[1, 'Winamax']]));
/**
 * Each sits at a limit: 0.1 is just a win and 0 is none, 49 hands are one too few for an
 * archetype, and 12 are too few for the first filters.
 */
const players = list([
  row('Zoë', 900, { ...station, bb_per_100: 0.1, total_result_bb_x100: 90 }),
  row('anna', 400, { ...station, bb_per_100: 0, total_result_bb_x100: 0 }),
  row('Bert_50%', 49, { ...station, bb_per_100: 200, total_result_bb_x100: 9800 }),
  row('carl', 12, { bb_per_100: null, total_result_bb_x100: 0 }),
]);

// Each case changes only part of FIRST_FILTERS. In the last one carl's null ties with anna's 0,
// and he stays behind her because sorting keeps the order of equals.
test.each<[string, Partial<PlayerFilters>, string[]]>([
  ['at first who has 20 hands', {}, ['Zoë', 'anna', 'Bert_50%']],
  ['everybody', NO_FILTERS, ['Zoë', 'anna', 'Bert_50%', 'carl']],
  ['a text in any case', { search: 'BERT_50%' }, ['Bert_50%']],
  ['one kind, which needs 50 hands', { kind: 'Calling Station' }, ['Zoë', 'anna']],
  ['by name', { sort: 'name' }, ['anna', 'Bert_50%', 'Zoë']],
  ['an unknown win rate counts as 0', { ...NO_FILTERS, sort: 'winrate' }, ['Bert_50%', 'Zoë', 'anna', 'carl']],
])('shows %s', (_name, filters, names) => {
  const found = filterPlayers(players, { ...FIRST_FILTERS, ...filters });
  expect(found.map(({ stats }) => stats.player_name)).toEqual(names);
});

test('wanted is who plays badly and wins, and the pool wins what all its hands won', () => {
  expect(players.filter(isWantedPlayer).map(({ stats }) => stats.player_name)).toEqual(['Zoë']);
  // 90 + 0 + 9800 + 0 over 900 + 400 + 49 + 12 hands, about 7.27.
  expect(poolBbPer100(players)).toBeCloseTo(9890 / 1361);
  expect(poolBbPer100([])).toBe(0);
});

test('a new face was first seen within 14 days, by a time in UTC', () => {
  const nowMs = Date.parse('2026-03-20T12:00:00Z');
  // "new" and "old" lie a second apart around the limit, which still counts. "rare" lacks one
  // hand, "unknown" a date.
  const seen = list([
    row('new', 20, { first_seen: '2026-03-06 12:00:00' }),
    row('old', 900, { first_seen: '2026-03-06 11:59:59' }),
    row('rare', 19, { first_seen: '2026-03-19 10:00:00' }),
    row('unknown', 300),
  ]);
  expect(newFaces(seen, nowMs).map(({ stats }) => stats.player_name)).toEqual(['new']);
});
