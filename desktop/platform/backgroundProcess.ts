import { fork } from 'node:child_process';
import { outliveLogReaders } from './log';

/** A script of ours that works beside the main process. The two send each other plain records. */
export type BackgroundProcess<Message> = {
  send: (message: Message) => void;
  /** Asks the process to end after the step it is in, and ends it by force when it doesn't. */
  stop: () => Promise<void>;
};

const ENDS_WITHIN_MS = 3000;
const DIES_WITHIN_MS = 1000;

export function startBackgroundProcess<Message, Reply>(
  script: string,
  options: { name: string; onMessage: (reply: Reply) => void; onExit: (code: number | null) => void },
): BackgroundProcess<Message> {
  const { name, onMessage, onExit } = options;
  const child = fork(script, { serialization: 'advanced', execArgv: [...process.execArgv, `--title=${name}`] });
  const exited = new Promise<void>(resolve => {
    const end = (code: number | null) => {
      onExit(code);
      resolve();
    };
    child.once('exit', end);
    child.on('error', error => {
      console.warn(`[Main] ${name} could not be reached (non-fatal):`, error);
      if (child.pid === undefined) end(null); // it never started, so it never exits
    });
  });
  child.on('message', reply => onMessage(reply as Reply));

  return {
    send: message => void (child.connected && child.send(message as object)),
    async stop() {
      if (child.connected) child.disconnect();
      if (await settlesWithin(exited, ENDS_WITHIN_MS)) return;
      console.warn(`[UtilityProcess] pid ${child.pid} still running ${ENDS_WITHIN_MS}ms after kill, forcing`);
      child.kill('SIGKILL');
      await settlesWithin(exited, DIES_WITHIN_MS);
    },
  };
}

/**
 * The other end, in the background process itself. When the main process lets go of it or is gone, it ends: so keep the steps
 * of its work short.
 */
export function openPort<Message, Reply>(onMessage: (message: Message) => void) {
  process.on('message', message => onMessage(message as Message));
  process.once('disconnect', () => process.exit());
  outliveLogReaders();
  // A terminal tells all its processes at once. The main process lets us finish our step first.
  for (const signal of ['SIGINT', 'SIGHUP']) process.on(signal, () => {});
  // When nobody listens any more, the process is about to end: then a lost reply is no error.
  return { send: (reply: Reply) => void process.send?.(reply, undefined, undefined, () => {}) };
}

function settlesWithin(promise: Promise<void>, limitMs: number): Promise<boolean> {
  return new Promise(resolve => {
    const timer = setTimeout(() => resolve(false), limitMs);
    void promise.then(() => {
      clearTimeout(timer);
      resolve(true);
    });
  });
}
