/*
 * Answers requests about single hands, for the user who asks. Handlers look the hand up by user
 * and id together, so a hand of somebody else gets the same 404 as one that doesn't exist. Reading
 * goes straight to the storage, while a new analysis or new comments are handed on and answered
 * before they are done. Their progress is read elsewhere, under the requestId or in the stored
 * hand.
 */
import type { NamedId } from '../../bridge/service';
import { type Endpoints, forUser, refuse } from '../ground/http';
import { asSent, type startAnalysisRequests } from './analysisRequests';
import type { HandStorage } from './handStorage';
import type { createNarrationRetries } from './narrationRetries';
import type { openReviewedHands } from './reviewedHands';

type Parts = {
  hands: HandStorage;
  reviewed: ReturnType<typeof openReviewedHands>;
  requests: ReturnType<typeof startAnalysisRequests>;
  retries: ReturnType<typeof createNarrationRetries>;
};

const NO_HAND = 'There is no such hand';

/** Single hands and their analysis. */
export const handEndpoints = ({ hands, reviewed, requests, retries }: Parts): Endpoints => ({
  'GET /v1/hands/:id': forUser(({ user, params }) => {
    const hand = hands.handOf(user.id, params.id!);
    if (!hand) return refuse(404, NO_HAND);
    return { status: 'success', data: { ...asSent(hand), reviewedAt: reviewed.reviewedAt(hand.id) } };
  }),
  'PATCH /v1/hands/:id': forUser(({ user, params, body: { villainProfiles } }) => {
    const hand = hands.handOf(user.id, params.id!);
    if (!hand) return refuse(404, NO_HAND);
    if (typeof villainProfiles !== 'object' || !villainProfiles) return refuse(400, 'There are no villainProfiles');
    hands.keepProfiles(hand.id, villainProfiles);
    return { status: 'success' };
  }),
  'GET /v1/hands/:id/solver': forUser(
    ({ user, params }) => hands.studyOf(user.id, params.id!)?.solver ?? refuse(404, 'No solution for this hand.'),
  ),
  'GET /v1/hands/:id/spot': forUser(({ user, params }) => {
    // A missing study alone can't tell a hand that isn't the user's from one not studied yet. This
    // check gives the first a 404, and the second gets a null spot.
    if (!hands.handOf(user.id, params.id!)) return refuse(404, NO_HAND);
    return hands.studyOf(user.id, params.id!)?.spot ?? { spot: null };
  }),

  'POST /v1/hands/:id/narration/retry': forUser(({ user, params }) => {
    const hand = hands.handOf(user.id, params.id!);
    if (!hand) return refuse(404, NO_HAND);
    const narration = retries.retry(hand);
    return narration ? { narration } : refuse(409, 'Only a graded hand has comments');
  }),
  'POST /v1/hands/known': forUser(({ user, body: { named } }) =>
    areNamedIds(named)
      ? { data: named.map(one => hands.isOf(user.id, one)) }
      : refuse(400, 'Each of the named has an id and a playedHand'),
  ),
  'POST /v1/hands/reviewed': forUser(({ user, body: { handIds, reviewed: isReviewed } }) => {
    if (!isListOfIds(handIds) || typeof isReviewed !== 'boolean') {
      return refuse(400, 'To mark hands as reviewed takes their handIds, and reviewed as true or false');
    }
    // All ids are checked before any is marked, so one wrong id among ten leaves the other nine
    // unchanged.
    if (!handIds.every(id => hands.handOf(user.id, id))) return refuse(404, NO_HAND);
    reviewed.mark(handIds, isReviewed);
    return { status: 'success' };
  }),
  'POST /v1/hands/:id/analyze': forUser(({ user, params, body: { requestId } }) => {
    if (typeof requestId !== 'string' || !requestId) return refuse(400, 'An analysis needs a requestId');
    const hand = hands.handOf(user.id, params.id!);
    if (!hand) return refuse(404, NO_HAND);
    // The request is stored before this returns, so a restart can't lose it. A requestId that is
    // still unfinished has its row replaced.
    requests.request({ requestId, handId: hand.id, keepsFigures: false });
    return { status: 'accepted', requestId };
  }),
});

/**
 * An empty list passes and is answered with an empty list. The `?.` lets a null entry fail the
 * check instead of throwing.
 */
export const areNamedIds = (value: unknown): value is NamedId[] =>
  Array.isArray(value) && value.every(one => typeof one?.id === 'string' && typeof one.playedHand === 'string');
const isListOfIds = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every(id => typeof id === 'string');
