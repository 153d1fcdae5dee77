import { sumOf } from '../../../figures/sums';
import type { DrillTable } from '../drillTable';
import { drillSessionStore } from './drillSessionStore';
import { isSessionOver } from './sessionState';

const HEARTBEAT_EVERY_MS = 15_000;
const REFRESH_EVERY_MS = 10_000;
const SUMMARY_EVERY_MS = 3000;

/** What the session has come to, over all its tables. */
export function sessionTotals(tables: ReadonlyMap<string, DrillTable>) {
  const sum = (countOf: (table: DrillTable) => number) => sumOf([...tables.values()], countOf);
  return {
    played: sum(table => table.handsCompletedCount),
    pending: sum(table => table.pendingAnalysisQueue.length),
    /** With the hands of which only their number is known. */
    pendingWork: sum(table => Math.max(table.pendingAnalysisQueue.length, table.pendingAnalyses)),
    completed: sum(table => table.completedAnalyses.length),
  };
}
export type DrillSessionTotals = ReturnType<typeof sessionTotals>;

/**
 * Tells the service that the player is there, and asks what became of his hands: news get lost. Of a session that has ended it
 * asks for the summary. Ends with what it gives.
 */
export function keepSession() {
  const { getState, subscribe } = drillSessionStore;
  let kept: { sessionId: string | null; pendingWork: number } = { sessionId: null, pendingWork: 0 };
  let heartbeats: ReturnType<typeof setInterval> | undefined;
  let refreshes: ReturnType<typeof setInterval> | undefined;
  let summaries: ReturnType<typeof setInterval> | undefined;
  let summedUpId: string | null = null;

  function keep() {
    const { status, tables, heartbeat, refreshTablesFromServer, pollSummary } = getState();
    const endedId = isSessionOver(status) ? getState().sessionId : null;
    if (endedId !== summedUpId) {
      summedUpId = endedId;
      clearInterval(summaries);
      if (endedId) {
        summaries = setInterval(pollSummary, SUMMARY_EVERY_MS);
        void pollSummary();
      }
    }
    const sessionId = status === 'active' ? getState().sessionId : null;
    const pendingWork = sessionId ? sessionTotals(tables).pendingWork : 0;
    const before = kept;
    kept = { sessionId, pendingWork };
    if (sessionId !== before.sessionId) {
      clearInterval(heartbeats);
      if (sessionId) {
        heartbeats = setInterval(heartbeat, HEARTBEAT_EVERY_MS);
        void heartbeat();
      }
    }
    if (pendingWork !== before.pendingWork) {
      clearInterval(refreshes);
      if (pendingWork > 0) refreshes = setInterval(refreshTablesFromServer, REFRESH_EVERY_MS);
    }
  }
  keep();
  const stop = subscribe(keep);
  return () => {
    stop();
    clearInterval(heartbeats);
    clearInterval(refreshes);
    clearInterval(summaries);
  };
}
