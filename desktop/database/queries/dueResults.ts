import type { AnalysisContainer } from '../../../bridge/requests/analysis';
import type { Connection } from '../connection';
import { IS_CURRENT, isInDoubt, REMOTE_SOURCE } from './remoteIds';

/** A study at the service, and what it is called here. */
export type DueStudy = { container: AnalysisContainer; remoteSessionId: string };
/** The analysis of a single hand that is under way. */
export type DueAnalysis = { requestId: string; handId: number };

/** What the service still owes us, or does for nobody. It outlives the application, and waits while another service is in use. */
export function prepareDueResults(db: Connection) {
  const readStudies = db.prepare<[], AnalysisContainer & { remoteSessionId: string }>(`
    SELECT 'session' AS kind, id, remote_id AS remoteSessionId FROM sessions
    WHERE results_due = 1 AND remote_id IS NOT NULL AND ${IS_CURRENT}
    UNION ALL
    SELECT 'sitting', id, remote_id FROM sittings WHERE results_due = 1 AND remote_id IS NOT NULL AND ${IS_CURRENT}
    ORDER BY id DESC
  `);
  const readAbandoned = db.prepare<[], { id: string }>(
    `SELECT remote_id AS id FROM abandoned_studies WHERE ${IS_CURRENT}`,
  );
  const forgetAbandoned = db.prepare<[id: string]>(
    `DELETE FROM abandoned_studies WHERE remote_id = ? AND ${IS_CURRENT}`,
  );
  const insertAnalysis = db.prepare<[requestId: string, handId: number]>(`
    INSERT INTO due_analyses (request_id, hand_id, remote_source) VALUES (?, ?, ${REMOTE_SOURCE})
  `);
  const readAnalyses = db.prepare<[], DueAnalysis>(
    `SELECT request_id AS requestId, hand_id AS handId FROM due_analyses WHERE ${IS_CURRENT}`,
  );
  const readDoubtful = db.prepare<[], { id: string }>(
    `SELECT request_id AS id FROM due_analyses WHERE ${isInDoubt('remote_source', REMOTE_SOURCE)}`,
  );
  const confirmAnalysis = db.prepare<[requestId: string]>(
    `UPDATE due_analyses SET remote_source = ${REMOTE_SOURCE} WHERE request_id = ?`,
  );
  const removeAnalysis = db.prepare<[requestId: string]>('DELETE FROM due_analyses WHERE request_id = ?');

  return {
    /** The newest first. */
    getDueStudies: (): DueStudy[] =>
      readStudies.all().map(({ kind, id, remoteSessionId }) => ({ container: { kind, id }, remoteSessionId })),
    /** Studies whose session was deleted, by the service's ids. */
    getAbandonedStudies: () => readAbandoned.all().map(({ id }) => id),
    forgetAbandonedStudy: (remoteSessionId: string) => void forgetAbandoned.run(remoteSessionId),

    getDueAnalyses: () => readAnalyses.all(),
    /** Requests that the service in use may know, though they were made before it had its name. */
    getDueAnalysesInDoubt: () => readDoubtful.all().map(({ id }) => id),
    confirmDueAnalysis: (requestId: string) => void confirmAnalysis.run(requestId),
    addDueAnalysis: (requestId: string, handId: number) => void insertAnalysis.run(requestId, handId),
    removeDueAnalysis: (requestId: string) => void removeAnalysis.run(requestId),
  };
}
