import type { PerformanceHandRow, SessionPerformanceRow } from '../../../bridge/requests';
import type { HandContainer, PerformanceFilter } from '../../../bridge/requests/db';
import type { Connection } from '../connection';
import { type Conditions, conditionsOf } from './conditions';
import { COUNTS_IN_RESULTS, IS_TOURNAMENT } from './gameTypes';

const MOST_HANDS = 10_000;

type Result = { result: number | null };

const GAME_TYPES = new Map([
  ['cash', `NOT ${IS_TOURNAMENT}`],
  ['mtt', IS_TOURNAMENT],
]);

const SESSION_CONDITIONS: Conditions<PerformanceFilter> = {
  gameType: gameType => (GAME_TYPES.has(gameType) ? [GAME_TYPES.get(gameType)!] : null),
};
const HAND_CONDITIONS: Conditions<PerformanceFilter> = {
  ...SESSION_CONDITIONS,
  dateRange: ({ start, end }) => ['timestamp BETWEEN ? AND ?', start, end],
};

/** The points of the charts, and who cashed out. */
export function preparePerformance(db: Connection) {
  // The index on the name holds the few hands with one.
  const readCashoutHeroes = db.prepare<[], { cashout_hero: string }>(`
    SELECT DISTINCT cashout_hero FROM hands INDEXED BY idx_hands_cashout_hero WHERE cashout_hero IS NOT NULL
  `);

  // No index has both the results and the order in the session. Two that are read whole take a tenth of the time that the
  // rows would take, with their long records between the columns.
  const readSessionResults = db.prepare<[{ session_id: number }], Result>(`
    SELECT MAX(result) AS result FROM (
      SELECT id, index_in_session AS place, NULL AS timestamp, NULL AS result
      FROM hands INDEXED BY idx_hands_session_index WHERE session_id = @session_id
      UNION ALL
      SELECT id, NULL, timestamp, hero_winning_bb
      FROM hands INDEXED BY idx_hands_sitting_recompute WHERE session_id = @session_id
    )
    GROUP BY id
    ORDER BY MAX(place), MAX(timestamp), id
  `);
  const readSittingResults = db.prepare<[{ sitting_id: number }], Result>(`
    SELECT hero_winning_bb AS result
    FROM sittings CROSS JOIN sessions CROSS JOIN hands INDEXED BY idx_hands_sitting_recompute
      ON hands.session_id = sessions.id AND timestamp BETWEEN sittings.session_start AND sittings.session_end
    WHERE sittings.id = @sitting_id AND hands.sitting_id = @sitting_id
    ORDER BY timestamp, hands.id
  `);

  return {
    /** What the hero won in each hand, in big blinds, in the order of the session's or sitting's own list. */
    getHandResults(container: HandContainer): number[] {
      const rows = 'session_id' in container ? readSessionResults.all(container) : readSittingResults.all(container);
      return rows.map(({ result }) => result ?? 0);
    },

    /** The newest hands first. */
    getPerformanceData(filter: PerformanceFilter = {}): PerformanceHandRow[] {
      const { sql, values } = conditionsOf(filter, HAND_CONDITIONS);
      const read = db.prepare<unknown[], PerformanceHandRow>(`
        SELECT
          hands.id, hands.local_id, session_id, hero_winning_bb, total_pot_bb, hero_cards, timestamp, is_showdown,
          game_type
        FROM hands JOIN sessions ON sessions.id = session_id
        WHERE ${sql} AND ${COUNTS_IN_RESULTS}
        ORDER BY timestamp DESC, hands.id DESC
        LIMIT ?
      `);
      return read.all(...values, filter.limit || MOST_HANDS);
    },

    /** The oldest session first, so that the chart runs on. */
    getSessionPerformanceData(filter: PerformanceFilter = {}): SessionPerformanceRow[] {
      const { sql, values } = conditionsOf(filter, SESSION_CONDITIONS);
      const read = db.prepare<unknown[], SessionPerformanceRow>(`
        SELECT
          id, session_start, game_type, hand_count - watched_count AS hand_count, hero_win_loss_bb, red_line_bb, showdown_count
        FROM sessions
        WHERE hand_count > watched_count AND ${sql} AND ${COUNTS_IN_RESULTS}
        ORDER BY session_start, id
      `);
      return read.all(...values);
    },

    getCashoutHeroes: () => readCashoutHeroes.all().map(row => row.cashout_hero),
  };
}
