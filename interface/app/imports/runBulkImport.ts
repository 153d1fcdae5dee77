import type { BulkImportResult } from '../../../bridge/imports';
import { analytics } from '../analytics/analytics';

// The events of a manual import may arrive a little after its answer.
const LINGER_MS = 2000;
/** Reasons that only say that a file brought nothing new. */
const NOTHING_NEW = ['No new hands', 'Duplicate file (already imported)'];

let activeImports = 0;

/** A manual import runs, or ended less than 2 seconds ago. It reports to analytics itself. */
export const isBulkImportActive = () => activeImports > 0;

/** Imports files and folders that the user chose. `source` names the screen where he did. */
export async function runBulkImport(paths: string[], room: string, source: string): Promise<BulkImportResult> {
  analytics.importSession(paths.length, 'manual');
  analytics.importStarted({ source, file_count: paths.length });
  activeImports += 1;
  try {
    const result = await window.ostelvan.watcher.importBulk(paths, room);
    reportResult(result, source);
    return result;
  } catch (error) {
    analytics.importFailed({ source, error_type: 'ipc_error' });
    throw error;
  } finally {
    setTimeout(() => {
      activeImports -= 1;
    }, LINGER_MS);
  }
}

function reportResult(result: BulkImportResult, source: string) {
  if (!result.totalFiles) return analytics.importFailed({ source, error_type: 'no_files' });
  if (!result.successfulImports && hasFailures(result)) {
    return analytics.importFailed({ source, error_type: 'all_files_failed' });
  }
  analytics.importCompleted({
    source,
    successful_imports: result.successfulImports,
    failed_imports: result.failedImports,
    hand_count: importedHands(result),
  });
}

export const importedHands = ({ results }: BulkImportResult) => results.reduce((sum, file) => sum + file.handCount, 0);

const hasFailures = ({ results, errors }: BulkImportResult) =>
  results.some(({ error }) => error && !NOTHING_NEW.includes(error)) || (results.length === 0 && !!errors?.length);
