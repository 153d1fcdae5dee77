/*
 * Calls become messages to a worker and come back as promises. Each call takes a new id, leaves
 * its resolver in a map under that id and posts the work; the reply with this id settles it. The
 * map belongs to one worker, so the end of a thread answers just the calls that went to it.
 */
import type { Worker } from 'node:worker_threads';
import { scriptBeside, startThread } from '../../ground/thread';
import type { TextWork } from './textWork';

export type TextCall = { id: number; name: keyof TextWork; args: unknown[] };
export type TextReply = { id: number } & ({ reading: unknown } | { error: string });

/** The same work, done in the thread. */
type InThread<Name extends keyof TextWork> = (
  ...args: Parameters<TextWork[Name]>
) => Promise<Awaited<ReturnType<TextWork[Name]>>>;
export type ReadText = InThread<'readText'>;
export type ReadMessage = InThread<'readMessage'>;

const SCRIPT = scriptBeside(import.meta.filename, 'textThread');

/** Reads texts in a thread that loads the trained readers once. The next text starts another one if it has died. */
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
    // An uncaught error also ends the worker, so the waiting calls are answered by the exit
    // handler.
    worker.on('error', error => console.error('[LocalService] The thread that reads texts failed:', error));
    worker.on('exit', () => {
      if (thread?.worker === worker) thread = null;
      // Without this a call whose thread has ended would stay pending; call turns the answer into
      // a rejection.
      for (const [id, answer] of waiting) answer({ id, error: 'The thread has ended' });
    });
    return { worker, waiting };
  }

  const call = async (name: keyof TextWork, args: unknown[]) => {
    thread ??= start();
    const { worker, waiting } = thread;
    const id = ++lastId;
    const reply = await new Promise<TextReply>(resolve => {
      waiting.set(id, resolve);
      worker.postMessage({ id, name, args } satisfies TextCall);
    });
    // Errors cross over as text, so the caller gets a new one, such as "readText: The thread has
    // ended".
    if ('error' in reply) throw new Error(`${name}: ${reply.error}`);
    return reply.reading;
  };
  return {
    read: ((...args) => call('readText', args)) as ReadText,
    readMessage: ((...args) => call('readMessage', args)) as ReadMessage,
    async stop() {
      await thread?.worker.terminate();
    },
  };
}
