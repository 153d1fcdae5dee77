/*
 * Tells how far a hand is, as a key with a label. A stored hand is judged by its analysis record,
 * the one being studied by its live stage, and both share the same fixed statuses, so a row keeps
 * its wording when it passes from live to stored.
 */
import type { AnalyzedHandEntry } from '../../../bridge/service';
import { getHandStudyStage } from '../../replay/analysis/studyStatus';
import { formatElapsedClock } from '../../study/progress/clock';
import type { StudyStage } from '../../studyRuns';

export type AnalyzedRowStatus = {
  key: 'empty' | 'failed' | 'notes' | 'working' | 'done';
  label: string;
  /** How long it has been going on, where that is known. */
  time: string | null;
};

const status = (key: AnalyzedRowStatus['key'], label = '', time: string | null = null) => ({ key, label, time });
const FAILED = status('failed', 'Could not solve this hand');
const WRITING = status('working', 'Writing the comment');
const DONE = status('done');

/** How far a listed hand is, as it was when the list was read. */
export function analysisRowStatus(
  { analysis, isUnderWay = false }: Pick<AnalyzedHandEntry, 'analysis' | 'isUnderWay'>,
  nowMs?: number,
): AnalyzedRowStatus {
  // `isUnderWay` matters only as long as there is no analysis. The checks after this go from
  // strongest to weakest, and the first that fits decides.
  if (!analysis) return isUnderWay ? status('working', 'Solving') : status('empty', 'Not analyzed yet');
  if (analysis.studyFailed) return FAILED;
  // With a summary, an unsupported study goes on to the next check and is treated like a solved
  // one.
  if (analysis.studyUnsupported && !analysis.studySummary) return status('notes', 'Coach notes only, no solve');
  if (analysis.studySummary || analysis.pipeline === 'study-v3') {
    const stage = getHandStudyStage(analysis, nowMs);
    if (stage === 'solving') return status('working', 'Solving');
    return stage === 'narrating' ? WRITING : DONE;
  }
  // Without signs of a study, a headline or a score is enough to be done, even a score of 0.
  return analysis.headline || Number.isFinite(analysis.handScore) ? DONE : status('empty', 'Not analyzed yet');
}

/** How far the hand is that is being studied now. */
export function liveStageRowStatus(stage: StudyStage | null, nowMs: number): AnalyzedRowStatus {
  // No stage at all lands in the default and counts as done.
  switch (stage?.key) {
    case 'reading':
      return status('working', 'Reading the hand');
    case 'solving':
      // The only status with a running time. It moves on only when the caller comes again with a
      // later `nowMs`.
      return status(
        'working',
        `Solving the ${stage.street}`,
        stage.since === null ? null : formatElapsedClock(nowMs - stage.since),
      );
    case 'grading':
      return status('working', 'Scoring the hand');
    case 'writing':
      return WRITING;
    case 'failed':
      return FAILED;
    default:
      return DONE;
  }
}
