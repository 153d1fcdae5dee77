import type { Channels } from '../channels';
import { openHandStorage } from '../handStorage';
import { handEndpoints } from '../hands';
import type { Endpoints } from '../http';
import { solveEndpoints } from '../solves';
import type { State } from '../state';
import { startStorage } from '../storage';
import { startTelling } from '../told';
import { startAnalysisRequests } from './analysisRequests';
import { createHandStudy } from './handStudy';
import { startSolveQueue } from './solveQueue';
import { openSolves } from './solves';
import { openStudyCalls } from './studyCalls';

/** Everything that solves hands: it goes on with what the last run of the service left undone. */
export async function startSolving(state: State, channels: Channels) {
  const storage = await startStorage();
  const hands = openHandStorage(state);
  const solves = openSolves(state);
  const queue = startSolveQueue(solves);
  const { calls, stop: stopCalls } = openStudyCalls();
  const study = createHandStudy({ hands, solves, queue, calls });
  const requests = startAnalysisRequests({ state, channels, hands, study });
  const telling = startTelling({ hands, requests });
  const endpoints: Endpoints = {
    ...handEndpoints({ hands, requests }),
    ...telling.endpoints,
    ...solveEndpoints({ solves, queue, calls, storage }),
  };
  return {
    hands,
    study,
    solves,
    calls,
    storage,
    endpoints,
    async stop() {
      requests.stop();
      await Promise.all([queue.stop(), stopCalls(), storage.stop(), telling.stop()]);
    },
  };
}
