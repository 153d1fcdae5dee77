import { createConnection } from './connection';
import { runMigrations } from './migrate';
import { prepareHandLibrary } from './queries/handLibrary';
import { prepareHands } from './queries/hands';
import { preparePreferences } from './queries/preferences';
import { prepareSchema } from './queries/schema';
import { prepareSessions } from './queries/sessions';

/** The local database of one process: its connection, and every read and write of it under one roof. */
export type DatabaseService = ReturnType<typeof createDatabaseService>;

let service: DatabaseService | null = null;

/** The process's one service. The first call makes it and names the file; nothing is opened yet. */
export function getDatabaseService(path: string): DatabaseService {
  service ??= createDatabaseService(path);
  return service;
}

export function createDatabaseService(path: string) {
  const db = createConnection(path);
  const schema = prepareSchema(db);

  /** Opens the file and brings it up to date. */
  function initialize() {
    db.open();
    runMigrations(db, schema);
  }

  return {
    initialize,
    ensureReady() {
      if (db.isReady()) return;
      console.info('[DatabaseService] Auto-initializing (db was null)');
      initialize();
    },
    isReady: db.isReady,
    /** For services with statements of their own, such as the analytics. */
    connection: db,
    getDb: db.getDb,
    close: db.close,
    tableExists: schema.tableExists,

    ...preparePreferences(db),
    ...prepareSessions(db),
    ...prepareHands(db),
    ...prepareHandLibrary(db),
  };
}
