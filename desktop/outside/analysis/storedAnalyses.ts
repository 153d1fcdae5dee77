/*
 * Writes what the service found out into the local database and reads it back. The analysis of a
 * hand gets its own row, merged with an earlier one unless the caller says it is whole, and the
 * hand's status changes with it. The review and the milestones of a session or sitting are kept as
 * JSON text in the container's row, so their getters go through readText. Storing a review does
 * not make the container count as analysed: that takes a separate call, which also tells the
 * window.
 */
import type {
  ContainerOrId,
  ReceivedAnalysis,
  StoredAnalysis,
  StoredMilestone,
} from '../../../bridge/requests/analysis';
import type { AnalysisStatus, HandRow } from '../../../bridge/rows';
import type { SessionReview } from '../../../bridge/service';
import type { Services } from '../../services';
import { type AnalysisSource, mergeAnalysisRows, mergeStudyFields, toAnalysisRow } from './analysisRow';
import { type Containers, toContainer } from './containers';

type StoreOptions = {
  source?: AnalysisSource;
  remoteId?: string;
  /** Nothing of an earlier analysis stays, be it figures that this one lacks. */
  isWhole?: boolean;
};

export type StoredAnalyses = ReturnType<typeof createStoredAnalyses>;

/** Keeps what the service said about hands, sessions and sittings. */
export function createStoredAnalyses(services: Services, containers: Containers) {
  const { db, getContainerRow, updateContainerRow } = containers;

  // A column without text gives null and no log line. Text that can't be parsed gives null as
  // well, but is logged, so a damaged column doesn't stop the caller. The parsed value is not
  // checked against Value.
  function readText<Value>(text: string | null | undefined, what: string): Value | null {
    try {
      return JSON.parse(text || 'null');
    } catch (error) {
      console.error(`[AnalysisService] Failed to parse ${what}:`, error);
      return null;
    }
  }

  return {
    /** Both or neither: a hand never counts as analysed while its analysis could not be stored. */
    storeHandAnalysis(
      handId: number,
      analysis: ReceivedAnalysis,
      { source = 'synced', remoteId, isWhole = false }: StoreOptions = {},
    ) {
      const now = new Date().toISOString();
      db().connection.transact(() => {
        const fresh = toAnalysisRow(handId, analysis, source, now);
        const stored = db().getAnalysis(handId);
        // The key is taken out because an update is told the hand separately; an insert needs the
        // row with it.
        const { hand_id: _, ...whole } = fresh;
        if (stored) db().updateAnalysis(handId, isWhole ? whole : mergeAnalysisRows(stored, fresh));
        else db().insertAnalysis(fresh);
        const changes: Partial<HandRow> = { analysis_status: 'complete', analyzed_at: now };
        // Without a remoteId the column is left out of the changes, so a hand keeps the service id
        // it already has.
        db().updateHand(handId, remoteId ? { ...changes, remote_id: remoteId } : changes);
      });
    },

    getAnalysis(handId: number): StoredAnalysis | null {
      const row = db().getAnalysis(handId);
      return row && mergeStudyFields(row);
    },

    /** After an analysis that came to nothing. A hand that has an earlier one still shows it. */
    endWithoutAnalysis(handId: number, status: Extract<AnalysisStatus, 'pending' | 'error'>) {
      db().updateHand(handId, { analysis_status: db().getAnalysis(handId) ? 'complete' : status });
    },

    isHandAnalyzed: (handId: number) => db().getHand(handId)?.analysis_status === 'complete',
    // A container without a row counts as not analysed, just like one whose flag is not 1.
    isSessionAnalyzed: (container: ContainerOrId) => getContainerRow(toContainer(container))?.analysis_complete === 1,

    storeSessionAnalysis(container: ContainerOrId, review: SessionReview) {
      const { kind, id } = toContainer(container);
      console.log(`[AnalysisService] Storing analysis for ${kind} ${id}`);
      updateContainerRow({ kind, id }, { analysis_summary: JSON.stringify(review) });
    },
    getSessionAnalysis: (container: ContainerOrId) =>
      readText<SessionReview>(getContainerRow(toContainer(container))?.analysis_summary, 'analysis'),

    replaceMilestones(container: ContainerOrId, milestones: StoredMilestone[]) {
      const { kind, id } = toContainer(container);
      console.log(`[AnalysisService] Storing ${milestones.length} milestones for ${kind} ${id}`);
      updateContainerRow({ kind, id }, { milestones: JSON.stringify(milestones) });
    },
    getMilestones: (container: ContainerOrId) =>
      readText<StoredMilestone[]>(getContainerRow(toContainer(container))?.milestones, 'milestones') ?? [],

    markSessionAnalysisComplete(container: ContainerOrId) {
      const { kind, id } = toContainer(container);
      updateContainerRow({ kind, id }, { analysis_complete: 1 });
      // Sent after the row is written, so a page that reads the container again on this message
      // finds the flag set. Without a window the flag is still stored.
      services.window?.send('sessions:analysis-changed', { kind, id });
    },
  };
}
