import { dirname, extname, join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { Worker } from 'node:worker_threads';
import type { WorkerReply } from '../workerMessages';
import { THREAD_WORK, type ThreadWork } from './threadWork';

export type ThreadCall = { id: number; name: keyof ThreadWork; args: unknown[] };
type Result = Extract<WorkerReply, { type: 'result' }>;

// Together they read as many hands as can be stored meanwhile.
const THREADS = 3;
/** Beside the script of the import process. */
const SCRIPT = join(dirname(process.argv[1]!), `importThread${extname(process.argv[1]!)}`);

/** Threads that read files until they are stopped. What a thread leaves undone when it fails is done in this one. */
export function startThreads(count = THREADS) {
  const threads = Array.from({ length: count }, startThread);
  let calls = 0;
  const inThread =
    <Args extends unknown[], Value>(name: ThreadCall['name'], here: (...args: Args) => Promise<Value>) =>
    async (...args: Args) => {
      const result = await threads[calls++ % count]!.ask(name, args);
      if (!result) return here(...args);
      if (!result.ok) throw new Error(result.error);
      return result.value as Value;
    };
  const work: ThreadWork = {
    indexFile: inThread('indexFile', THREAD_WORK.indexFile),
    readHands: inThread('readHands', THREAD_WORK.readHands),
    moveLog: inThread('moveLog', THREAD_WORK.moveLog),
  };
  return {
    work,
    stop: () => {
      for (const thread of threads) thread.stop();
    },
  };
}

/** A process that runs from source does not hand its TypeScript loader on to its threads. */
const START_FROM_SOURCE = `import('tsx/esm/api').then(({ register }) => {
  register();
  return import(${JSON.stringify(pathToFileURL(SCRIPT))});
});`;

function startThread() {
  const worker = SCRIPT.endsWith('.ts') ? new Worker(START_FROM_SOURCE, { eval: true }) : new Worker(SCRIPT);
  const waiting = new Map<number, (result: Result | null) => void>();
  let isRunning = true;
  let lastId = 0;
  worker.on('message', (result: Result) => {
    waiting.get(result.id)!(result);
    waiting.delete(result.id);
  });
  worker.on('error', error => console.warn('[ImportWorker] A thread failed (non-fatal):', error));
  worker.on('exit', () => {
    isRunning = false;
    for (const answer of waiting.values()) answer(null);
  });

  return {
    /** Null when the thread ends before its answer. */
    ask: (name: ThreadCall['name'], args: unknown[]) =>
      new Promise<Result | null>(answer => {
        if (!isRunning) return answer(null);
        waiting.set(++lastId, answer);
        worker.postMessage({ id: lastId, name, args } satisfies ThreadCall);
      }),
    stop: () => void worker.terminate(),
  };
}
