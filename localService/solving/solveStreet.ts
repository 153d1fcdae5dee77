import { fork } from 'node:child_process';
import { dirname, extname, join } from 'node:path';
import type { StreetArtifact, StreetProblem } from '../../solver/street';

export type SolverTask = { problem: StreetProblem; solveKey: string };
export type SolverNews = { progress: number } | { artifact: StreetArtifact } | { error: string };

const source = import.meta.filename;
/** It lies beside this file, and beside the service's one file once that is built. */
const SCRIPT = join(dirname(source), `solverProcess${extname(source)}`);
const TYPESCRIPT_LOADER = ['--import', 'tsx'];

/**
 * Solves in a process of its own, which can be stopped at any moment and gives its memory back at the end. `tellProgress` gets
 * numbers from 0 to 1.
 */
export function solveStreet(
  problem: StreetProblem,
  options: { solveKey: string; tellProgress?: (progress: number) => void; signal?: AbortSignal },
): Promise<StreetArtifact> {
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
      if ('artifact' in news) resolve(news.artifact);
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
