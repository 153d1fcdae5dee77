import { basename } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import type { HandRow, SessionRow } from '../../bridge/rows';
import { sumOf } from '../../figures/sums';
import type { DatabaseService } from '../database/databaseService';
import type { ClassificationQueueItem } from '../database/queries/hands';
import { type FileSession, type FileSessions, openFileSessions } from './fileSessions';
import { type FILE_WORK, type FileHand, type HandFile, withHandFile } from './handFile';
import type { MainProcess } from './mainProcess';
import { tellMisread } from './misreadHands';
import { findStoredHands, lastStoredHand, newHands } from './newHands';
import { handsPerTransaction, pauseBetweenTransactions } from './pacing';
import { openSlice, rewriteSlice } from './slices';

export type FileImportNeeds = MainProcess & {
  enqueueVovClassification: (hands: ClassificationQueueItem[]) => void;
  /** Reads a stored hand again when its file has more of it. Answers whether that was so. */
  completeHand: (hand: HandRow, text: string) => Promise<boolean>;
};

/** More of a file than this is not kept in memory. */
const HANDS_AT_ONCE = 1000;

export type FileImportOptions = {
  /** Waits for a last hand that may still be written. Otherwise it is left for later. */
  waits?: boolean;
  work?: typeof FILE_WORK;
  /** Settles when the files before it are done: a file in a row of others is read while those are stored. */
  turn?: Promise<unknown>;
  /** Ends the import between two steps. */
  signal: AbortSignal;
};

