/*
 * Passes the events of the import process on to the tray, and each imported file also to the
 * detector of session ends. It keeps no state of its own.
 */
import { countOf } from '../../words/forms';
import type { ImportWorkerClient } from '../processes/importWorkerClient';
import type { SessionEndDetector } from './sessionEnds';
import type { TrayService } from './trayService';

/** What the import process tells reaches the player also where he doesn't see our window. */
export function wireWatcherEvents({ on }: ImportWorkerClient, tray: TrayService, sessionEnds: SessionEndDetector) {
  on('watcher-started', ({ room, filesFound }) => {
    console.log(`[Main] Watcher started for ${room}, found ${filesFound} files`);
    tray.notifyWatcherStarted(room, filesFound);
  });
  on('watcher-stopped', ({ room }) => {
    console.log(`[Main] Watcher stopped for ${room}`);
    tray.notifyWatcherStopped(room);
  });
  on('file-imported', ({ sessionId, filePath, handCount }) => {
    console.log(`[Main] File imported: ${filePath} (${handCount} hands)`);
    sessionEnds.onFileImported(sessionId, filePath);
  });
  on('import-progress', ({ current, total }) => tray.setImportProgress(current, total));
  on('bulk-import-complete', ({ successfulImports, results }) => {
    // Comes before the early return, so the progress also disappears when there is nothing to
    // announce.
    tray.clearImportProgress();
    // Hand counts of 0 and 0 stay silent, 0 and 12 are announced. An empty list stays silent too,
    // since `every` is true for it.
    if (results.every(({ handCount }) => handCount === 0)) return; // copies and other games are no news
    void tray.showNotification({
      title: 'Import Complete',
      body: `${countOf(successfulImports, 'file')} imported successfully`,
    });
  });
  on('watcher-error', ({ room, error }) => {
    console.error(`[Main] Watcher error for ${room}:`, error);
    // An error of a single room is only logged and leaves the tray's watches as they are.
    if (room === 'all') tray.forgetWatches();
  });
}
