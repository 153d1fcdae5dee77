import { basename } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import type { BulkImportResult, ImportFileResult } from '../../bridge/imports';
import type { DatabaseService } from '../services/database';
import { createFileImport, type FileImportNeeds } from './fileImport';
import { expandPathsToFiles } from './handFiles';

export type Importer = ReturnType<typeof createImporter>;

const PROGRESS_EVERY_MS = 500;

/** Imports what the player picked and what the watches report, and puts the new hands into sittings. */
export function createImporter(database: DatabaseService, needs: FileImportNeeds) {
  const { emit } = needs;
  const importNewHands = createFileImport(database, needs);
  const inProgress = new Set<string>();
  /** Files that changed while they were imported, each with the room that watches it. */
  const changedMeanwhile = new Map<string, string>();

  /** Leaves the sittings to the caller. */
  async function importFile(path: string, room: string): Promise<ImportFileResult> {
    const filename = basename(path);
    if (inProgress.has(path)) {
      return { success: false, handCount: 0, filename, error: 'File is already being processed' };
    }
    console.info(`[WatcherService] Smart importing file: ${filename}`);
    inProgress.add(path);
    try {
      return { success: true, filename, ...(await importNewHands(path, room)) };
    } catch (error) {
      return { success: false, handCount: 0, filename, error: (error as Error).message };
    } finally {
      inProgress.delete(path);
      const watchingRoom = changedMeanwhile.get(path);
      changedMeanwhile.delete(path);
      if (watchingRoom) void onNewFile(path, watchingRoom);
    }
  }

  /** For a file that a poker client has finished writing. */
  async function onNewFile(path: string, room: string) {
    if (inProgress.has(path)) {
      changedMeanwhile.set(path, room);
      return;
    }
    const result = await importFile(path, room);
    const { success, handCount, filename, error = 'Import failed' } = result;
    await recomputeSittings([result], 'live');
    if (!success) {
      console.warn(`[WatcherService] Could not import ${filename}: ${error}`);
      emit('file-import-failed', { room, filePath: path, filename, error, alreadyImported: false });
    } else if (handCount > 0) {
      console.info(`[WatcherService] Auto-imported ${handCount} hands from ${filename}`);
    } else {
      console.info(`[WatcherService] No new hands in ${filename} (all duplicates)`);
    }
  }

  /** Takes files, and folders with all that they hold. */
  async function importFiles(paths: string[], room: string): Promise<BulkImportResult> {
    const files = await expandPathsToFiles(paths);
    const results: ImportFileResult[] = [];
    const failures: string[] = [];
    let handsImported = 0;
    let toldAtMs = 0;
    const tellProgress = () => {
      toldAtMs = Date.now();
      const [current, total] = [results.length, files.length];
      emit('import-progress', { current, total, handsImported, sessionsImported: current - failures.length, room });
    };

    tellProgress();
    for (const file of files) {
      const result = await importFile(file, room);
      results.push(result);
      handsImported += result.handCount;
      if (!result.success) failures.push(`${result.filename}: ${result.error}`);
      if (Date.now() - toldAtMs > PROGRESS_EVERY_MS || results.length === files.length) tellProgress();
      await setImmediate();
    }
    await recomputeSittings(results, 'bulk');

    const successfulImports = results.length - failures.length;
    console.info(`[WatcherService] Bulk import complete: ${successfulImports} succeeded, ${failures.length} failed`);
    const summary: BulkImportResult = {
      success: successfulImports > 0,
      totalFiles: files.length,
      successfulImports,
      failedImports: failures.length,
      results,
      ...(failures.length > 0 && { errors: failures }),
    };
    emit('bulk-import-complete', summary);
    return summary;
  }

  async function recomputeSittings(results: ImportFileResult[], kind: 'live' | 'bulk') {
    const changed = results.flatMap(({ sessionId, handCount }) => (sessionId && handCount > 0 ? sessionId : []));
    try {
      await database.recomputeSittingsForSessionsInSlices(changed);
    } catch (error) {
      console.warn(`[WatcherService] Sitting recompute after ${kind} import failed (non-fatal):`, error);
    }
  }

  return { importFile, importFiles, onNewFile };
}
