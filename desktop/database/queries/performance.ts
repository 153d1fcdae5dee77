import type { PerformanceHandRow, SessionPerformanceRow } from '../../../bridge/requests';
import type { PerformanceFilter } from '../../../bridge/requests/db';
import type { Connection } from '../connection';
import { type Conditions, conditionsOf } from './conditions';
import { COUNTS_IN_RESULTS, IS_TOURNAMENT } from './gameTypes';

const MOST_HANDS = 10_000;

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

/** The points of the performance chart, and who cashed out. */
export function preparePerformance(db: Connection) {
  // The index on the name holds the few hands with one.
  const readCashoutHeroes = db.prepare<[], { cashout_hero: string }>(`
    SELECT DISTINCT cashout_hero FROM hands INDEXED BY idx_hands_cashout_hero WHERE cashout_hero IS NOT NULL
  `);

  return {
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
        SELECT id, session_start, game_type, hand_count, hero_win_loss_bb, red_line_bb, showdown_count
        FROM sessions
        WHERE hand_count > 0 AND ${sql} AND ${COUNTS_IN_RESULTS}
        ORDER BY session_start, id
      `);
      return read.all(...values);
    },

    getCashoutHeroes: () => readCashoutHeroes.all().map(row => row.cashout_hero),
  };
}
