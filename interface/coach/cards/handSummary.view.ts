import { gradedShareOf, mistakeSummaryText } from '../../../study/mistakeSummary';
import type { HandAnalysisRecord } from '../../replay';

/** What a hand's analysis comes to. `stage` says how far its study is; other analyses have none. */
export function handSummaryView(analysis: HandAnalysisRecord | null, stage: string | null) {
  const isSolving = stage === 'solving';
  const score = Number(analysis?.handScore ?? Number.NaN);
  const mistakes = analysis?.mistakes?.length ?? analysis?.snapshots?.filter(({ mistake }) => mistake).length ?? 0;
  const inaccuracies = analysis?.inaccuracies?.length ?? 0;
  return {
    summary: analysis?.tlDr || null,
    /** Lines stand in for a summary that is still to come. */
    isSummaryComing: isSolving || stage === 'narrating',
    score: !isSolving && Number.isFinite(score) ? score : null,
    counts: mistakeSummaryText({ mistakes, inaccuracies, ...gradedShareOf(analysis ?? {}) }),
    hasCounts: analysis?.scoredDecisionCount !== 0 && (stage !== null || mistakes + inaccuracies > 0),
    isSolving,
    dot: mistakes > 0 ? ('mistake' as const) : inaccuracies > 0 ? ('inaccuracy' as const) : null,
  };
}
