import { availableParallelism, constants, setPriority } from 'node:os';
import { dirname, extname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';
import { planStreet } from '../../solver/solve';
import type { ThreadStart } from './solverThread';
import type { SolverNews, SolverTask } from './solveStreet';

/** Solves one street with all cores and ends. The player may be at the tables meanwhile, so everything else goes first. */
setPriority(constants.priority.PRIORITY_LOW); // the threads inherit it
process.once('disconnect', () => process.exit());
process.once('message', ({ problem, solveKey }: SolverTask) => {
  const { street, byteLength } = planStreet(problem);
  // A river is so quick that sharing it out would cost more.
  const threads = street === 'river' ? 1 : availableParallelism();
  const start: Omit<ThreadStart, 'isFirst'> = {
    problem,
    solveKey,
    threads,
    memory: new SharedArrayBuffer(byteLength),
    meetings: new SharedArrayBuffer(16),
  };
  for (let thread = 0; thread < threads; thread++) {
    const worker = startThread({ ...start, isFirst: thread === 0 });
    worker.on('message', (news: SolverNews) => tell(news));
    worker.on('error', error => tell({ error: error.stack ?? error.message }));
  }
});

function tell(news: SolverNews) {
  const end = () => process.exit();
  process.send!(news, undefined, undefined, 'progress' in news ? () => {} : end);
}

const source = import.meta.filename;
const SCRIPT = join(dirname(source), `solverThread${extname(source)}`);
/** A process that runs from source does not hand its TypeScript loader on to its threads. */
const START_FROM_SOURCE = `import('tsx/esm/api').then(({ register }) => {
  register();
  return import(${JSON.stringify(pathToFileURL(SCRIPT))});
});`;

function startThread(workerData: ThreadStart) {
  return SCRIPT.endsWith('.ts')
    ? new Worker(START_FROM_SOURCE, { eval: true, workerData })
    : new Worker(SCRIPT, { workerData });
}
