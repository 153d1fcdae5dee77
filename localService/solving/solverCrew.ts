import { createMemory, PAGE_BYTES } from '../../solver/crew';
import { solvesOf } from '../../solver/raisedBet';
import { planStreet } from '../../solver/solve';
import { scriptBeside, startThread } from '../ground/thread';
import type { SolverNews, SolverTask } from './solver';
import type { CrewMember, CrewTask } from './solverThread';

const SCRIPT = scriptBeside(import.meta.filename, 'solverThread');

/** Starts threads that solve one street after the other, and keep their memory for the next. */
export function startSolverCrew(size: number, tell: (news: SolverNews) => void) {
  const memory = createMemory();
  const threads = Array.from({ length: size }, (_, thread) => {
    const worker = startThread(SCRIPT, { memory, thread } satisfies CrewMember);
    worker.on('message', tell);
    worker.on('error', error => tell({ error: error.stack ?? error.message }));
    // The other threads would wait forever for one that has ended.
    worker.on('exit', () => tell({ error: 'A thread of the solver has ended' }));
    return worker;
  });

  return (task: SolverTask) => {
    const plans = solvesOf(task.problem).map(planStreet);
    // A river is so quick that sharing it out would cost more.
    const crew = plans[0]!.street === 'river' ? threads.slice(0, 1) : threads;
    const neededBytes = plans.map(({ byteLength, threadBytes }) => byteLength + (crew.length - 1) * threadBytes);
    const missingBytes = Math.max(...neededBytes) - memory.buffer.byteLength;
    if (missingBytes > 0) memory.grow(Math.ceil(missingBytes / PAGE_BYTES));
    const meetings = new SharedArrayBuffer(3 * Int32Array.BYTES_PER_ELEMENT);
    for (const thread of crew) thread.postMessage({ ...task, threads: crew.length, meetings } satisfies CrewTask);
  };
}
