import type { Connection } from '../connection';

/** How a hand begins, and what the parser found of its price. */
type FirstLines = { id: number; text: string | null; buyin: number | null; currency: string | null };

/** The texts of tournaments, as far as they tell the price. */
export function prepareTournaments(db: Connection) {
  // A hand's own text stood at other places in early records.
  const readFirstLines = db.prepare<[sessionIds: string], FirstLines>(`
    SELECT
      id,
      SUBSTR(COALESCE(record ->> '$.raw.original', record ->> '$.original', record ->> '$.text'), 1, 600) AS text,
      record ->> '$.header.buyin' AS buyin,
      record ->> '$.header.currency' AS currency
    FROM (
      SELECT value AS id, (
        SELECT IIF(json_valid(raw_data), raw_data, NULL) FROM hands
        WHERE session_id = value
        ORDER BY index_in_session, id
        LIMIT 1
      ) AS record
      FROM json_each(?)
    )
  `);

  const readLastHands = db.prepare<[sessionIds: string], { id: number; record: string }>(`
    SELECT session_id AS id, raw_data AS record FROM hands INDEXED BY idx_hands_tourney_won
    WHERE session_id IN (SELECT value FROM json_each(?)) AND hero_tourney_won IS NOT NULL AND hero_finished = 1
  `);

  return {
    /** How the first hand of each session begins. */
    readFirstLines: (sessionIds: number[]) => readFirstLines.all(JSON.stringify(sessionIds)),
    /** The hands in which the hero finished. */
    readLastHands: (sessionIds: number[]) => readLastHands.all(JSON.stringify(sessionIds)),
  };
}
