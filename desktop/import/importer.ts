import { basename } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import type { BulkImportResult, ImportFileResult } from '../../bridge/imports';
import type { DatabaseService } from '../database/databaseService';
import { broughtNothing } from './broughtNothing';
import { createFileImport, type FileImportNeeds, type FileImportOptions } from './fileImport';
import { isLocked } from './handFile';
import { expandPathsToFiles } from './handFiles';
import { startThreads } from './threads';
import { moveLogElsewhere } from './writeAheadLog';

export type Importer = ReturnType<typeof createImporter>;

const PROGRESS_EVERY_MS = 500;
/** The first is stored while the threads read the others. */
const FILES_AT_ONCE = 7;
/** A backup or a tracking program is done with a file in less. */
const ATTEMPTS = 5;
const TRY_AGAIN_AFTER_MS = 5000;

type StoredFile = {
  result: ImportFileResult;
  /** Those that got new hands. */
  changedSessions: number[];
  isLocked?: boolean;
};
/** What is known of a file that a watch has found. */
type Found = { room: string; watchEnd?: AbortSignal; attempt: number };

/** Imports what the player picked and what the watches report, and puts the new hands into sittings. */
export function createImporter(database: DatabaseService, needs: FileImportNeeds) {
  const { emit } = needs;
  const importNewHands = createFileImport(database, needs);
  const inProgress = new Map<string, Promise<StoredFile>>();
  /** Files that poker clients have written to. */
  const reported = new Map<string, Found>();
  let isImportingReported = false;
  /** Files to look at again: their last hand may still be written, or another program has locked them. */
  const comingBack = new Map<string, NodeJS.Timeout>();
  /** Ends what runs when everything is deleted. What begins later has the next one. */
  let clearing = new AbortController();

  /** Leaves the sittings to the caller. Two imports that meet the same file share its result. */
  function storeFile(path: string, room: string, options: Partial<FileImportOptions> = {}): Promise<StoredFile> {
    const running = inProgress.get(path);
    if (running) return running;

    const filename = basename(path);
    const { signal } = clearing;
    const failed = (error: string): ImportFileResult => ({ success: false, handCount: 0, filename, error });
    console.info(`[WatcherService] Smart importing file: ${filename}`);
    const stored = importNewHands(path, room, { signal, ...options })
      .then(
        ({ unfinishedForMs, changedSessions, reason, ...imported }) => {
          comeBack(path, unfinishedForMs, { room, attempt: 1 });
          const nothing = reason && broughtNothing(filename, reason);
          return { result: { ...nothing, success: reason !== 'no_hands', filename, ...imported }, changedSessions };
        },
        error => {
          const isEnded = (options.signal ?? signal).aborted;
          const result = isEnded ? leaveOut(filename, room, 'ended') : failed(error.message);
          return { result, changedSessions: [], isLocked: !isEnded && isLocked(error) };
        },
      )
      .finally(() => inProgress.delete(path));
    inProgress.set(path, stored);
    return stored;
  }

  function comeBack(path: string, afterMs: number, found: Found) {
    clearTimeout(comingBack.get(path));
    comingBack.delete(path);
    if (afterMs > 0) comingBack.set(path, setTimeout(takeFound, afterMs, path, found));
  }

  async function importFile(path: string, room: string): Promise<ImportFileResult> {
    const stored = await storeFile(path, room, { waits: true });
    await recomputeSittings([stored], 'live');
    return stored.result;
  }

  /** Takes a file that a client has finished writing, or has added to. Events tell what becomes of it. */
  const onNewFile = (path: string, room: string, watchEnd?: AbortSignal) =>
    takeFound(path, { room, watchEnd, attempt: 1 });

  function takeFound(path: string, found: Found) {
    reported.set(path, found);
    if (!isImportingReported) void importReportedFiles();
  }

  /** One after the other: somebody may copy a thousand files into a watched folder. */
  async function importReportedFiles() {
    isImportingReported = true;
    const files: StoredFile[] = [];
    // The loop also meets what is reported while it runs.
    for (const [path, found] of reported) {
      reported.delete(path);
      if (found.watchEnd?.aborted) {
        leaveOut(basename(path), found.room, 'ended');
        continue;
      }
      await inProgress.get(path); // that import may have come too early for the last hand
      const stored = await storeFile(path, found.room);
      files.push(stored);
      tellOutcome(path, found.room, resultForWatch(path, stored, found));
    }
    isImportingReported = false;
    await recomputeSittings(files, 'live');
  }

  /** Some things the player has to hear of only where he picks a file himself. */
  function resultForWatch(path: string, { result, isLocked }: StoredFile, found: Found): ImportFileResult {
    // Who plays other games too has files that are no use to us.
    if (result.reason === 'no_hands') return leaveOut(result.filename, found.room, 'no_hands');
    if (!isLocked || found.attempt === ATTEMPTS) return result;
    comeBack(path, TRY_AGAIN_AFTER_MS, { ...found, attempt: found.attempt + 1 });
    return broughtNothing(result.filename, 'locked');
  }

  function leaveOut(filename: string, room: string, reason: 'no_hands' | 'ended'): ImportFileResult {
    emit('file-import-skipped', { room, filename, reason, totalHands: 0 });
    return broughtNothing(filename, reason);
  }

  function tellOutcome(filePath: string, room: string, result: ImportFileResult) {
    const { success, handCount, filename, reason, error = 'Import failed' } = result;
    if (!success) {
      console.warn(`[WatcherService] Could not import ${filename}: ${error}`);
      emit('file-import-failed', { room, filePath, filename, error, alreadyImported: false });
    } else if (handCount > 0) {
      console.info(`[WatcherService] Auto-imported ${handCount} hands from ${filename}`);
    } else {
      console.info(`[WatcherService] No new hands in ${filename} (${reason})`);
    }
  }

  /** Takes files, and folders with all that they hold. `watchEnd` comes from a watch that has found them. */
  async function importFiles(paths: string[], room: string, watchEnd?: AbortSignal): Promise<BulkImportResult> {
    const cleared = clearing.signal;
    const signal = watchEnd ? AbortSignal.any([cleared, watchEnd]) : cleared;
    const files = await expandPathsToFiles(paths);
    const stored: StoredFile[] = [];
    const failures: string[] = [];
    let [handsImported, sessionsImported] = [0, 0];
    let toldAtMs = 0;
    const tellProgress = () => {
      toldAtMs = Date.now();
      const [current, total] = [stored.length, files.length];
      emit('import-progress', { current, total, handsImported, sessionsImported, room });
    };

    tellProgress();
    const threads = startThreads();
    const endMoving = moveLogElsewhere(database);
    const started: Promise<StoredFile>[] = [];
    while (stored.length < files.length) {
      for (const file of files.slice(started.length, stored.length + FILES_AT_ONCE)) {
        const turn = Promise.all(started.slice(stored.length));
        started.push(storeFile(file, room, { work: threads.work, turn, waits: true, signal }));
      }
      const read = await started[stored.length]!;
      if (signal.aborted) break;
      const found = { room, watchEnd, attempt: 1 };
      const file = watchEnd ? { ...read, result: resultForWatch(files[stored.length]!, read, found) } : read;
      stored.push(file);
      const { success, handCount, filename, error } = file.result;
      handsImported += handCount;
      // A file with nothing new counts too.
      if (success) sessionsImported += Math.max(1, file.changedSessions.length);
      else failures.push(`${filename}: ${error}`);
      if (Date.now() - toldAtMs > PROGRESS_EVERY_MS || stored.length === files.length) tellProgress();
      await setImmediate();
    }
    await Promise.all(started);
    await endMoving();
    threads.stop();
    await recomputeSittings(stored, 'bulk');
    if (signal.aborted) {
      files.length = stored.length; // the others are no longer to come
      if (cleared.aborted) for (const { result } of stored) result.handCount = 0;
      tellProgress();
    }

    const successfulImports = stored.length - failures.length;
    console.info(`[WatcherService] Bulk import complete: ${successfulImports} succeeded, ${failures.length} failed`);
    const summary: BulkImportResult = {
      success: successfulImports > 0,
      totalFiles: files.length,
      successfulImports,
      failedImports: failures.length,
      results: stored.map(({ result }) => result),
      ...(failures.length > 0 && { errors: failures }),
    };
    emit('bulk-import-complete', summary);
    return summary;
  }

  async function recomputeSittings(files: StoredFile[], kind: 'live' | 'bulk') {
    try {
      await database.recomputeSittingsForSessionsInSlices(files.flatMap(file => file.changedSessions));
    } catch (error) {
      console.warn(`[WatcherService] Sitting recompute after ${kind} import failed (non-fatal):`, error);
    }
  }

  /** Before everything is deleted: answers when nothing is stored any more of what was on its way. */
  async function endImports() {
    clearing.abort();
    clearing = new AbortController();
    reported.clear();
    for (const timer of comingBack.values()) clearTimeout(timer);
    comingBack.clear();
    await Promise.all(inProgress.values());
  }

  return { importFile, importFiles, onNewFile, endImports, clearSignal: () => clearing.signal };
}
