import { readFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { parentPort, workerData } from 'node:worker_threads';
import type { HandRecord } from '../../handHistory/handRecord';
import { openState } from '../ground/state';
import { openHandStorage } from '../hands/handStorage';
import { readSession } from './readSession';
import { openSessionStorage } from './sessionStorage';

export type ReadingStart = { folder: string; path: string; sessionId: string };

/** Small lots with pauses between them, so that the service hardly ever waits for its turn to write. */
const HANDS_AT_ONCE = 50;
const PAUSE_MS = 5;

/** Reads an uploaded file and stores its hands. Answers what they come to. */
const { folder, path, sessionId } = workerData as ReadingStart;
const { hands, studied, figures } = readSession(readFileSync(path, 'utf8'));
const state = openState(folder);
const stored = openHandStorage(state);
const sessions = openSessionStorage(state);
const { userId } = sessions.session(sessionId)!;

const clear = state.transaction(() => {
  sessions.removeStudied(sessionId);
  stored.removeSession(sessionId);
});
const store = state.transaction((lot: HandRecord[]) => {
  for (const hand of lot) {
    const handId = stored.addHand(userId, hand, sessionId);
    if (studied.has(hand)) sessions.addStudied(sessionId, handId);
  }
});
clear.immediate(); // an interrupted run may have stored some
for (let first = 0; first < hands.length; first += HANDS_AT_ONCE) {
  store.immediate(hands.slice(first, first + HANDS_AT_ONCE));
  await wait(PAUSE_MS);
}
state.close();
parentPort!.postMessage(figures);
