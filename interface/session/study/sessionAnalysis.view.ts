import type { SessionReview } from '../../../bridge/service';
import type { SessionStudy } from '../../studyRuns';
import { NO_STUDY_COUNTS } from '../../studyRuns/sessionStudy';
import type { ShownSession } from '../openSession';

export type SessionAnalysis = ReturnType<typeof sessionAnalysisView>;

/** How far the analysis of a session is, from what is stored of it and from its study. */
export function sessionAnalysisView(session: ShownSession, study: SessionStudy) {
  const { started, starting, parsing, status: told } = study;
  const { ready, failed, unsupported, total } = told?.counts ?? NO_STUDY_COUNTS;
  const isDone = told?.status === 'done';
  const isUnderWay = starting || parsing || (started && !isDone);
  return {
    status: statusOf(),
    /** Hands. */
    current: ready + failed + unsupported,
    total,
    /** Nothing is left to study. New hands could never be, if the session still counted as analysed. */
    isAnalyzed: !isUnderWay && !hasGrown(session, study) && (isDone || session.analysis_complete === 1),
    /** They can be tried again. */
    failedHands: isDone ? failed : 0,
    /** Its results are stored here, but the service that made them is no longer in use. */
    isForgotten: session.remote_id === null && study.remoteSessionId === null && session.analysis_complete === 1,
    /** Why it failed, or why nobody knows how far it is. */
    error: study.error ?? (isDone ? null : study.progressError),
  };

  function statusOf(): 'idle' | 'uploading' | 'analyzing' | 'complete' | 'error' {
    if (study.error) return 'error';
    if (starting || parsing) return 'uploading';
    if (started) return isDone ? 'complete' : 'analyzing';
    return session.analysis_complete === 1 ? 'complete' : 'idle';
  }
}

/** Hands have come since the upload. Old versions did not count what they sent. */
export const hasGrown = (
  { uploaded_hand_count: uploaded, hand_count }: Pick<ShownSession, 'uploaded_hand_count' | 'hand_count'>,
  { grown }: Pick<SessionStudy, 'grown'>,
) => grown || (uploaded !== null && hand_count > uploaded);

/** The newest review of the session as a whole. */
export function reviewOf(
  { analysis_summary }: Pick<ShownSession, 'analysis_summary'>,
  { sessionAnalysis }: Pick<SessionStudy, 'sessionAnalysis'>,
): Partial<SessionReview> | null {
  if (sessionAnalysis) return sessionAnalysis;
  if (analysis_summary !== lastRead.text) lastRead = { text: analysis_summary, review: parseReview(analysis_summary) };
  return lastRead.review;
}

/** The last review that was read: whoever shows it compares it by identity. */
let lastRead: { text: string | null; review: Partial<SessionReview> | null } = { text: null, review: null };

function parseReview(text: string | null): Partial<SessionReview> | null {
  try {
    return JSON.parse(text || 'null');
  } catch {
    return null; // damaged
  }
}
