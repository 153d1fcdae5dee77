import { groupBy } from '../figures/groupBy';
import { PLAYER_STATS, type PlayerStat } from './playerStats';
import type { HandsAt } from './tables';

/** A player's statistics as `player_stats_v1` keeps them for each room, or as they are over several rooms. */
export type PlayerStatsRow = Record<Total | `${PlayerStat}_${'opps' | 'actions'}`, number> &
  /** Null without an opportunity. */
  Record<`${PlayerStat}_pct` | 'bb_per_100' | 'aggression_factor', number | null> & {
    player_name: string;
    /** Null when the row stands for several rooms. */
    room_id: number | null;
    // In UTC, as "2026-01-07 07:10:38": the order of the texts is that of the times.
    first_seen: string | null;
    last_seen: string | null;
    updated_at: string | null;
  };

const TOTALS = [
  'total_hands',
  'hands_heads_up',
  'hands_three_handed',
  'hands_full_ring',
  'sessions_seen',
  'total_result_bb_x100',
  'bets_and_raises',
  'calls',
] as const satisfies (HandsAt | string)[];
type Total = (typeof TOTALS)[number];

/** One row for all rooms of a player, or for all names of one. Null without rows. */
export function aggregatePlayerStatsRows(rows: PlayerStatsRow[], name: string): PlayerStatsRow | null {
  if (rows.length === 0) return null;
  const sum = (column: Total | `${PlayerStat}_${'opps' | 'actions'}`) =>
    rows.reduce((total, row) => total + row[column], 0);
  const times = (column: 'first_seen' | 'last_seen' | 'updated_at') => rows.flatMap(row => row[column] || []).sort();

  const totals = Object.fromEntries(TOTALS.map(column => [column, sum(column)])) as Record<Total, number>;
  const stats = PLAYER_STATS.flatMap(stat => {
    const [opps, actions] = [sum(`${stat}_opps`), sum(`${stat}_actions`)];
    return Object.entries({
      [`${stat}_opps`]: opps,
      [`${stat}_actions`]: actions,
      [`${stat}_pct`]: ratio(actions * 100, opps),
    });
  });
  return {
    player_name: name,
    room_id: rows.length === 1 ? rows[0]!.room_id : null,
    ...totals,
    bb_per_100: ratio(totals.total_result_bb_x100, totals.total_hands),
    ...Object.fromEntries(stats),
    aggression_factor: ratio(totals.bets_and_raises, totals.calls),
    first_seen: times('first_seen')[0] ?? null,
    last_seen: times('last_seen').at(-1) ?? null,
    updated_at: times('updated_at').at(-1) ?? null,
  } as PlayerStatsRow;
}

/** Every player by his name, with what he did in all these rooms: whoever judges somebody judges this row. */
export const playersOverRooms = (rows: PlayerStatsRow[]): Map<string, PlayerStatsRow> =>
  new Map(
    [...groupBy(rows, row => row.player_name)].map(([name, own]) => [name, aggregatePlayerStatsRows(own, name)!]),
  );

const ratio = (part: number, whole: number) => (whole === 0 ? null : part / whole);
