import { type ChildProcess, fork } from 'node:child_process';
import type { StreetProblem } from '../../solver/street';
import { scriptBeside } from '../ground/thread';

export type SolverTask = { problem: StreetProblem; solveKey: string };
/** A solved street as it is stored: its artifact as zipped JSON text, or packed, and the length of that text. */
export type StoredSolve = { artifact: Uint8Array; artifactBytes: number };
export type SolverNews = { progress: number } | StoredSolve | { error: string };

export type Solver = ReturnType<typeof openSolver>;

const SCRIPT = scriptBeside(import.meta.filename, 'solverProcess');
const TYPESCRIPT_LOADER = ['--import', 'tsx'];
/** A process at rest keeps the memory of the largest street that it has solved, which can be 600 MB. */
const RESTS_AFTER_MS = 3 * 60_000;

/**
 * Solves one street after the other, in a process of its own that can be ended at any moment. It stays for the next street, which
 * is then solved much sooner, and ends when there has been nothing to do for a while. A benchmark brings a script that is built.
 */
export function openSolver(script = SCRIPT) {
  let solver: ChildProcess | null = null;
  let solving: { tellProgress: (progress: number) => void; end: (result: StoredSolve | Error) => void } | null = null;
  let rest: NodeJS.Timeout | undefined;

  function start(): ChildProcess {
    const started = fork(script, {
      serialization: 'advanced',
      execArgv: script.endsWith('.ts') ? TYPESCRIPT_LOADER : [],
    });
    const fail = (error: Error) => {
      if (solver !== started) return;
      end();
      solving?.end(error);
    };
    started.on('message', (news: SolverNews) => {
      if (solver !== started) return; // it was ended, and has said this before
      if ('progress' in news) solving?.tellProgress(news.progress);
      if ('artifact' in news) solving?.end(news);
      if ('error' in news) fail(new Error(news.error));
    });
    started.on('error', fail);
    started.on('exit', code => fail(new Error(`The solver has ended (code ${code})`)));
    return started;
  }

  function end() {
    clearTimeout(rest);
    solver?.kill('SIGKILL');
    solver = null;
  }

  function restSoon() {
    clearTimeout(rest);
    rest = setTimeout(end, RESTS_AFTER_MS).unref();
  }

  return {
    /** Somebody may need a solve soon. */
    prepare() {
      solver ??= start();
      if (!solving) restSoon();
    },

    /** One at a time. `tellProgress` gets numbers from 0 to 1. */
    async solve(
      problem: StreetProblem,
      options: { solveKey: string; tellProgress?: (progress: number) => void; signal?: AbortSignal },
    ): Promise<StoredSolve> {
      const { solveKey, tellProgress = () => {}, signal } = options;
      signal?.throwIfAborted();
      clearTimeout(rest);
      solver ??= start();
      solver.send({ problem, solveKey } satisfies SolverTask);
      const stop = () => {
        end();
        solving?.end(signal!.reason);
      };
      signal?.addEventListener('abort', stop);
      const result = await new Promise<StoredSolve | Error>(resolve => {
        solving = { tellProgress, end: resolve };
      });
      signal?.removeEventListener('abort', stop);
      solving = null;
      if (solver) restSoon();
      if (result instanceof Error) throw result;
      return result;
    },
    end,
  };
}
