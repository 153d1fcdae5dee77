import type { SolveState } from '../../bridge/service';
import type { StreetProblem } from '../../solver/street';
import { solveKeyOf } from './solveKeys';
import { solveStreet } from './solveStreet';
import type { Solves } from './solves';

export type SolveQueue = ReturnType<typeof startSolveQueue>;

/** What is further than this is finished, also when a player waits. */
const WORTH_WAITING_FOR = 0.5;

/** Solves one problem after the other, what a player looks at first. What waits is stored, so it outlives the service. */
export function startSolveQueue(solves: Solves) {
  const listeners = new Map<string, ((state: SolveState) => void)[]>();
  let running: { key: string; isUrgent: boolean; progress: number; abort: AbortController } | null = null;
  let work = Promise.resolve();
  let isWorking = false;
  let isStopping = false;

  function stateOf(key: string): SolveState | null {
    const stored = solves.find(key);
    if (!stored) return null;
    if (stored.status === 'ready') return { ...stored, progress: 1 };
    return running?.key === key
      ? { ...stored, status: 'running', progress: running.progress }
      : { ...stored, progress: 0 };
  }

  async function workOff() {
    isWorking = true;
    for (;;) {
      const next = isStopping ? null : solves.nextWaiting();
      if (!next) break;
      const { key, isUrgent, problem } = next;
      const abort = new AbortController();
      const run = { key, isUrgent, progress: 0, abort };
      running = run;
      try {
        const solved = await solveStreet(problem, {
          solveKey: key,
          tellProgress: progress => {
            run.progress = progress;
          },
          signal: abort.signal,
        });
        solves.finish(key, solved);
      } catch (error) {
        // One that made way for another, or for the end of the service, still waits.
        if (abort.signal.aborted) continue;
        console.error(`[LocalService] The solve ${key} failed:`, error);
        solves.fail(key, { code: 'SOLVE_FAILED', message: 'The solve failed.' });
      } finally {
        running = null;
      }
      const state = stateOf(key);
      for (const listener of listeners.get(key) ?? []) listener(state!);
      listeners.delete(key);
    }
    isWorking = false;
  }
  const goOn = () => {
    if (!isWorking) work = workOff();
  };
  goOn();

  return {
    stateOf,

    /** Answers the key at once. */
    request(problem: StreetProblem, isUrgent: boolean): string {
      const key = solveKeyOf(problem);
      if (solves.find(key)?.status !== 'ready') solves.queue({ key, problem, isUrgent });
      if (isUrgent && running && !running.isUrgent) {
        if (running.key === key) running.isUrgent = true;
        else if (running.progress < WORTH_WAITING_FOR) running.abort.abort();
      }
      goOn();
      return key;
    },

    /** Waits until a requested solve is ready or has failed. */
    finished(key: string): Promise<SolveState> {
      const state = stateOf(key);
      if (state?.status === 'ready' || state?.status === 'failed') return Promise.resolve(state);
      return new Promise(resolve => listeners.set(key, [...(listeners.get(key) ?? []), resolve]));
    },

    async stop() {
      isStopping = true;
      running?.abort.abort();
      await work;
    },
  };
}
