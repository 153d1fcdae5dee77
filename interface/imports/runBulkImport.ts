import type { BulkImportResult } from '../../bridge/imports';
import { analytics } from '../analytics';
import { tellFailure } from '../toasts';
import { hasFailures, importedHands } from './bulkResult';

// The events of a manual import may arrive a little after its answer.
const LINGER_MS = 2000;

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
    // Without a single result the import never began, and no event will tell of it.
    if (result.results.length === 0 && result.errors?.[0]) tellFailure(`Import failed: ${result.errors[0]}`);
    return result;
  } catch (error) {
    analytics.importFailed({ source, error_type: 'ipc_error' });
    tellFailure(`Import failed: ${(error as Error).message}`);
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
