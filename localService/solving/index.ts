import type { State } from '../ground/state';
import type { Storage } from '../ground/storage';
import { solveEndpoints } from './solveEndpoints';
import { startSolveQueue } from './solveQueue';
import { openSolver } from './solver';
import { openSolves } from './solves';
import { openStudyCalls } from './studyCalls';

/** Solves streets, keeps what comes out, and reads it. What the last run of the service left undone goes on. */
export function startSolving({ state, storage }: { state: State; storage: Storage }) {
  const solves = openSolves(state);
  const solver = openSolver();
  const queue = startSolveQueue(solves, solver);
  const { calls, stop: stopCalls } = openStudyCalls();
  const { calls: quietCalls, stop: stopQuietCalls } = openStudyCalls();
  return {
    solves,
    queue,
    calls,
    /** For who has time: nobody else waits behind them. */
    quietCalls,
    /** Somebody may need a solve soon. */
    prepare: solver.prepare,
    endpoints: solveEndpoints({ solves, queue, solver, calls, storage }),
    async stop() {
      await Promise.all([queue.stop(), stopCalls(), stopQuietCalls()]);
    },
  };
}
