import type { SessionRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import type { prepareSchema } from './schema';

/** The newest session of a file. */
export type SessionFile = { id: number; path: string };

const BIG_POT_BB = 5;

/** What is asked about sessions while they are played, and when they end. */
export function preparePlayedSessions(
  db: Connection,
  { tableExists }: Pick<ReturnType<typeof prepareSchema>, 'tableExists'>,
) {
  const readFiles = db.prepare<[playedSince: string], SessionFile>(`
    SELECT MAX(id) AS id, COALESCE(NULLIF(source_file_path, ''), file_path) AS path
    FROM sessions
    WHERE path <> '' AND session_end >= ?
    GROUP BY path
    ORDER BY id
  `);
  const readComplete = db.prepare<[id: SessionRow['id']], { isComplete: number }>(`
    SELECT sessions.analysis_complete IS 1 OR sittings.analysis_complete IS 1 AS isComplete
    FROM sessions LEFT JOIN sittings ON sittings.id = sitting_id
    WHERE sessions.id = ?
  `);
  const count = (sawFlop: string) =>
    db.prepare<[id: SessionRow['id']], { big: number; played: number }>(`
      SELECT
        COALESCE(SUM(is_vpip IS 1 AND saw_flop AND COALESCE(total_pot_bb, 0) >= ${BIG_POT_BB}), 0) AS big,
        COALESCE(SUM(is_vpip IS 1 OR saw_flop), 0) AS played
      FROM (SELECT is_vpip, total_pot_bb, ${sawFlop} AS saw_flop FROM hands WHERE session_id = ?)
    `);
  const countWithFacts = count(
    'EXISTS (SELECT 1 FROM hand_fact_v1 WHERE hand_id = hands.id AND hand_fact_v1.saw_flop = 1)',
  );
  const countWithoutFacts = count('0');

  return {
    /** Each of the player's files with a hand since this ISO time, and the session that it grew into last. */
    getSessionFiles: (playedSince: string) => readFiles.all(playedSince),
    /** Also true for a session that is gone: nothing is left to do for it. */
    isSessionAnalysisComplete: (id: number) => readComplete.get(id)?.isComplete !== 0,
    /** The hands worth an analysis: those that he played for a real pot, or else all that he played. */
    countAnalyzableHands(id: number): number {
      const { big, played } = (tableExists('hand_fact_v1') ? countWithFacts : countWithoutFacts).get(id)!;
      return big || played;
    },
  };
}
