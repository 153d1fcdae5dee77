import { basename } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import type { SessionRow } from '../../bridge/rows';
import type { DatabaseService } from '../database/databaseService';
import { placeInSession } from '../database/handRow';
import type { ClassificationQueueItem } from '../database/queries/hands';
import { type HandFile, type ReadHand, type RunFileWork, withHandFile } from './handFile';
import type { MainProcess } from './mainProcess';
import { tellMisread } from './misreadHands';
import { findStoredHands, newHands } from './newHands';
import { newSession } from './newSession';
import { handsPerTransaction, pauseBetweenTransactions } from './pacing';

export type FileImportNeeds = MainProcess & {
  enqueueVovClassification: (hands: ClassificationQueueItem[]) => void;
};

/** More of a file than this is not kept in memory. */
const HANDS_AT_ONCE = 1000;

export type FileImportOptions = {
  /** Waits for a last hand that may still be written. Otherwise it is left for later. */
  waits?: boolean;
  run?: RunFileWork;
  /** Settles when the files before it are done: a file in a row of others is read while those are stored. */
  turn?: Promise<unknown>;
};

/** How the hands of one file get into the database. A file that can't be imported raises an error that says why. */
export function createFileImport(database: DatabaseService, needs: FileImportNeeds) {
  const { emit, isInteractive, enqueueVovClassification } = needs;

  async function importHands(file: HandFile, path: string, room: string, turn?: Promise<unknown>) {
    const filename = basename(path);
    const totalHands = file.hands.length;
    const known = database.getSessionByFilePath(path) ?? database.getSessionBySourceFilePath(path);
    if (known) console.info(`[WatcherService] Appending to existing session ${known.id}`);
    const { sessionId, handIds, isAnyKnown, copied } = await storeNewHands(file, path, { turn, sessionId: known?.id });
    if (copied) {
      console.info(`[WatcherService] ${filename} is the same file as that of session ${copied.id}`);
      const existing = { existingSessionId: copied.id, existingFilePath: copied.file_path };
      emit('file-import-skipped', { room, filename, reason: 'duplicate_hash', ...existing, totalHands });
      return { handCount: 0, sessionId: copied.id, error: 'Duplicate file (already imported)', unfinishedForMs: 0 };
    }

    const { unfinishedForMs } = file;
    if (handIds.length === 0 && !isAnyKnown && !unfinishedForMs) throw new Error('No valid hands found in content');
    if (sessionId) completeSession(database.getSession(sessionId)!, file, handIds);
    if (!sessionId || handIds.length === 0) {
      if (!unfinishedForMs) emit('file-import-skipped', { room, filename, reason: 'all_duplicates', totalHands });
      return { handCount: 0, sessionId, error: 'No new hands', unfinishedForMs };
    }

    const handCount = handIds.length;
    const { hand_count } = database.getSession(sessionId)!;
    const isAppend = known !== null;
    emit('file-imported', { room, filePath: path, sessionId, handCount, totalHands: hand_count, isAppend });
    return { handCount, sessionId, unfinishedForMs };
  }

  /** The first new hand makes the session when the file has none, unless the file is a copy of another. */
  async function storeNewHands(file: HandFile, path: string, from: { turn?: Promise<unknown>; sessionId?: number }) {
    let { sessionId } = from;
    let isAnyKnown = false;
    const handIds: string[] = [];
    for (let done = 0; done < file.hands.length; done += HANDS_AT_ONCE) {
      const step = file.hands.slice(done, done + HANDS_AT_ONCE);
      const stored = findStoredHands(database, step, sessionId);
      isAnyKnown ||= stored.size > 0;
      const [read] = await Promise.all([file.readHands(newHands(step, stored)), from.turn, setImmediate()]);
      while (read.length > 0) {
        const part = read.splice(0, handsPerTransaction(isInteractive()));
        // Others may have stored the same hands meanwhile. From this look to the end of the transaction nobody can.
        const hands = newHands(part, findStoredHands(database, part, sessionId));
        isAnyKnown ||= hands.length < part.length;
        if (hands.length === 0) continue;
        const copied = sessionId || !file.hash ? null : database.getSessionByFileHash(file.hash);
        if (copied) return { copied, handIds, isAnyKnown };
        sessionId = storeHands(hands, sessionId ?? newSession(path, file, hands[0]!));
        for (const { columns } of hands) handIds.push(columns.hand_id);
        tellMisread(hands, path);
        await pauseBetweenTransactions(isInteractive());
      }
    }
    return { sessionId, handIds, isAnyKnown };
  }

  /** A new session comes together with its first hands, so that a full disk leaves none without. */
  function storeHands(hands: ReadHand[], session: number | ReturnType<typeof newSession>): number {
    const columns = hands.map(hand => hand.columns);
    const sessionId = database.connection.transact(() => {
      const id = typeof session === 'number' ? session : database.insertSession(session);
      const firstIndex = database.getNextHandIndex(id);
      const sittings = database.reserveSittings(id, columns);
      const rows = columns.map((own, index) =>
        placeInSession(own, id, firstIndex + index, sittings.get(own.timestamp)),
      );
      database.insertHandsBatch(rows);
      return id;
    });
    const styles = hands.map(hand => hand.style);
    database.addToSessionStyle(sessionId, styles);
    return sessionId;
  }

  /** What follows from the hands. The hash comes last: a session without one is not complete, and is imported once more. */
  function completeSession(session: SessionRow, file: HandFile, newHandIds: string[]) {
    const { id, hand_count, file_hash } = session;
    if (hand_count !== database.getSessionHandStats(id).totalHands) {
      database.updateSessionStats(id, { skipVov: true });
    }
    if (!file_hash) completeFirstImport(session);
    if (database.getPreference('vov_enabled') === '1') {
      enqueueVovClassification(newHandIds.map(handId => ({ handId, sessionId: id })));
    }
    // Two files may have come to hold the same. The hash stays with the first.
    if (file.hash && !database.getSessionByFileHash(file.hash)) database.updateSession(id, { file_hash: file.hash });
  }

  function completeFirstImport({ id, filename, title, sitting_id }: SessionRow) {
    const [first] = database.getHands({ session_id: id, limit: 1 });
    if (first && !title) {
      emit('title-detection-requested', { sessionId: id, rawHand: first.raw_data, fileName: filename });
    }
    try {
      if (!database.detectAndMarkCollection(id)) return;
      // When an earlier import was cut off, its hands are in sittings already.
      if (sitting_id) database.setSessionCollection(id, true);
      console.info(`[WatcherService] ${filename}: kept together as a collection`);
    } catch (error) {
      console.warn('[WatcherService] Collection detection failed (non-fatal):', error);
    }
  }

  return (path: string, room: string, { run, turn, waits }: FileImportOptions = {}) =>
    withHandFile(path, file => importHands(file, path, room, turn), { run, waits });
}
