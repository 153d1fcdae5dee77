/*
 * Turns messages about finished hands into store changes: the reveal of a hand's study, the
 * table's queue of analyses, and decisions told early. Completions, failures and study pushes all
 * pass through `hear`, which shows one message to the reveals and to the table within a single
 * `set`. Snapshots go their own way, since they are kept by the id of the hand and touch no table.
 */
import type { DrillTable } from '../drillTable';
import { applyHandNarration, dequeueFailedAnalysis, promoteCompletedAnalysis } from '../grading/analysisQueue';
import type { DrillDecision } from '../grading/decisionGrade';
import type { AnalysedEvent, FailedEvent, NarrationEvent, StudyStepEvent } from '../grading/gradingEvents';
import { type GradingNews, updateStudyReveal, withNewest } from '../grading/studyReveal';
import type { GetSession } from './drillSessionStore';
import type { SetSession } from './sessionState';

const MOST_SNAPSHOTS = 32;

/** What the service tells about hands that are over. */
export function createGradingNews(set: SetSession, get: GetSession) {
  /** The hand's reveal and its table change in one step. */
  function hear(news: GradingNews, tableId: string, changeOf: (table: DrillTable) => Partial<DrillTable> | null) {
    // A reveal can change even when the table is unknown, and a part without a change is left out
    // of the result, so its map stays the same object.
    set(state => {
      const studyReveals = updateStudyReveal(state, news);
      const table = state.tables.get(tableId);
      const change = table && changeOf(table);
      return {
        ...(studyReveals && { studyReveals }),
        ...(change && { tables: new Map(state.tables).set(tableId, { ...table, ...change }) }),
      };
    });
  }

  return {
    markHandAnalyzed(tableId: string, handId: string, payload: AnalysedEvent) {
      if (!get().tables.has(tableId)) return;
      // The `handId` argument outranks one in the payload, and reveal and table share one
      // `completedAt`.
      const event = { ...payload, handId, completedAt: Date.now() };
      hear({ kind: 'analysis_complete', event }, tableId, table => promoteCompletedAnalysis(table, event));
    },
    markHandAnalysisFailed(tableId: string, event: FailedEvent) {
      // Read before `hear` takes the hand out of the queue, so the warning below goes by the queue
      // as it was.
      const waiting = get().tables.get(tableId)?.pendingAnalysisQueue;
      if (!waiting) return;
      hear({ kind: 'analysis_failed', event }, tableId, table => dequeueFailedAnalysis(table, event));
      if (waiting.length > 0) {
        const { pendingAnalysisId, error } = event;
        console.warn('[drillSessionStore] hand analysis failed', tableId, pendingAnalysisId, error);
      }
    },
    applyStudyPush(...[kind, event]: ['study_step', StudyStepEvent] | ['study_hand', NarrationEvent]) {
      hear({ kind, event } as GradingNews, event.drillTableId ?? '', table =>
        kind === 'study_hand' ? applyHandNarration(table, event) : null,
      );
    },

    applyDrillSnapshots({ sessionId, handId, snapshots }: SnapshotsEvent) {
      if (!sessionId || !handId || !Array.isArray(snapshots) || snapshots.length === 0) return;
      // Snapshots of another session are dropped, but while no session is held they are accepted.
      if (get().sessionId && get().sessionId !== sessionId) return;
      set(({ preAnalysisSnapshots }) => ({
        preAnalysisSnapshots: withNewest(preAnalysisSnapshots, handId, snapshots, MOST_SNAPSHOTS),
      }));
    },
  };
}

/** Only an older service tells decisions before the hand's analysis is there. */
export type SnapshotsEvent = { sessionId?: string; handId?: string; snapshots?: DrillDecision[] };
