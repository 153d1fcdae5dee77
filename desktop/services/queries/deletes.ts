import type { Connection } from '../connection';

/** The ids travel as one JSON text, so a statement takes any number of them. */
type Ids = [{ ids: string }];
const listed = (ids: number[]) => ({ ids: JSON.stringify(ids) });

const LISTED = '(SELECT value FROM json_each(@ids))';
const HANDS_OF_SESSIONS = `(SELECT id FROM hands WHERE session_id IN ${LISTED})`;

/** What goes with a session or a hand. Analyses go by themselves, and no-action facts with their hand fact. */
export function prepareDeletes(db: Connection) {
  const deletesOf = (sql: string[]) => {
    const statements = sql.map(text => db.prepare<Ids>(text));
    return (ids: number[]) => {
      for (const statement of statements) statement.run(listed(ids));
    };
  };
  const findFiles = db.prepare<Ids, { file_path: string }>(`
    SELECT file_path FROM sessions WHERE id IN ${LISTED} AND source_file_path <> '' AND file_path <> ''
  `);
  const findSessions = db.prepare<Ids, { session_id: number }>(`
    SELECT DISTINCT session_id FROM hands WHERE id IN ${LISTED}
  `);
  const findActors = db.prepare<Ids, { actor_name: string }>(`
    SELECT actor_name FROM spot_fact_v1 WHERE hand_id IN ${LISTED}
    UNION
    SELECT actor_name FROM no_action_fact_v1 WHERE hand_id IN ${LISTED}
  `);

  return {
    /** Files that we cut out of a tracker's export for these sessions. */
    findSplitFiles: (sessionIds: number[]) => findFiles.all(listed(sessionIds)).map(row => row.file_path),
    findSessionsOfHands: (handIds: number[]) => findSessions.all(listed(handIds)).map(row => row.session_id),
    findActorsOfHands: (handIds: number[]) => findActors.all(listed(handIds)).map(row => row.actor_name),

    deleteFactsOfSessions: deletesOf([
      `DELETE FROM spot_fact_v1 WHERE session_id IN ${LISTED} OR hand_id IN ${HANDS_OF_SESSIONS}`,
      `DELETE FROM hand_fact_v1 WHERE session_id IN ${LISTED} OR hand_id IN ${HANDS_OF_SESSIONS}`,
    ]),
    deleteSessions: deletesOf([`DELETE FROM sessions WHERE id IN ${LISTED}`]),
    deleteFactsOfHands: deletesOf([
      `DELETE FROM spot_fact_v1 WHERE hand_id IN ${LISTED}`,
      `DELETE FROM hand_fact_v1 WHERE hand_id IN ${LISTED}`,
    ]),
    deleteHands: deletesOf([`DELETE FROM hands WHERE id IN ${LISTED}`]),
  };
}
