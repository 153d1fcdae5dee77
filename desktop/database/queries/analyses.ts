import type { HandAnalysisRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { CHAT_ID } from './remoteIds';
import { prepareInsert, prepareUpdate } from './rowWrites';

const NEW_ANALYSIS_COLUMNS = [
  'hand_id',
  'headline',
  'tldr',
  'hand_score',
  'snapshots',
  'mistakes',
  'decision_point_indices',
  'player_range_refs',
  'generated_at',
] as const satisfies (keyof HandAnalysisRow)[];

export type NewAnalysis = Pick<HandAnalysisRow, (typeof NEW_ANALYSIS_COLUMNS)[number]> &
  Partial<Pick<HandAnalysisRow, 'analysis_source' | 'model_used' | 'study'>>;

/** What the service said about single hands, one row a hand. */
export function prepareAnalyses(db: Connection) {
  const read = db.prepare<[handId: number], HandAnalysisRow>(
    `SELECT *, ${CHAT_ID} FROM hand_analysis WHERE hand_id = ?`,
  );
  const insert = prepareInsert<HandAnalysisRow>(db, 'hand_analysis', [
    ...NEW_ANALYSIS_COLUMNS,
    'analysis_source',
    'model_used',
    'study',
  ]);

  const endInterrupted = db.prepare(`
    UPDATE hands SET analysis_status = IIF(id IN (SELECT hand_id FROM hand_analysis), 'complete', 'pending')
    WHERE analysis_status = 'analyzing'
  `);

  return {
    getAnalysis: (handId: number) => read.get(handId) ?? null,
    /** A second analysis of the same hand is an error: change the first. */
    insertAnalysis: (analysis: NewAnalysis) =>
      insert({
        ...analysis,
        analysis_source: analysis.analysis_source || 'synced',
        model_used: analysis.model_used || 'unknown',
        study: analysis.study ?? null,
      } as HandAnalysisRow),
    /** For the start of the application: nobody hears any more how an analysis of its last run ends. */
    endInterruptedAnalyses: () => void endInterrupted.run(),
    updateAnalysis: prepareUpdate<HandAnalysisRow>(db, {
      operation: 'updateAnalysis',
      table: 'hand_analysis',
      key: 'hand_id',
    }),
  };
}
