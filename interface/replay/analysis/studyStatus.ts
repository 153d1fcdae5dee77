/*
 * Tells how far the study of a hand has come, in two ways. For marks in lists, the live row and
 * the stored analysis are merged into a label, a tone and flags for the narration. For comparing
 * two analyses, the stored one alone is reduced to a stage with a rank. Neither changes the hand.
 */
import type { HandAnalysisRecord } from '../hand/handAnalysis';
import type { ReplayHand } from '../hand/replayHand';
import type { LiveStudyRow } from './liveStudy';

type SolveLabel = { label: string | null; tone: StudyTone };
export type StudyTone = 'white/40' | 'white/25' | 'white/20' | 'primary/70' | 'red/60';

export const STUDY_SOLVE_LABELS: ReadonlyMap<string, SolveLabel> = new Map([
  ['ready', { label: 'Solved', tone: 'white/40' }],
  ['running', { label: 'Solving', tone: 'primary/70' }],
  ['queued', { label: 'Queued', tone: 'white/25' }],
  ['pending', { label: 'Queued', tone: 'white/25' }],
  ['failed', { label: 'Solve failed', tone: 'red/60' }],
  ['unsupported', { label: 'Not in library', tone: 'white/25' }],
  ['locked', { label: 'Not analysed', tone: 'white/25' }],
]);

/** How far the study of a hand is, for marks in lists. A live row is ahead of what is stored. */
export function describeHandStudyStatus({ analysis }: ReplayHand, row: LiveStudyRow | null) {
  // The live status wins over what is stored, so a hand solved before shows "Solving" while it is
  // studied again.
  const solve = row?.status || storedSolve(analysis);
  const stored = storedNarration(analysis);
  // Comments that failed may have been written since.
  const isWrittenSince = stored === 'ready' && row?.narration === 'failed';
  const narration = isWrittenSince ? stored : row?.narration || stored;
  // A status without an entry in the map is its own label, such as "paused". With no status at all
  // the label is null and the tone fainter.
  const unknown: SolveLabel = { label: solve, tone: solve ? 'white/25' : 'white/20' };
  return {
    solve,
    narration,
    narrating: narration === 'running',
    coached: narration === 'ready',
    ...((solve && STUDY_SOLVE_LABELS.get(solve)) || unknown),
  };
}

/**
 * The order matters: an analysis with a summary is "ready" even if it is also marked unsupported
 * or locked.
 */
function storedSolve(analysis: HandAnalysisRecord | null | undefined) {
  if (analysis?.studySummary) return 'ready';
  if (analysis?.studyUnsupported) return 'unsupported';
  return analysis?.studyLocked ? 'locked' : null;
}

function storedNarration(analysis: HandAnalysisRecord | null | undefined) {
  const status = analysis?.narration?.status;
  // A queued narration is not reported as a status, since nothing is being written yet.
  if (status && status !== 'queued') return status;
  if (!analysis?.studyUnsupported) return null;
  // Without a solve, a headline shows that the text has been written, provided the analysis is
  // marked `llmOnly`. Until then it counts as running.
  return analysis.studyUnsupported.llmOnly && analysis.headline ? 'ready' : 'running';
}

/** A narration that takes longer than this is given up. */
export const NARRATION_STALE_MS = 180_000;

// Graded, being narrated and not to be narrated are equally far.
const STAGE_ORDER = { solving: 1, graded: 2, narrating: 2, unavailable: 2, narrated: 3 };
export type StudyStage = keyof typeof STAGE_ORDER;

export function getHandStudyStage(
  analysis: HandAnalysisRecord | null | undefined,
  nowMs = Date.now(),
): StudyStage | null {
  if (!analysis) return null;
  if (!analysis.studySummary) return 'solving';
  const { status, startedAt, queuedAt } = analysis.narration ?? {};
  if (status === 'ready') return 'narrated';
  if (status === 'failed') return 'unavailable';
  if (!status) return 'graded';
  // The start counts before the time of queueing, so a long wait in the queue does not use up the
  // time for writing. With neither, NaN makes the comparison false and the stage stays
  // "narrating".
  const sinceMs = Number(startedAt ?? queuedAt ?? Number.NaN);
  return nowMs - sinceMs > NARRATION_STALE_MS ? 'unavailable' : 'narrating';
}

export function isEarlierStudyStage(
  analysis: HandAnalysisRecord | null | undefined,
  other: HandAnalysisRecord | null | undefined,
): boolean {
  const [stage, otherStage] = [getHandStudyStage(analysis), getHandStudyStage(other)];
  // No analysis ranks 0, below "solving". Equal ranks are not earlier, so "graded" does not come
  // before "narrating".
  return (stage ? STAGE_ORDER[stage] : 0) < (otherStage ? STAGE_ORDER[otherStage] : 0);
}
