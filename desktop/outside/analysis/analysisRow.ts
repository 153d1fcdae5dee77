import { type ReceivedAnalysis, STUDY_FIELDS, type StoredAnalysis } from '../../../bridge/requests/analysis';
import type { HandAnalysisRow } from '../../../bridge/rows';
import { hasStrategy } from '../../../study/decisionFacts';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { NewAnalysis } from '../../database/queries/analyses';

/** "one_off" for a hand that was sent as text: what the solver says about it lies in the analysis itself. */
export type AnalysisSource = HandAnalysisRow['analysis_source'];

/** An analysis of the service as its table has it. */
export function toAnalysisRow(
  handId: number,
  analysis: ReceivedAnalysis,
  source: AnalysisSource,
  generatedAt: string,
): NewAnalysis {
  const { handScore } = analysis;
  return {
    hand_id: handId,
    headline: analysis.headline || null,
    tldr: analysis.tlDr || analysis.tldr || null,
    hand_score: Number.isFinite(handScore) ? handScore! : null,
    snapshots: toText(analysis.snapshots),
    mistakes: toText(analysis.mistakes),
    decision_point_indices: toText(analysis.decisionPointIndices),
    player_range_refs: toText(analysis.playerRangeRefs),
    analysis_source: source,
    model_used: analysis.modelUsed || analysis.llmModelUsed || 'unknown',
    generated_at: generatedAt,
    study: packStudyFields(analysis),
  };
}

const toText = (value: unknown) => (value ? JSON.stringify(value) : null);

/**
 * What a new analysis changes in the stored one, column by column: nothing that is known gets lost. What the solver says is
 * replaced only by what a solver says.
 */
export function mergeAnalysisRows(stored: HandAnalysisRow, fresh: NewAnalysis): Partial<HandAnalysisRow> {
  const keepsSolver = hasEmbeddedSolver(stored.snapshots) && !hasEmbeddedSolver(fresh.snapshots);
  if (keepsSolver) {
    console.log(
      `[AnalysisService] Preserving existing embedded solver payload for hand ${stored.hand_id}; updating metadata only`,
    );
  }
  const newest = <Column extends keyof NewAnalysis & keyof HandAnalysisRow>(column: Column) =>
    fresh[column] ?? stored[column];
  const solved = <Column extends keyof NewAnalysis & keyof HandAnalysisRow>(column: Column) =>
    keepsSolver ? (stored[column] ?? fresh[column]) : newest(column);
  return {
    headline: newest('headline'),
    tldr: newest('tldr'),
    hand_score: newest('hand_score'),
    decision_point_indices: newest('decision_point_indices'),
    study: newest('study'),
    generated_at: fresh.generated_at,
    snapshots: solved('snapshots'),
    mistakes: keepsSolver ? stored.mistakes : newest('mistakes'),
    player_range_refs: solved('player_range_refs'),
    analysis_source: solved('analysis_source') ?? 'synced',
  };
}

/** Null when the analysis has none of them. One that is there with null counts as there. */
export function packStudyFields(analysis: ReceivedAnalysis): string | null {
  const fields = STUDY_FIELDS.filter(field => analysis[field] !== undefined);
  return fields.length > 0 ? JSON.stringify(Object.fromEntries(fields.map(field => [field, analysis[field]]))) : null;
}

export function mergeStudyFields(row: HandAnalysisRow): StoredAnalysis {
  try {
    return { ...row, ...JSON.parse(row.study ?? '{}') };
  } catch {
    return row; // damaged: the rest of the analysis is still worth showing
  }
}

function hasEmbeddedSolver(snapshots: string | null): boolean {
  try {
    const list: DecisionSnapshot[] | null = JSON.parse(snapshots ?? 'null');
    return Array.isArray(list) && list.some(snapshot => hasStrategy(snapshot?.solver));
  } catch {
    return false; // damaged: what is new takes its place
  }
}

/** An analysis without any of it says nothing yet. */
export function hasAnalysisContent(analysis: ReceivedAnalysis | null | undefined): analysis is ReceivedAnalysis {
  if (!analysis) return false;
  const { headline, tlDr, tldr, studySummary, studyUnsupported, studyFailed, snapshots } = analysis;
  return (
    [headline, tlDr, tldr, studySummary, studyUnsupported, studyFailed].some(Boolean) ||
    (Array.isArray(snapshots) && snapshots.some(({ solverRef }) => solverRef?.version === 'v3'))
  );
}

/** Whether comments are still to come. */
export function isNarrationPending(analysis: ReceivedAnalysis | undefined): boolean {
  const status = analysis?.narration?.status;
  return Boolean(analysis?.studySummary) && status !== 'ready' && status !== 'failed';
}
