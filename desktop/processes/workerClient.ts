import { type BackgroundProcess, startBackgroundProcess } from '../platform/backgroundProcess';
import type { Init, WorkerReply } from '../workerMessages';

const QUICK_EXIT_MS = 30_000;
const QUICK_EXITS_THAT_END_IT = 3;
const RESTART_AFTER_MS = 1000;

type Options<Event> = {
  label: 'Import' | 'Query';
  script: string;
  dbPath: string;
  /** What the log says about a process that is not started any more. */
  withoutIt: string;
  /** Makes the error of a call that no process can answer. */
  unavailable: (reason: string) => Error;
  onStarting?: () => void;
  onEvent?: (event: Event) => void;
  /** Hears of each exit that nobody asked for, and what follows from it. */
  onCrash?: (outcome: string) => void;
  onRestarted?: () => unknown;
};

type PendingCall = { resolve: (value: unknown) => void; reject: (error: Error) => void };

/**
 * The main process's side of one background process: starts it when it is needed, matches its answers with the calls, and
 * starts it again when it ends by itself, unless that keeps happening.
 */
export function createWorkerClient<Message extends { type: string }, Event = never>(options: Options<Event>) {
  const { label, script, dbPath, unavailable } = options;
  const calls = new Map<number, PendingCall>();
  let running: BackgroundProcess<Message | Init> | undefined;
  let started: Promise<void> | undefined;
  let restart: NodeJS.Timeout | undefined;
  let quickExits = 0;
  let lastId = 0;
  /** Why there will be no process any more. */
  let downReason: string | undefined;

  /** Answers when the process is ready. A failure is in the log already. */
  function start(): Promise<void> {
    if (downReason) return Promise.reject(unavailable(downReason));
    if (!started) {
      started = launch();
      started.catch(error => console.error(`[${label}Worker] Failed to start:`, error));
    }
    return started;
  }

  function launch(): Promise<void> {
    const startedAtMs = Date.now();
    return new Promise((resolve, reject) => {
      running = startBackgroundProcess<Message | Init, WorkerReply | Event>(script, {
        name: `Ostelvan ${label}`,
        onMessage(message) {
          const reply = message as WorkerReply;
          if (reply.type === 'ready') resolve();
          else if (reply.type === 'result') settle(reply);
          else if (reply.type === 'init-failed') {
            downReason = reply.error;
            reject(unavailable(reply.error));
            void running?.stop();
          } else options.onEvent?.(message as Event);
        },
        onExit(code) {
          running = undefined;
          started = undefined;
          reject(unavailable(`${label} worker exited during startup (code ${code})`));
          for (const call of calls.values()) call.reject(unavailable(`${label} worker exited (code ${code})`));
          calls.clear();
          if (!downReason) recover(code, Date.now() - startedAtMs);
        },
      });
      running.send({ type: 'init', dbPath });
      options.onStarting?.();
    });
  }

  function settle(result: Extract<WorkerReply, { type: 'result' }>) {
    const call = calls.get(result.id);
    calls.delete(result.id);
    if (result.ok) call?.resolve(result.value);
    else call?.reject(new Error(result.error));
  }

  function recover(code: number | null, ranMs: number) {
    clearTimeout(restart);
    quickExits = ranMs < QUICK_EXIT_MS ? quickExits + 1 : 0;
    if (quickExits === QUICK_EXITS_THAT_END_IT) {
      downReason = `${label} process keeps crashing`;
      const times = `${quickExits} times right after starting`;
      console.error(`[${label}Worker] Exited ${times} (code ${code}); ${options.withoutIt}`);
    } else {
      console.warn(`[${label}Worker] Exited unexpectedly (code ${code}), restarting`);
      restart = setTimeout(startAgain, RESTART_AFTER_MS);
    }
    options.onCrash?.(downReason ?? `${label} process restarted`);
  }

  async function startAgain() {
    try {
      await start();
      await options.onRestarted?.();
    } catch (error) {
      console.error(`[${label}Worker] Restart failed:`, error);
    }
  }

  return {
    start,
    /** Ends the process for good. */
    async stop() {
      downReason = `${label} worker is shut down`;
      clearTimeout(restart);
      await running?.stop();
    },
    /** Without a process this does nothing. */
    send: (message: Message) => running?.send(message),
    /** Runs an operation in the process. It may take as long as it likes. */
    async call(operation: Omit<Extract<Message, { type: 'call' }>, 'type' | 'id'>): Promise<unknown> {
      await start();
      const id = ++lastId;
      return new Promise((resolve, reject) => {
        calls.set(id, { resolve, reject });
        running?.send({ type: 'call', id, ...operation } as unknown as Message);
      });
    },
  };
}
