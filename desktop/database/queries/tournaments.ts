import type { Connection } from '../connection';

/** How a hand begins, and what the parser found of its price. */
type FirstLines = { id: number; text: string | null; buyin: number | null; currency: string | null };

/** `won` is null where no hand tells of a prize, or of the end. */
type TournamentEndRow = { id: number; isFinished: 0 | 1 | null; won: number | null; record: string };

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

  // After a rebuy the last end counts. Where no line tells of one, the last hand may.
  const readEnds = db.prepare<[sessionIds: string], TournamentEndRow>(`
    SELECT ends.session_id AS id, isFinished, won, raw_data AS record FROM (
      SELECT
        value AS session_id, MAX(hero_finished) AS isFinished, SUM(hero_tourney_won) AS won,
        COALESCE(
          MAX(IIF(hero_finished = 1, hands.id, NULL)),
          (SELECT id FROM hands WHERE session_id = value ORDER BY timestamp DESC, id DESC LIMIT 1)
        ) AS last_id
      FROM json_each(?) LEFT JOIN hands INDEXED BY idx_hands_tourney_won
        ON session_id = value AND hero_tourney_won IS NOT NULL
      GROUP BY value
    ) AS ends JOIN hands ON hands.id = last_id
  `);

  return {
    /** How the first hand of each session begins. */
    readFirstLines: (sessionIds: number[]) => readFirstLines.all(JSON.stringify(sessionIds)),
    /** The last hand of each session, and what the hero has won in it. */
    readEnds: (sessionIds: number[]) => readEnds.all(JSON.stringify(sessionIds)),
  };
}
