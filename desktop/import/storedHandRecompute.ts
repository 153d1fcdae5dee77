import { statSync } from 'node:fs';
import type { HandRow } from '../../bridge/rows';
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import { reparseStoredHand } from '../database/storedHand';
import type { MainProcess } from './mainProcess';
import { nextStepSize, pause, stepBudgetMs } from './pacing';
import { rebuildPlayers } from './rebuildPlayers';
import { rereadHand, rewriteHands } from './rewriteHands';

const DONE = 'v4'; // earlier versions left lower ones
/** When the parser reads hands differently, a migration deletes the first two: then every stored hand is read again. */
const PREFERENCES = {
  isDone: 'hands_reparsed',
  /** The last hand that was dealt with. */
  cursor: 'hands_reparse_cursor',
  /** The sessions whose hands were rewritten, as a JSON list. */
  sessions: 'hands_reparse_sessions',
};
const LOG_EVERY_MS = 5000;

/**
 * Reads the text of every stored hand once more, and rewrites the hands that come out different, with their facts. After an
 * interruption it goes on behind its last step.
 */
export async function recomputeStoredHands(database: DatabaseService, vov: VovService, main: MainProcess) {
  const { emit, isInteractive } = main;
  if (database.getPreference(PREFERENCES.isDone) === DONE) return;
  const startedMs = performance.now();
  const counts = await rereadHands(database, vov, main);

  const sessionIds = rewrittenSessions(database);
  const partitions = database.cashPartitionsOf(sessionIds);
  for (const sessionId of sessionIds) {
    try {
      database.connection.transact(() => database.updateSessionGame(sessionId));
      database.updateSessionStats(sessionId, { isRewritten: true });
    } catch (error) {
      console.warn(`[StoredHandRecompute] Session ${sessionId} stats refresh failed:`, error);
    }
    await pause(isInteractive());
  }
  await database.recomputeSittingsForSessionsInSlices(sessionIds);
  for (const { room, stakes, playedFrom } of partitions) database.recomputePartition(room, stakes, playedFrom);
  const players = vov.getAllActors();
  await rebuildPlayers(vov, players, main);
  database.connection.transact(() => {
    database.setPreference(PREFERENCES.isDone, DONE);
    database.deletePreference(PREFERENCES.cursor);
    database.deletePreference(PREFERENCES.sessions);
  });

  const ms = Math.round(performance.now() - startedMs);
  const summary = { ...counts, sessions: sessionIds.length, players: players.length, ms };
  console.info('[StoredHandRecompute] Done:', summary);
  emit('hands-recomputed', summary);
}

async function rereadHands(database: DatabaseService, vov: VovService, { isInteractive }: MainProcess) {
  const counts = { scanned: 0, changed: 0, failed: 0 };
  let loggedAtMs = performance.now();
  for (let hands = 50; ; ) {
    const startedMs = performance.now();
    const budgetMs = stepBudgetMs(isInteractive());
    const step = rereadStep(database, vov, hands);
    if (step.scanned === 0) return counts;
    counts.scanned += step.scanned;
    counts.changed += step.changed;
    counts.failed += step.failed;
    hands = nextStepSize(hands, { hands: step.scanned, elapsedMs: performance.now() - startedMs, budgetMs });
    if (performance.now() - loggedAtMs > LOG_EVERY_MS) {
      const { scanned, changed, failed } = counts;
      console.info(`[StoredHandRecompute] ${scanned} scanned, ${changed} rewritten, ${failed} left as stored`);
      loggedAtMs = performance.now();
    }
    await pause(isInteractive());
  }
}

/** Stores the changes of some hands together with the place to go on from. */
function rereadStep(database: DatabaseService, vov: VovService, limit: number) {
  const hands = database.getHandsAfter(Number(database.getPreference(PREFERENCES.cursor)), limit);
  const reread = hands.flatMap(hand => {
    const record = reparseStoredHand(hand);
    if (!record) return [];
    return rereadHand(hand, record, record.header.timestamp === null ? writtenAtMs(database, hand) : undefined);
  });
  const changed = reread.filter(({ changes }) => Object.keys(changes).length > 0);
  const sessionIds = [...rewrittenSessions(database), ...changed.map(({ hand }) => hand.session_id)];
  if (hands.length > 0) {
    database.connection.transact(() => {
      rewriteHands(database, vov, changed);
      database.setPreference(PREFERENCES.cursor, String(hands.at(-1)!.id));
      if (changed.length > 0) database.setPreference(PREFERENCES.sessions, JSON.stringify([...new Set(sessionIds)]));
    });
  }
  return { scanned: hands.length, changed: changed.length, failed: hands.length - reread.length };
}

/** Undefined when the file is gone. */
function writtenAtMs(database: DatabaseService, { session_id }: HandRow): number | undefined {
  const session = database.getSession(session_id);
  const path = session?.source_file_path ?? session?.file_path;
  return path ? statSync(path, { throwIfNoEntry: false })?.mtimeMs : undefined;
}

function rewrittenSessions(database: DatabaseService): number[] {
  try {
    return JSON.parse(database.getPreference(PREFERENCES.sessions) ?? '[]');
  } catch {
    return []; // a damaged list: the totals of its sessions follow with their next hands
  }
}
