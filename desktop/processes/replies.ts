import type { WorkerReply } from '../workerMessages';

/** How a background process answers the main process. */
type Port = { send: (reply: WorkerReply) => void };

/** Makes the process's services and tells whether they are there. */
export function replyToInit(port: Port, label: 'Import' | 'Query', initialize: () => void) {
  try {
    initialize();
    port.send({ type: 'ready' });
  } catch (error) {
    console.error(`[${label}Worker] Init failed:`, error);
    port.send({ type: 'init-failed', error: (error as Error).message });
  }
}

/** A call that fails costs only its caller. */
export async function replyToCall(port: Port, id: number, run: () => unknown) {
  try {
    port.send({ type: 'result', id, ok: true, value: await run() });
  } catch (error) {
    port.send({ type: 'result', id, ok: false, error: (error as Error).message });
  }
}
