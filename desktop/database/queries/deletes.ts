import type { Connection } from '../connection';

/** What goes with a session or a hand. Analyses go by themselves. */
export function prepareDeletes(db: Connection) {
  /** The ids travel as one JSON text, so a statement takes any number of them. */
  const forIds = <Row>(sql: string) => {
    const statement = db.prepare<[ids: string], Row>(sql.replace('@ids', '(SELECT value FROM json_each(?))'));
    return {
      all: (ids: number[]) => statement.all(JSON.stringify(ids)),
      run: (ids: number[]) => void statement.run(JSON.stringify(ids)),
    };
  };
  const findHands = forIds<{ id: number }>('SELECT id FROM hands WHERE session_id IN @ids');
  const findSessions = forIds<{ session_id: number }>('SELECT DISTINCT session_id FROM hands WHERE id IN @ids');
  const findFiles = forIds<{ file_path: string }>(`
    SELECT file_path FROM sessions WHERE id IN @ids AND source_file_path <> '' AND file_path <> ''
  `);

  return {
    findHandsOfSessions: (sessionIds: number[]) => findHands.all(sessionIds).map(hand => hand.id),
    findSessionsOfHands: (handIds: number[]) => findSessions.all(handIds).map(hand => hand.session_id),
    /** Files that we cut out of a tracker's export for these sessions. */
    findSplitFiles: (sessionIds: number[]) => findFiles.all(sessionIds).map(session => session.file_path),
    deleteSessions: forIds('DELETE FROM sessions WHERE id IN @ids').run,
    deleteHands: forIds('DELETE FROM hands WHERE id IN @ids').run,
  };
}
