import type { SolveState } from '../../bridge/service';
import type { StreetProblem } from '../../solver/street';
import { isDiskFull } from '../ground/state';
import { solveKeyOf } from './solveKeys';
import type { Solver } from './solver';
import { RANK, type Rank, type Solves } from './solves';

export type SolveQueue = ReturnType<typeof startSolveQueue>;

/** What is further than this is finished, whatever else waits. */
const WORTH_WAITING_FOR = 0.5;

/** Solves one problem after the other, by their ranks. What waits is stored, so it outlives the service. */
export function startSolveQueue(solves: Solves, solver: Solver) {
  const listeners = new Map<string, ((state: SolveState) => void)[]>();
  /** How many need a solve that is not there yet. Whoever goes on after a restart asks again. */
  const requests = new Map<string, number>();
  let running: { key: string; rank: Rank; progress: number; isQuick: boolean; abort: AbortController } | null = null;
  let work = Promise.resolve();
  let isWorking = false;
  let isStopping = false;

  function stateOf(key: string): SolveState | null {
    const stored = solves.find(key);
    if (!stored) return null;
    if (stored.status === 'queued' && running?.key === key) {
      return { ...stored, status: 'running', progress: running.progress };
    }
    return { ...stored, progress: stored.status === 'ready' ? 1 : 0 };
  }

  async function workOff() {
    isWorking = true;
    for (;;) {
      const next = isStopping ? null : solves.nextWaiting();
      if (!next) break;
      const { key, rank, problem } = next;
      const abort = new AbortController();
      // A turn or a river is there before the next process could begin, so it is never stopped for others.
      const run = { key, rank, progress: 0, isQuick: problem.board.length > 3, abort };
      running = run;
      try {
        const solved = await solver.solve(problem, {
          solveKey: key,
          tellProgress: progress => {
            run.progress = progress;
          },
          signal: abort.signal,
        });
        solves.finish(key, solved);
      } catch (error) {
        // It was withdrawn, or still waits: it made way for another one, or for the end of the service.
        if (abort.signal.aborted) {
          if (!isStopping) solver.prepare();
          continue;
        }
        if (isDiskFull(error)) throw error;
        console.error(`[LocalService] The solve ${key} failed:`, error);
        solves.fail(key, { code: 'SOLVE_FAILED', message: 'The solve failed.' });
      } finally {
        running = null;
      }
      tellEnd(key);
    }
    isWorking = false;
  }

  function tellEnd(key: string) {
    const state = stateOf(key)!;
    for (const listener of listeners.get(key) ?? []) listener(state);
    listeners.delete(key);
    requests.delete(key);
  }

  const goOn = () => {
    if (!isWorking) work = workOff();
  };
  goOn();

  return {
    stateOf,

    /** Answers the key at once. */
    request(problem: StreetProblem, rank: Rank): string {
      const key = solveKeyOf(problem);
      if (solves.find(key)?.status === 'ready') return key;
      solves.queue({ key, problem, rank });
      requests.set(key, (requests.get(key) ?? 0) + 1);
      if (running && rank > running.rank) {
        if (running.key === key) running.rank = rank;
        // What somebody looks at is never begun anew for each street that is played beside it.
        else if (running.rank < RANK.watched && running.progress < WORTH_WAITING_FOR && !running.isQuick) {
          running.abort.abort();
        }
      }
      goOn();
      return key;
    },

    /**
     * Takes one request back. When nobody else needs the solve, it is stopped or never begins, and has failed for whoever still
     * looks at it.
     */
    withdraw(key: string) {
      if (solves.find(key)?.status !== 'queued') return;
      const others = (requests.get(key) ?? 1) - 1;
      if (others > 0) return void requests.set(key, others);
      solves.fail(key, { code: 'SOLVE_WITHDRAWN', message: 'Nobody needed this solve any more.' });
      if (running?.key === key) running.abort.abort();
      tellEnd(key);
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
      solver.end();
    },
  };
}
