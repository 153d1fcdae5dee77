import type { Handlers } from '../../bridge/requests';

/** The import process does this work. While it is missing, every answer says so. */
const error = 'Watcher service not initialized';

export const watcherHandlers = {
  'watcher:start': async () => ({ success: false, filesFound: 0, error }),
  'watcher:stop': async room => ({ success: false, room, error }),
  'watcher:stopAll': async () => ({ success: false, error }),
  'watcher:scan': async path => ({ path, exists: false, fileCount: 0, files: [], error }),
  'watcher:detectSources': async () => [],
  'watcher:findSourceFolder': async () => null,
  'watcher:import': async filename => ({ success: false, handCount: 0, filename, error }),
  'watcher:importBulk': async ({ length }) => ({
    success: false,
    totalFiles: length,
    successfulImports: 0,
    failedImports: length,
    results: [],
    errors: [error],
  }),
  'watcher:getActive': async () => ({ success: false, watchers: [], error }),
  'watcher:isWatching': async room => ({ success: false, isWatching: false, room, error }),
  'watcher:detectTitle': async () => ({ success: false, error }),
  'watcher:getClassificationProgress': async () => ({ processed: 0, total: 0, active: false }),
} satisfies Partial<Handlers>;
