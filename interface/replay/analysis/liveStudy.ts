import type { HandAnalysisRecord, Narration } from '../hand/handAnalysis';
import type { ReplayHand } from '../hand/replayHand';

/** A hand in a running study, ahead of what is stored. */
export type LiveStudyRow = {
  /** The service's id of the hand. */
  handId: string;
  status?: 'queued' | 'pending' | 'running' | 'ready' | 'failed' | 'unsupported' | (string & {});
  /** "scored" once the decisions are graded. */
  phase?: string;
  narration?: NarrationStatus;
  narrationPhase?: string;
  comments?: Record<string, StreetComment & { snapshotIndex: number }>;
};
type NarrationStatus = 'running' | 'ready' | 'failed';
type StreetComment = { streetComment?: string; streetCommentLinked?: unknown };

export type LiveStudy = {
  started: boolean;
  status?: { live?: Record<string, LiveStudyRow>; hands?: LiveStudyRow[] } | null;
};

/** The id under which a study knows the hand. Hands of the database have one only once they are on the service. */
export function studyHandId(hand: ReplayHand | null): string | null {
  if (!hand) return null;
  return (hand.remote_id === undefined ? hand._id : hand.remote_id) || null;
}

export function getLiveStudyRow({ started, status }: LiveStudy, handId: string | null): LiveStudyRow | null {
  if (!started || !handId) return null;
  const { live = {}, hands = [] } = status ?? {};
  if (Object.hasOwn(live, handId)) return live[handId]!;
  return hands.find(row => String(row.handId) === handId) ?? null;
}

const NARRATION_PHASES: ReadonlyMap<string, NarrationStatus> = new Map([
  ['narrating', 'running'],
  ['narrated', 'ready'],
  ['narration_failed', 'failed'],
]);
export const narrationStatusOf = (phase: string) => NARRATION_PHASES.get(phase) ?? null;

/** Lets a stored analysis show that its narration is under way. One that has ended stays as it is. */
export function applyLiveNarration(hand: ReplayHand, row: LiveStudyRow | null, nowMs = Date.now()): ReplayHand {
  const { analysis } = hand;
  if (!analysis?.studySummary || !row) return hand;
  const { status } = analysis.narration ?? {};
  const withNarration = (narration: Narration) => ({ ...hand, analysis: { ...analysis, narration } });

  if (status === 'ready' || status === 'failed') return hand;
  if (row.narration === 'running' && status !== 'running') {
    return withNarration({ ...analysis.narration, status: 'running', startedAt: nowMs });
  }
  const isWaiting = !status && !row.narration && row.phase === 'scored';
  return isWaiting ? withNarration({ status: 'queued', queuedAt: nowMs }) : hand;
}

/** Marks a hand whose first analysis is under way. */
export function markStudyPending(hand: ReplayHand, row: LiveStudyRow | null): ReplayHand {
  const isUnderWay = ['queued', 'pending', 'running', 'ready'].includes(row?.status ?? '');
  return hand.analysis || hand.studyPending || !isUnderWay ? hand : { ...hand, studyPending: true };
}

export function applyLiveStreetComments(hand: ReplayHand, row: LiveStudyRow | null): ReplayHand {
  if (!hand.analysis || !row?.comments) return hand;
  const comments = new Map(Object.values(row.comments).map(comment => [comment.snapshotIndex, comment]));
  const analysis = mergeStreetComments(hand.analysis, comments);
  return analysis === hand.analysis ? hand : { ...hand, analysis };
}

/** Fills in comments where there are none yet, by the place of the snapshot. */
export function mergeStreetComments(
  analysis: HandAnalysisRecord,
  comments: ReadonlyMap<number, StreetComment>,
): HandAnalysisRecord {
  const { snapshots = [] } = analysis;
  const filled = snapshots.map((snapshot, place) => {
    const { streetComment, streetCommentLinked = null } = comments.get(place) ?? {};
    return !streetComment || snapshot.streetComment?.trim()
      ? snapshot
      : { ...snapshot, streetComment, streetCommentLinked };
  });
  return filled.some((snapshot, place) => snapshot !== snapshots[place])
    ? { ...analysis, snapshots: filled }
    : analysis;
}
