import type { Connection } from '../connection';
import { IS_CASH } from './gameTypes';

/** Which cash files are collections of hand-picked hands. Those belong to no sitting. */
export function prepareCollections(db: Connection) {
  type Session = [sessionId: number];
  const readGame = db.prepare<Session, { isCash: 0 | 1 }>(`SELECT ${IS_CASH} AS isCash FROM sessions WHERE id = ?`);
  const readTimes = db.prepare<Session, { timestamp: string }>(`
    SELECT timestamp FROM hands
    WHERE session_id = (SELECT id FROM sessions WHERE id = ? AND ${IS_CASH} AND is_collection = 0)
      AND timestamp IS NOT NULL
    ORDER BY timestamp, id
  `);
  const readUnanalyzed = db.prepare<[], { id: number }>(`
    SELECT id FROM sessions
    WHERE ${IS_CASH} AND is_collection = 0 AND id NOT IN (
      SELECT session_id FROM hands
      WHERE sitting_id IN (SELECT id FROM sittings WHERE analysis_complete = 1 OR remote_id IS NOT NULL)
    )
  `);
  const mark = db.prepare<Session>(`
    UPDATE sessions SET is_collection = 1, sitting_id = NULL, collection_stakes = (
      SELECT GROUP_CONCAT(stakes, ',' ORDER BY first_id)
      FROM (
        SELECT (record ->> '$.header.sb') || '/' || (record ->> '$.header.bb') AS stakes, MIN(id) AS first_id
        FROM (SELECT id, IIF(json_valid(raw_data), raw_data, NULL) AS record FROM hands WHERE session_id = sessions.id)
        GROUP BY stakes
      )
    )
    WHERE id = ?
  `);
  const unmark = db.prepare<Session>(`
    UPDATE sessions SET is_collection = 0, sitting_id = NULL, collection_stakes = NULL WHERE id = ?
  `);
  const unlinkHands = db.prepare<Session>(`
    UPDATE hands SET sitting_id = NULL WHERE session_id = ? AND sitting_id IS NOT NULL
  `);

  return {
    /** Undefined for a session that isn't there. */
    isCashSession: (sessionId: number) => readGame.get(sessionId)?.isCash,
    /** When the hands were played, in order. A tournament or a known collection has none. */
    readLooseHandTimes: (sessionId: number) => readTimes.all(sessionId),
    /** Cash files whose hands are in no sitting that the player had analyzed. */
    findUnanalyzedSessions: () => readUnanalyzed.all().map(session => session.id),
    writeCollection: (sessionId: number, isCollection: boolean) => {
      (isCollection ? mark : unmark).run(sessionId);
      unlinkHands.run(sessionId);
    },
  };
}
