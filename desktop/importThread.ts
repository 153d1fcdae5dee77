import { parentPort } from 'node:worker_threads';
import type { ThreadCall } from './import/threads';
import { THREAD_WORK } from './import/threadWork';
import { replyToCall } from './processes/replies';

/** A thread of the import process. It reads hands while the process stores others. */
const port = parentPort!;
port.on('message', ({ id, name, args }: ThreadCall) => {
  const work = THREAD_WORK[name] as (...values: unknown[]) => unknown;
  void replyToCall({ send: reply => port.postMessage(reply) }, id, () => work(...args));
});
