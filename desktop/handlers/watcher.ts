/*
 * Answers the page's requests about watching, scanning and importing hand files. Most of them are
 * passed by name to the import process through `imports()`, while looking for sources and titles
 * uses other helpers. `orAnswer` takes the work, a function that builds the answer for a failure,
 * and a label for the log. The failure answers keep the fields of the good ones, so the page reads
 * both in the same way.
 */
import { homedir } from 'node:os';
import type { Handlers } from '../../bridge/requests';
import { isFolder } from '../import/handFiles';
import { detectHandHistorySources, findSourceFolder } from '../import/handHistorySources';
import type { Services } from '../services';
import { orAnswer } from './answers';

/** The import process does this work. Whatever goes wrong, the page gets an answer that says so. */
export function watcherHandlers(services: Services) {
  // Looks the service up at each request, because it may be set after the handlers are made.
  function imports() {
    // Throws so that a missing service takes the same way as any other failure. Call it inside the
    // work given to `orAnswer`, as a throw outside would not become an answer.
    if (!services.imports) throw new Error('Watcher service not initialized');
    return services.imports;
  }

  // The failure functions get the error first and then the arguments of the request. That is how
  // the room or filename gets back into the answer, and how a failed bulk import of 3 paths
  // reports 3 files in total and 3 failed.
  return {
    'watcher:start': orAnswer(
      (room, folderPath, isResumed) => imports().call('startWatching', room, folderPath, isResumed),
      error => ({ success: false, filesFound: 0, error }),
      '[IPC] Error starting watcher:',
    ),
    'watcher:stop': orAnswer(
      async room => ({ success: await imports().call('stopWatching', room), room }),
      (error, room) => ({ success: false, room, error }),
      '[IPC] Error stopping watcher:',
    ),
    'watcher:stopAll': orAnswer(
      async () => {
        // Awaited, so success is told only after the import process has answered.
        await imports().call('stopAll');
        return { success: true };
      },
      error => ({ success: false, error }),
      '[IPC] Error stopping all watchers:',
    ),
    'watcher:getActive': orAnswer(
      async () => ({ success: true, watchers: await imports().call('getActiveWatchers') }),
      error => ({ success: false, watchers: [], error }),
      '[IPC] Error getting active watchers:',
    ),
    'watcher:isWatching': orAnswer(
      async room => ({ success: true, isWatching: await imports().call('isWatching', room), room }),
      (error, room) => ({ success: false, isWatching: false, room, error }),
      '[IPC] Error checking watcher status:',
    ),

    'watcher:scan': orAnswer(
      async folderPath => {
        // Only a tilde at the very start is replaced: with the home folder /home/me, "~/hands"
        // becomes "/home/me/hands". The answer carries this full path, but after a failure it
        // carries the path as the page sent it.
        const path = folderPath.replace(/^~/, homedir());
        // A path that is no folder is an ordinary answer without `error`, and the import process
        // isn't asked.
        if (!(await isFolder(path))) return { path, exists: false, fileCount: 0, files: [] };
        // The number shown comes from the scan itself and not from the length of `files`.
        const { files, count } = await imports().call('scanFolder', path);
        return { path, exists: true, fileCount: count, files };
      },
      (error, path) => ({ path, exists: false, fileCount: 0, files: [], error }),
      '[IPC] Error scanning folder:',
    ),
    'watcher:import': orAnswer(
      (filePath, room) => imports().call('importFile', filePath, room),
      (error, filename) => ({ success: false, handCount: 0, filename, error }),
      '[IPC] Error importing file:',
    ),
    'watcher:importBulk': orAnswer(
      (paths, room) => imports().call('importFiles', paths, room),
      (error, { length }) => ({
        success: false,
        totalFiles: length,
        successfulImports: 0,
        failedImports: length,
        results: [],
        errors: [error],
      }),
      '[IPC] Error importing files:',
    ),
    'watcher:getClassificationProgress': async () =>
      services.imports?.getClassificationProgress() ?? { processed: 0, total: 0, active: false },

    'watcher:detectSources': orAnswer(
      detectHandHistorySources,
      () => [],
      '[IPC] Error detecting hand history sources:',
    ),
    // In its own process: with many thousands of files it would hold up the requests of the screen that asks.
    'watcher:detectSourceFolders': orAnswer(
      () => imports().call('detectSourceFolders'),
      () => [],
      '[IPC] Error detecting hand history folders:',
    ),
    'watcher:findSourceFolder': orAnswer(findSourceFolder, () => null, '[IPC] Error finding source folder:'),

    'watcher:detectTitle': orAnswer(
      sessionId => {
        // This channel needs `titles` and not `imports`, so it has a check of its own.
        if (!services.titles) throw new Error('Watcher service not initialized');
        return services.titles.detectTitle(sessionId);
      },
      error => ({ success: false, error }),
      '[IPC] Error detecting title:',
    ),
  } satisfies Partial<Handlers>;
}
