import { availableParallelism, constants, setPriority } from 'node:os';
import { createMemory } from '../../solver/crew';
import { planStreet } from '../../solver/solve';
import { scriptBeside, startThread } from '../ground/thread';
import type { ThreadStart } from './solverThread';
import type { SolverNews, SolverTask } from './solveStreet';

/** Solves one street with all cores and ends. */
// The player may be at the tables meanwhile, so everything else goes first. Among many tests that could take forever.
const isTest = process.env.OSTELVAN_SERVICE_TEST === '1';
if (!isTest) setPriority(constants.priority.PRIORITY_LOW); // the threads inherit it
process.once('disconnect', end);
process.once('message', ({ problem, solveKey }: SolverTask) => {
  const { street, byteLength, threadBytes } = planStreet(problem);
  // A river is so quick that sharing it out would cost more.
  const threads = street === 'river' ? 1 : availableParallelism();
  const start: Omit<ThreadStart, 'thread'> = {
    problem,
    solveKey,
    threads,
    memory: createMemory(byteLength + (threads - 1) * threadBytes),
    meetings: new SharedArrayBuffer(16),
  };
  const script = scriptBeside(import.meta.filename, 'solverThread');
  for (let thread = 0; thread < threads; thread++) {
    const worker = startThread(script, { ...start, thread } satisfies ThreadStart);
    worker.on('message', (news: SolverNews) => tell(news));
    worker.on('error', error => tell({ error: error.stack ?? error.message }));
  }
});

/** How far it is may get lost: when the service has gone, so do we. */
function tell(news: SolverNews) {
  process.send!(news, undefined, undefined, 'progress' in news ? () => {} : end);
}

/** An orderly exit would wait for the threads, which may wait for each other: now and then such a process stayed forever. */
function end() {
  process.kill(process.pid, 'SIGKILL');
}
