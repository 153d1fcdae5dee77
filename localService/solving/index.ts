import type { State } from '../ground/state';
import type { Storage } from '../ground/storage';
import { solveEndpoints } from './solveEndpoints';
import { startSolveQueue } from './solveQueue';
import { openSolves } from './solves';
import { openStudyCalls } from './studyCalls';

/** Solves streets, keeps what comes out, and reads it. What the last run of the service left undone goes on. */
export function startSolving({ state, storage }: { state: State; storage: Storage }) {
  const solves = openSolves(state);
  const queue = startSolveQueue(solves);
  const { calls, stop: stopCalls } = openStudyCalls();
  return {
    solves,
    queue,
    calls,
    endpoints: solveEndpoints({ solves, queue, calls, storage }),
    async stop() {
      await Promise.all([queue.stop(), stopCalls()]);
    },
  };
}
