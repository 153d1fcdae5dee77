import type { SessionMilestone } from '../../replay/replayState';
import { replayStore } from '../../replay/replayStore';
import { chooseHand, leaveHand } from '../chosenHand';
import { openSession } from '../openSession';
import { followStudiedHand, openStudy } from './openStudy';

/** By the service's id, which has nothing to do with ours, or else by its place. */
function handOfMoment({ handId, handIndex }: SessionMilestone) {
  const { hands } = openSession.getState();
  const named = handId == null ? undefined : hands.find(hand => hand.remote_id === String(handId));
  return named ?? (handIndex == null ? undefined : hands.find(hand => hand.index_in_session === handIndex));
}

export function openMoment(moment: SessionMilestone) {
  const hand = handOfMoment(moment);
  if (hand) chooseHand(hand.id);
}

/** From the list, a hand that is still being solved is followed in the study. */
export function openOrFollowMoment(moment: SessionMilestone) {
  const { status, steps } = openStudy.getState();
  const { studySummary, studyUnsupported } = handOfMoment(moment)?.analysis ?? {};
  const handId = moment.handId == null ? null : String(moment.handId);
  const hasResult = studySummary || studyUnsupported || (handId && steps[handId]?.scoredAt !== undefined);
  if (!handId || hasResult || status?.status !== 'running') return openMoment(moment);
  followStudiedHand(handId);
  leaveHand();
}

/** Shows a few hands in the list, and the first of them on the table. */
export function reviewHands(ids: number[], label: string) {
  const first = openSession.getState().hands.find(({ id }) => ids.includes(id));
  if (!first) return;
  replayStore.getState().setInsightReview(ids, label);
  chooseHand(first.id);
}
