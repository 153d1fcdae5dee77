import { createLedger, failedEnvelope } from './ledger';
import type { LedgerMessage, LedgerResultMessage, ReadEnvelope } from './protocol';

/** The script of the page's background worker. It takes one message after the other, each to its end. */
const answer = (requestId: number, envelope: ReadEnvelope) =>
  postMessage({ type: 'result', requestId, envelope } satisfies LedgerResultMessage);
const receive = createLedger({ nowMs: () => Math.round(performance.now()), answer });

addEventListener('message', ({ data }: MessageEvent<LedgerMessage>) => {
  try {
    receive(data);
  } catch (error) {
    console.error('[ledger worker] build threw', error);
    const reason = error instanceof Error ? error.message : String(error);
    if (data.type === 'build') answer(data.requestId, failedEnvelope(`worker_threw: ${reason}`));
  }
});
