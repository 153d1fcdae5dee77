import type { Worker } from 'node:worker_threads';
import type { ToldReading } from '../../../handHistory/told';
import { scriptBeside, startThread } from '../../ground/thread';
import type { TextOptions } from './readText';

export type TextCall = { id: number; text: string; options: TextOptions };
export type TextReply = { id: number } & ({ reading: ToldReading } | { error: string });

export type ReadText = (text: string, options: TextOptions) => Promise<ToldReading>;

const SCRIPT = scriptBeside(import.meta.filename, 'textThread');

/** Reads told hands in a thread that loads the trained reader once. The next text starts another one if it has died. */
export function createTextReader() {
  type Thread = { worker: Worker; waiting: Map<number, (reply: TextReply) => void> };
  let thread: Thread | null = null;
  let lastId = 0;

  function start(): Thread {
    const worker = startThread(SCRIPT);
    const waiting: Thread['waiting'] = new Map();
    worker.on('message', (reply: TextReply) => {
      waiting.get(reply.id)?.(reply);
      waiting.delete(reply.id);
    });
    worker.on('error', error => console.error('[LocalService] The thread that reads told hands failed:', error));
    worker.on('exit', () => {
      if (thread?.worker === worker) thread = null;
      for (const [id, answer] of waiting) answer({ id, error: 'The thread has ended' });
    });
    return { worker, waiting };
  }

  const read: ReadText = async (text, options) => {
    thread ??= start();
    const { worker, waiting } = thread;
    const id = ++lastId;
    const reply = await new Promise<TextReply>(resolve => {
      waiting.set(id, resolve);
      worker.postMessage({ id, text, options } satisfies TextCall);
    });
    if ('error' in reply) throw new Error(`A told hand could not be read: ${reply.error}`);
    return reply.reading;
  };
  return {
    read,
    async stop() {
      await thread?.worker.terminate();
    },
  };
}