/** How the hands of one file get into the database. A file that can't be imported raises an error that says why. */
export function createFileImport(database: DatabaseService, needs: FileImportNeeds) {
  const { emit, isInteractive, enqueueVovClassification, completeHand } = needs;

  async function importHands(file: HandFile, path: string, room: string, options: FileImportOptions) {
    const filename = basename(path);
    const { unfinishedForMs } = file;
    const totalHands = file.hands.length;
    const sessions = await openFileSessions(database, path, file);
    for (const { id } of sessions.all()) console.info(`[WatcherService] Appending to existing session ${id}`);
    const { isAnyKnown, copied, lastKnown } = await storeNewHands(file, path, sessions, options);
    if (!sessions.hasAny() && !unfinishedForMs) database.rememberUnusedFile(path, file.changedAtMs);
    if (copied) {
      console.info(`[WatcherService] ${filename} is the same file as that of session ${copied.id}`);
      const existing = { existingSessionId: copied.id, existingFilePath: copied.file_path };
      emit('file-import-skipped', { room, filename, reason: 'duplicate_hash', ...existing, totalHands });
      const reason = 'duplicate_hash' as const;
      return { handCount: 0, sessionId: copied.id, reason, changedSessions: [], unfinishedForMs };
    }
    if (!sessions.hasAny() && !isAnyKnown && !unfinishedForMs) {
      return { handCount: 0, reason: 'no_hands' as const, changedSessions: [], unfinishedForMs };
    }

    const completed = lastKnown ? await completeLastHand(file, sessions, lastKnown) : [];
    for (const session of sessions.all()) {
      await completeSession(session, sessions, file);
      await setImmediate();
    }
    const own = sessions.all();
    const grown = own.filter(session => session.newHandIds.length > 0);
    const changedSessions = [...new Set([...grown.map(({ id }) => id), ...completed])];
    const imported = { sessionId: own[0]?.id, changedSessions, unfinishedForMs };
    if (grown.length === 0) {
      if (!unfinishedForMs) emit('file-import-skipped', { room, filename, reason: 'all_duplicates', totalHands });
      return { ...imported, handCount: 0, reason: 'all_duplicates' as const };
    }

    for (const { id, newHandIds, isNew } of grown) {
      const { hand_count } = database.getSession(id)!;
      const counts = { handCount: newHandIds.length, totalHands: hand_count };
      emit('file-imported', { room, filePath: path, sessionId: id, ...counts, isAppend: !isNew });
    }
    return { ...imported, handCount: sumOf(grown, ({ newHandIds }) => newHandIds.length) };
  }

  /** The first new hand makes the first session when the file has none, unless the file is a copy of another. */
  async function storeNewHands(file: HandFile, path: string, sessions: FileSessions, options: FileImportOptions) {
    const { turn, signal } = options;
    const hasGrown = sessions.hasAny();
    let isAnyKnown = false;
    let lastKnown: FileHand | undefined;
    const findStored = (hands: Parameters<typeof findStoredHands>[1]) =>
      findStoredHands(
        database,
        hands,
        sessions.all().map(({ id }) => id),
      );
    const readStep = (from: number) => {
      const step = file.hands.slice(from, from + HANDS_AT_ONCE);
      const stored = findStored(step);
      isAnyKnown ||= stored.size > 0;
      const known = hasGrown ? lastStoredHand(step, stored) : undefined;
      if (known && known.start >= (lastKnown?.start ?? 0)) lastKnown = known;
      const reading = file.readHands(newHands(step, stored));
      reading.catch(() => {}); // a failure is heard when its turn comes
      return reading;
    };
    let next = readStep(0);
    for (let done = 0; done < file.hands.length; done += HANDS_AT_ONCE) {
      const [read] = await Promise.all([next, turn, setImmediate()]);
      next = readStep(done + HANDS_AT_ONCE); // while these are stored
      while (read.length > 0) {
        const part = read.splice(0, handsPerTransaction(isInteractive()));
        await sessions.prepare(part);
        signal.throwIfAborted();
        // Others may have stored the same hands meanwhile. From this look to the end of the transaction nobody can.
        const hands = newHands(part, findStored(part));
        isAnyKnown ||= hands.length < part.length;
        if (hands.length === 0) continue;
        const copied = !sessions.hasAny() && file.hash ? database.getSessionByFileHash(file.hash) : null;
        if (copied) return { copied, isAnyKnown };
        sessions.store(hands);
        tellMisread(hands, path);
        await pauseBetweenTransactions(isInteractive());
      }
    }
    return { isAnyKnown, lastKnown };
  }

  /**
   * A file may have ended in the middle of a hand for so long that the hand counted as whole: a folder that is synced was
   * behind, or the client had crashed. Answers the sessions that this has changed.
   */
  async function completeLastHand(file: HandFile, sessions: FileSessions, last: FileHand): Promise<number[]> {
    const [read] = await file.readHands([last]);
    if (!read) return [];
    const changed: number[] = [];
    for (const session of sessions.all()) {
      const known = database.findHandIn({ kind: 'session', id: session.id }, 'hand_id', read.columns.hand_id);
      if (!known || !(await completeHand(database.getHand(known.id)!, read.text))) continue;
      changed.push(session.id);
      if (session.slicePath) session.slice = await rewriteSlice(database, session.id, session.slicePath);
    }
    return changed;
  }

  /** What follows from the hands. The hash comes last: a session without one is not complete, and is imported once more. */
  async function completeSession(session: FileSession, sessions: FileSessions, file: HandFile) {
    const { id, newHandIds } = session;
    const row = database.getSession(id);
    if (!row) return; // deleted a moment ago
    const isBehind = row.hand_count !== database.getSessionHandStats(id).totalHands;
    if (session.slicePath && (isBehind || !row.file_hash)) {
      session.slice ??= await openSlice(database, row, session.slicePath);
    }
    if (isBehind) database.updateSessionStats(id);
    if (!row.file_hash) completeFirstImport(row, sessions.isCollection(session) ? sessions.cashHands : null);
    if (database.getPreference('vov_enabled') === '1') {
      enqueueVovClassification(newHandIds.map(handId => ({ handId, sessionId: id })));
    }
    const hash = session.slicePath ? session.slice?.hash.digest('hex') : file.hash;
    // Two files may have come to hold the same. The hash stays with the first.
    if (hash && !database.getSessionByFileHash(hash)) database.updateSession(id, { file_hash: hash });
  }

  function completeFirstImport(
    { id, filename, title, sitting_id }: SessionRow,
    handPicked: FileSessions['cashHands'] | null,
  ) {
    const [first] = database.getHands({ session_id: id, limit: 1 });
    if (first && !title) {
      emit('title-detection-requested', { sessionId: id, rawHand: first.raw_data, fileName: filename });
    }
    if (!handPicked) return;
    try {
      if (!database.detectAndMarkCollection(id, handPicked)) return;
      // When an earlier import was cut off, its hands are in sittings already.
      if (sitting_id) database.setSessionCollection(id, true);
      console.info(`[WatcherService] ${filename}: kept together as a collection`);
    } catch (error) {
      console.warn('[WatcherService] Collection detection failed (non-fatal):', error);
    }
  }

  return (path: string, room: string, options: FileImportOptions) =>
    withHandFile(path, file => importHands(file, path, room, options), options);
}
