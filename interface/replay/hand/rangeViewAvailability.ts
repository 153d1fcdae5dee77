import { type HandAnalysisRecord, isStudyAnalysis } from './handAnalysis';
import { isDrillHandWithSolver } from './handDecisions';
import type { ReplayHand } from './replayHand';

/** Whether there are ranges to look at behind a hand, or why not. */
export function rangeViewAvailability(hand: ReplayHand | null, analysis?: HandAnalysisRecord | null) {
  if (!hand) return { enabled: false, reason: null };
  const known = hand.analysis ?? analysis;
  if (isForgotten(hand) && known) return { enabled: false, reason: FORGOTTEN };
  if (isStudyAnalysis(known) || isDrillHandWithSolver(hand, analysis ?? null)) return { enabled: true, reason: null };
  const reason = known ? 'No solver solution for this spot' : 'Ranges appear once this hand is analyzed';
  return { enabled: false, reason };
}

const FORGOTTEN = 'The service no longer has the ranges of this hand. Analyze it again to see them.';

/** Its analysis is stored here, but the service that made it is no longer in use. */
export const isForgotten = ({ id, remote_id }: ReplayHand) => id !== undefined && remote_id === null;
