import { win32 } from 'node:path';
import type { BulkImportResult, ImportEvents, ImportFileResult } from '../../bridge/imports';
import { broughtNothing } from '../import/broughtNothing';
import type { ImportWorkerClient } from './importWorkerClient';

type BulkImport = { progress: ImportEvents['import-progress']; files: Map<string, ImportFileResult> };

/** Remembers the imports of many files that run: when their process ends, nobody else can tell what became of them. */
export function followBulkImports(on: ImportWorkerClient['on']) {
  const running = new Map<string, BulkImport>();
  on('import-progress', progress => {
    const files = running.get(progress.room)?.files ?? new Map();
    running.set(progress.room, { files, progress });
  });
  on('file-imported', ({ room, filePath, sessionId, handCount }) => {
    const files = running.get(room)?.files;
    const known = files?.get(filePath); // a file may hold several sessions
    const filename = win32.basename(filePath); // of any system's path
    files?.set(filePath, {
      sessionId,
      ...known,
      success: true,
      filename,
      handCount: handCount + (known?.handCount ?? 0),
    });
  });
  on('file-import-skipped', ({ room, filename, reason }) => {
    running.get(room)?.files.set(filename, broughtNothing(filename, reason));
  });
  on('bulk-import-complete', ({ totalFiles }) => {
    for (const [room, { progress }] of running) {
      if (progress.current === totalFiles && progress.total === totalFiles) return void running.delete(room);
    }
  });

  /** Ends them all, and answers what they have brought. */
  return (): BulkImportResult[] => {
    const results = [...running.values()].map(cutOff);
    running.clear();
    return results;
  };
}

function cutOff({ progress: { current, total }, files }: BulkImport): BulkImportResult {
  // Other files of a watched folder may have come in meanwhile.
  const successfulImports = Math.min(current, files.size);
  const failedImports = total - successfulImports;
  const failed = { filename: `${failedImports} of ${total} files`, error: 'The import process ended' };
  return {
    success: successfulImports > 0,
    totalFiles: total,
    successfulImports,
    failedImports,
    results: [...files.values(), ...(failedImports > 0 ? [{ success: false, handCount: 0, ...failed }] : [])],
    ...(failedImports > 0 && { errors: [`${failed.filename}: ${failed.error}`] }),
  };
}
