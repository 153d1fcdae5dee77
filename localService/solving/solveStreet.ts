import { fork } from 'node:child_process';
import type { StreetProblem } from '../../solver/street';
import { scriptBeside } from '../ground/thread';

export type SolverTask = { problem: StreetProblem; solveKey: string };
/** A solved street as it is stored: its artifact as zipped JSON text, and the length of that text. */
export type StoredSolve = { artifact: Uint8Array; artifactBytes: number };
export type SolverNews = { progress: number } | StoredSolve | { error: string };

const SCRIPT = scriptBeside(import.meta.filename, 'solverProcess');
const TYPESCRIPT_LOADER = ['--import', 'tsx'];

/**
 * Solves in a process of its own, which can be stopped at any moment and gives its memory back at the end. `tellProgress` gets
 * numbers from 0 to 1.
 */
export function solveStreet(
  problem: StreetProblem,
  options: { solveKey: string; tellProgress?: (progress: number) => void; signal?: AbortSignal },
): Promise<StoredSolve> {
  const { solveKey, tellProgress, signal } = options;
  return new Promise((resolve, reject) => {
    if (signal?.aborted) return reject(signal.reason);
    const solver = fork(SCRIPT, {
      serialization: 'advanced',
      execArgv: SCRIPT.endsWith('.ts') ? TYPESCRIPT_LOADER : [],
    });
    const stop = () => {
      solver.kill('SIGKILL');
      reject(signal?.reason);
    };
    signal?.addEventListener('abort', stop, { once: true });
    solver.on('message', (news: SolverNews) => {
      if ('progress' in news) tellProgress?.(news.progress);
      if ('artifact' in news) resolve(news);
      if ('error' in news) reject(new Error(news.error));
    });
    solver.on('error', reject);
    solver.on('exit', code => {
      signal?.removeEventListener('abort', stop);
      reject(new Error(`The solver ended before its answer (code ${code})`)); // unless it has answered
    });
    solver.send({ problem, solveKey } satisfies SolverTask, error => error && reject(error));
  });
}
