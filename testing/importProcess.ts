/*
 * Runs the desktop's import worker in a child process and turns the messages between them into
 * calls. A call sends a numbered message and waits for the result with the same number, while
 * events gather in a list with their time of arrival. The handle is given out only after the
 * worker has said that it is ready. One promise for the end of the process serves pending calls,
 * kill and stop alike.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import type { ImportEvents } from '../bridge/imports';
import type { ImportCalls } from '../desktop/import/importCalls';
import type { ImportWorkerMessage, ImportWorkerReply } from '../desktop/workerMessages';

export type ImportProcess = Awaited<ReturnType<typeof startImportProcess>>;

type Result = Extract<ImportWorkerReply, { type: 'result' }>;

/** The real import process, as the main process speaks to it. */
export async function startImportProcess(dbPath: string) {
  const child = fork(join(import.meta.dirname, '../desktop/importWorker.ts'), {
    cwd: join(import.meta.dirname, '..'),
    execArgv: ['--import', join(import.meta.dirname, 'typescript.mjs')],
    serialization: 'advanced',
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  const exited = once(child, 'exit');
  const events: { name: keyof ImportEvents; data: unknown; atMs: number }[] = [];
  // Answered calls stay in here, because the size gives the next number. If call 1 were removed
  // while 2 is pending, the next call would be 2 again and replace its resolver.
  const waiting = new Map<number, (result: Result) => void>();
  const isReady = new Promise<void>((resolve, reject) => {
    child.on('message', (reply: ImportWorkerReply) => {
      if (reply.type === 'ready') resolve();
      if (reply.type === 'init-failed') reject(new Error(reply.error));
      if (reply.type === 'event') events.push({ name: reply.name, data: reply.data, atMs: Date.now() });
      if (reply.type === 'result') waiting.get(reply.id)?.(reply);
    });
    // Matters only before the worker is ready: afterwards the promise is settled and this
    // rejection does nothing.
    child.once('exit', code => reject(new Error(`The import process exited with ${code}`)));
  });
  const send = (message: ImportWorkerMessage) => void (child.connected && child.send(message));

  send({ type: 'init', dbPath });
  await isReady;
  return {
    pid: child.pid,
    send,
    /** Fails as the call does, and when the process ends before its answer. */
    async call<Name extends keyof ImportCalls>(method: Name, ...args: Parameters<ImportCalls[Name]>) {
      const id = waiting.size + 1;
      const answer = new Promise<Result>(resolve => waiting.set(id, resolve));
      send({ type: 'call', id, method, args });
      // A process that has ended sends no result, so without the race the call would wait forever.
      const result = await Promise.race([
        answer,
        exited.then(() => ({ ok: false, error: 'The process is gone' }) as Result),
      ]);
      if (!result.ok) throw new Error(result.error);
      return result.value as Awaited<ReturnType<ImportCalls[Name]>>;
    },
    /** What it has told so far, the latest last. */
    eventsOf: <Name extends keyof ImportEvents>(name: Name) =>
      events.filter(event => event.name === name) as { data: ImportEvents[Name]; atMs: number }[],
    async kill() {
      child.kill('SIGKILL');
      await exited;
    },
    async stop() {
      if (child.connected) child.disconnect();
      await exited;
    },
  };
}
