import { parentPort } from 'node:worker_threads';
import type { StudyCall, StudyReply } from './studyCalls';
import { studyWork } from './studyWork';

/** The thread that reads solves. It answers one call after the other. */
parentPort!.on('message', ({ id, name, args }: StudyCall) => {
  parentPort!.postMessage(answerTo(id, () => (studyWork[name] as (...args: unknown[]) => unknown)(...args)));
});

function answerTo(id: number, work: () => unknown): StudyReply {
  try {
    return { id, ok: true, value: work() };
  } catch (error) {
    return { id, ok: false, error: (error as Error).stack ?? String(error) };
  }
}
