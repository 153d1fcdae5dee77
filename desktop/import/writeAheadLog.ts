import { setTimeout as wait } from 'node:timers/promises';
import type { DatabaseService } from '../database/databaseService';
import { startThreads } from './threads';

const PAUSE_MS = 50;
/** In pages of 4 KB. Only beyond this the storing thread moves the rest itself, so that the log begins anew. */
const LOG_LIMIT = { storing: 25_000, usual: 1000 };

/**
 * What is stored goes into the write-ahead log first, and from there into the database file. The second half takes a third of
 * the storing thread's time, so during a large import another thread does it. Gives what ends this.
 */
export function moveLogElsewhere(database: DatabaseService) {
  const db = database.getDb();
  const thread = startThreads(1);
  let isStoring = true;
  const limitLog = (pages: number) => void db.pragma(`wal_autocheckpoint = ${pages}`);

  limitLog(LOG_LIMIT.storing);
  const moving = (async () => {
    while (isStoring) {
      await thread.work.moveLog(db.name);
      await wait(PAUSE_MS);
    }
  })().catch(error => console.warn('[WatcherService] The log could not be moved meanwhile (non-fatal):', error));
  return async () => {
    isStoring = false;
    await moving;
    thread.stop();
    limitLog(LOG_LIMIT.usual);
  };
}
