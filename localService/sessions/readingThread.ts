import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import { parentPort, workerData } from 'node:worker_threads';
import { readSession, type SessionFigures } from './readSession';

/** Hands as JSON text, which the service stores without a look, or at the end what they come to. */
export type ReadingNews = { hands: ReadHand[] } | { figures: SessionFigures };
export type ReadHand = { record: string; isStudied: boolean };

/** So many are stored in a few milliseconds. */
const HANDS_AT_ONCE = 100;

/** Reads an uploaded file. The service asks for the next hands when it has stored the last, so that its requests go between. */
const port = parentPort!;
const tell = (news: ReadingNews) => port.postMessage(news);
const { hands, studied, figures } = readSession(readFileSync(workerData as string, 'utf8'));
for (let first = 0; first < hands.length; first += HANDS_AT_ONCE) {
  const next = hands.slice(first, first + HANDS_AT_ONCE);
  tell({ hands: next.map(hand => ({ record: JSON.stringify(hand), isStudied: studied.has(hand) })) });
  await once(port, 'message');
}
tell({ figures });
port.close();
