import type { Connection } from '../connection';
import { HAS_PLAYED, HAS_PRIZES } from './gameTypes';

/** What the hero's hands of one session brought. A hand that an earlier session has too is not among them. */
export type SessionResult = {
  game_type: string | null;
  hands: number;
  cashedOutHands: number;
  wonBb: number;
  /** Null when no big blind is known. */
  wonMoney: number | null;
  currency: string | null;
  /** Such hands of all sessions. */
  copies: number;
};

export type TournamentResult = {
  room: string;
  /** The first lines of its first hand, and what the parser made of them. */
  head: string | null;
  buyin: number | null;
  currency: string | null;
  /** Null where the hero neither finished nor won anything. */
  isFinished: 0 | 1 | null;
  won: number | null;
};

/** A damaged record answers null to every question. */
const RECORD = 'IIF(json_valid(raw_data), raw_data, NULL)';

/**
 * The dashboard's totals, from indexes alone: SQLite is told which, and to begin with the sessions. Records are read only for
 * a tournament's price and the stakes of a collection.
 */
export function prepareDashboardTotals(db: Connection) {
  const HERO_HANDS = 'sessions CROSS JOIN hands INDEXED BY idx_hands_dashboard ON session_id = sessions.id';
  const readSessionResults = db.prepare<[], SessionResult>(`
    WITH
      repeated AS (SELECT hand_id FROM hands GROUP BY hand_id HAVING COUNT(*) > 1),
      copies AS (
        SELECT id FROM (
          SELECT hands.id, ROW_NUMBER() OVER (
            PARTITION BY hand_id, IIF(${HAS_PRIZES}, session_id, LOWER(hands.room)) ORDER BY hands.id
          ) AS copy
          FROM ${HERO_HANDS}
          WHERE EXISTS (SELECT 1 FROM repeated) AND hero_position > '' AND hand_id IN repeated
        )
        WHERE copy > 1
      ),
      played AS (
        SELECT
          session_id, COUNT(*) AS hands, COUNT(cashout_hero) AS cashedOutHands, TOTAL(hero_winning_bb) AS wonBb
        FROM ${HERO_HANDS}
        WHERE hero_position > '' AND hands.id NOT IN copies
        GROUP BY sessions.id
      )
    SELECT
      game_type,
      hands,
      cashedOutHands,
      wonBb,
      COALESCE(
        IIF(is_collection OR INSTR(stakes, '/') IS NOT TRUE, (
          SELECT SUM(hero_winning_bb * (${RECORD} ->> '$.header.bb')) FROM hands INDEXED BY idx_hands_loose_blinds
          WHERE session_id = sessions.id AND sitting_id IS NULL AND tournament_id IS NULL
            AND hero_position > '' AND id NOT IN copies
        ), NULL),
        wonBb * NULLIF(CAST(SUBSTR(stakes, INSTR(stakes, '/') + 1) AS REAL), 0)
      ) AS wonMoney,
      COALESCE(currency, (
        SELECT ${RECORD} ->> '$.header.currency' FROM hands WHERE session_id = sessions.id ORDER BY id LIMIT 1
      )) AS currency,
      (SELECT COUNT(*) FROM copies) AS copies
    FROM played JOIN sessions ON sessions.id = session_id
  `);
  const countSessions = db.prepare<[], { totalSessions: number; watchedHands: number }>(`
    SELECT COUNT(*) FILTER (WHERE hand_count > watched_count) AS totalSessions, COALESCE(SUM(watched_count), 0) AS watchedHands
    FROM sessions
  `);

  const TOURNAMENT = "LOWER(hands.room) AS room, COALESCE(tournament_id, 's' || session_id) AS tournament";
  const readTournaments = db.prepare<[], TournamentResult>(`
    WITH
      first_hands AS (
        SELECT ${TOURNAMENT}, MIN(hands.id) AS first_id
        FROM sessions CROSS JOIN hands INDEXED BY idx_hands_tournament_key ON session_id = sessions.id
        WHERE ${HAS_PRIZES} AND ${HAS_PLAYED}
        GROUP BY 1, 2
      ),
      wins AS (
        SELECT ${TOURNAMENT}, MIN(hands.id), hero_finished, hero_tourney_won
        FROM sessions CROSS JOIN hands INDEXED BY idx_hands_tourney_won ON session_id = sessions.id
        WHERE ${HAS_PRIZES} AND hero_tourney_won IS NOT NULL
        GROUP BY 1, 2, hand_id
      ),
      results AS (
        SELECT room, tournament, MAX(hero_finished) AS isFinished, SUM(hero_tourney_won) AS won
        FROM wins
        GROUP BY room, tournament
      )
    SELECT
      first_hands.room,
      SUBSTR(${RECORD} ->> '$.raw.original', 1, 600) AS head,
      ${RECORD} ->> '$.header.buyin' AS buyin,
      ${RECORD} ->> '$.header.currency' AS currency,
      isFinished,
      won
    FROM first_hands
    JOIN hands ON hands.id = first_id
    LEFT JOIN results USING (room, tournament)
    ORDER BY first_id
  `);

  return {
    readSessionResults: () => readSessionResults.all(),
    countSessions: () => countSessions.get()!,
    /** Each tournament once, however many files its hands lie in. */
    readTournamentResults: () => readTournaments.all(),
  };
}
