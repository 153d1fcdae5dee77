import { parentPort, workerData } from 'node:worker_threads';
import { gzipSync } from 'node:zlib';
import type { Crew } from '../../solver/crew';
import { joinSolves, solvesOf } from '../../solver/raisedBet';
import { planStreet, solvePlan } from '../../solver/solve';
import type { StreetArtifact } from '../../solver/street';
import { writeStreet } from '../../solver/writeStreet';
import type { SolverNews, SolverTask } from './solver';
import { warmUp } from './warmUp';

/** Which thread it is, from 0. The first one tells what comes out. */
export type CrewMember = { memory: WebAssembly.Memory; thread: number };
export type CrewTask = SolverTask & {
  /** How many run this. */
  threads: number;
  /** Three counters: the tasks taken, the threads that have finished one lot of them, the lots that are finished. */
  meetings: SharedArrayBuffer;
};

/** A river has hundreds of rounds, and news of each would keep the service busy. */
const PROGRESS_STEP = 0.05;

const { memory, thread } = workerData as CrewMember;
const isFirst = thread === 0;
const tell = (news: SolverNews) => parentPort!.postMessage(news);

warmUp();
parentPort!.on('message', (task: CrewTask) => {
  const startedMs = performance.now();
  const { problem, solveKey } = task;
  const crew = joinCrew(task);
  const plans = solvesOf(problem).map(planStreet);
  let told = 0;
  const solved = plans.map((plan, place) => {
    const play = solvePlan(plan, crew, solveProgress => {
      const progress = (place + solveProgress) / plans.length;
      if (!isFirst || progress < told + PROGRESS_STEP) return;
      told = progress;
      tell({ progress });
    });
    crew.share(0, () => {}); // the next solve takes the memory that others still read
    return play;
  });
  if (!isFirst) return;
  const run = { solveKey, elapsedMs: performance.now() - startedMs };
  const [street, asPlayed] = plans.map((plan, place) => writeStreet(plan, solved[place]!, run)) as [
    StreetArtifact,
    StreetArtifact?,
  ];
  // As text, since the service would stand still while it takes so many objects from us.
  const text = JSON.stringify(asPlayed ? joinSolves(street, asPlayed, problem.raisedBet!) : street);
  tell({ artifact: gzipSync(text), artifactBytes: Buffer.byteLength(text) });
});

function joinCrew({ threads, meetings }: CrewTask): Crew {
  const [TAKEN, ARRIVED, FINISHED] = [0, 1, 2];
  const counters = new Int32Array(meetings);
  let takenBefore = 0;
  let lot = 0;
  return {
    memory,
    thread,
    share(count, run) {
      for (;;) {
        const task = Atomics.add(counters, TAKEN, 1) - takenBefore;
        if (task >= count) break;
        run(task);
      }
      takenBefore += count + threads; // each thread asked once too often
      lot++;
      if (Atomics.add(counters, ARRIVED, 1) + 1 === lot * threads) {
        Atomics.store(counters, FINISHED, lot);
        Atomics.notify(counters, FINISHED);
      }
      while (Atomics.load(counters, FINISHED) < lot) Atomics.wait(counters, FINISHED, lot - 1);
    },
  };
}
