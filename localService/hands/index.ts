/*
 * Wires up what deals with hands: their storage, their study, the requests for analysis, the
 * retries of comments and the hands told in words. Those parts work on one hand storage, and what
 * comes back to the caller is their endpoints, callbacks and a common `stop`. Judging a hand again
 * gets a study of its own, with the quiet calls and without `beforeComment`.
 */
import type { Channels } from '../ground/channels';
import type { Endpoints } from '../ground/http';
import type { State } from '../ground/state';
import type { SolveQueue } from '../solving/solveQueue';
import type { Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { startAnalysisRequests } from './analysisRequests';
import { handEndpoints } from './handEndpoints';
import { openHandStorage } from './handStorage';
import { createHandStudy } from './handStudy';
import { createHandJudge } from './judgeHand';
import { createNarrationRetries } from './narrationRetries';
import { openReviewedHands } from './reviewedHands';
import { startTelling } from './told';

type Parts = {
  state: State;
  channels: Channels;
  solves: Solves;
  queue: SolveQueue;
  calls: StudyCalls;
  quietCalls: StudyCalls;
  /** See `createHandStudy`. */
  beforeComment?: () => void;
};

/** The hands that were sent to the service, whether alone or with their session, and how one of them is studied. */
export function startHands({ state, channels, solves, queue, calls, quietCalls, beforeComment }: Parts) {
  const hands = openHandStorage(state);
  const study = createHandStudy({ hands, solves, queue, calls, beforeComment });
  const retries = createNarrationRetries({ hands, study });
  const requests = startAnalysisRequests({ state, channels, hands, study });
  // Needs the requests: a told hand is stored first and then passed to them by its id.
  const telling = startTelling({ hands, requests });
  const endpoints: Endpoints = {
    ...handEndpoints({ hands, reviewed: openReviewedHands(state), requests, retries }),
    ...telling.endpoints,
  };
  return {
    hands,
    study,
    endpoints,
    readMessage: telling.readMessage,
    onCommentsWritten: retries.onWritten,
    onHandGraded: requests.onGraded,
    judgeHand: createHandJudge({ hands, study: createHandStudy({ hands, solves, queue, calls: quietCalls }) }),
    async stop() {
      // Only sets a flag. A rewrite under way is not waited for, but it stores nothing once it
      // comes back.
      retries.stop();
      requests.stop();
      await telling.stop();
    },
  };
}
