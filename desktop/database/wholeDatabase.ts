import { rmSync } from 'node:fs';
import type { Connection } from './connection';
import { runMigrations } from './migrate';
import type { prepareIgnoredFiles } from './queries/ignoredFiles';
import { preparePreferences } from './queries/preferences';
import type { prepareSchema } from './queries/schema';
import { prepareWholeDatabase } from './queries/wholeDatabase';
import { type Repair, runRepairs } from './repairs';
import { splitFolderOf } from './splitFolder';

/** What concerns the whole file: it is opened, brought up to date, emptied and closed. */
export function createWholeDatabase(
  db: Connection,
  schema: ReturnType<typeof prepareSchema>,
  repairs: Repair[],
  { rememberFilesOf }: Pick<ReturnType<typeof prepareIgnoredFiles>, 'rememberFilesOf'>,
) {
  const statements = prepareWholeDatabase(db);
  const preferences = preparePreferences(db);

  /** Opens the file, brings its schema up to date and repairs what earlier versions stored. */
  function initialize() {
    db.open();
    runMigrations(db, schema);
    runRepairs(repairs, preferences, schema);
  }

  function removeSlices() {
    try {
      rmSync(splitFolderOf(db.getDb().name), { recursive: true, force: true });
    } catch (error) {
      console.warn('[DatabaseService] Failed to remove split files (non-fatal):', error);
    }
  }

  return {
    initialize,
    ensureReady() {
      if (db.isReady()) return;
      console.info('[DatabaseService] Auto-initializing (db was null)');
      initialize();
    },
    isReady: db.isReady,
    close: db.close,
    /** For services with statements of their own, such as the analytics. */
    connection: db,
    getDb: db.getDb,
    tableExists: schema.tableExists,

    /** Empties the hands and all that follows from them. Rooms, preferences and settings stay. */
    clearAllData() {
      rememberFilesOf();
      statements.deleteImportedData();
      removeSlices();
      console.info('[DatabaseService] Cleared all sessions, hands, and VOV data');
    },

    /** Makes the file what it was on the first day. */
    resetDatabase() {
      statements.dropAllTables();
      removeSlices();
      runMigrations(db, schema);
      schema.createSettings();
      runRepairs(repairs, preferences, schema); // now they have nothing to do: later they would read every hand
      console.info('[DatabaseService] Database has been completely reset');
    },
  };
}
