/*
 * Reads a session's studied hands and its best and worst hand from storage, turns each into its
 * reviewed form once, and derives both the review and the milestones from these results.
 */
import { setImmediate as letOthersRun } from 'node:timers/promises';
import type { SessionMilestone, SessionReview } from '../../bridge/service';
import type { HandStorage } from '../hands/handStorage';
import { type ReviewedHand, reviewedHand } from '../hands/reviewedHand';
import { milestonesOf } from './milestones';
import { reviewOf } from './review';
import type { SessionStorage, StoredSession } from './sessionStorage';

/** Looks back on a session whose study has ended. */
export async function reviewSession(
  { id: sessionId, figures }: StoredSession,
  { sessions, hands }: { sessions: SessionStorage; hands: HandStorage },
): Promise<{ review: SessionReview; milestones: SessionMilestone[] }> {
  // Figures must be there: without them this line throws, and the study that asked ends without a
  // review.
  const { best, worst } = figures!;
  const idAt = (index: number | null) => (index === null ? null : hands.idAt(sessionId, index));
  const [bestId, worstId] = [idAt(best), idAt(worst)];
  const studiedIds = sessions.studiedHands(sessionId).map(({ handId }) => handId);
  const reviewed = new Map<string, ReviewedHand>();
  // A best hand that was studied too is read once, as the set drops repeats.
  for (const handId of new Set([...studiedIds, bestId, worstId])) {
    if (handId) reviewed.set(handId, reviewedHand(hands.hand(handId)!));
    await letOthersRun();
  }
  return {
    review: reviewOf(
      figures!,
      studiedIds.map(handId => reviewed.get(handId)!),
    ),
    milestones: milestonesOf([...reviewed.values()], { bestId, worstId }),
  };
}
