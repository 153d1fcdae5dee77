import { createCollections } from './collections';
import { createConnection } from './connection';
import { createDashboardTotals } from './dashboardTotals';
import { createDeletes } from './deletes';
import { runMigrations } from './migrate';
import { prepareAnalyses } from './queries/analyses';
import { prepareHandLibrary } from './queries/handLibrary';
import { prepareHands } from './queries/hands';
import { preparePerformance } from './queries/performance';
import { preparePreferences } from './queries/preferences';
import { prepareRoomConfigs } from './queries/roomConfigs';
import { prepareSchema } from './queries/schema';
import { prepareSessions } from './queries/sessions';
import { prepareWholeDatabase } from './queries/wholeDatabase';
import { createRepairs, runRepairs } from './repairs';
import { createSessionStats } from './sessionStats';
import { createSittings } from './sittings';
import { createTournaments } from './tournaments';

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
  const preferences = preparePreferences(db);
  const sessionStats = createSessionStats(db);
  const sittings = createSittings(db, schema);
  const collections = createCollections(db, sittings);
  const tournaments = createTournaments(db);
  const wholeDatabase = prepareWholeDatabase(db);
  const repairs = createRepairs(db, { ...sessionStats, ...sittings, ...collections, ...tournaments });

  /** Opens the file, brings its schema up to date and repairs what earlier versions stored. */
  function initialize() {
    db.open();
    runMigrations(db, schema);
    runRepairs(repairs, preferences, schema);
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
      wholeDatabase.deleteImportedData();
      console.info('[DatabaseService] Cleared all sessions, hands, and VOV data');
    },

    /** Makes the file what it was on the first day. */
    resetDatabase() {
      wholeDatabase.dropAllTables();
      runMigrations(db, schema);
      schema.createSettings();
      runRepairs(repairs, preferences, schema); // now they have nothing to do: later they would read every hand
      console.info('[DatabaseService] Database has been completely reset');
    },

    ...preferences,
    ...prepareSessions(db),
    ...prepareHands(db),
    ...prepareHandLibrary(db),
    ...prepareAnalyses(db),
    ...prepareRoomConfigs(db),
    ...preparePerformance(db),
    ...createDashboardTotals(db),
    ...sittings,
    ...collections,
    ...tournaments,
    ...createDeletes(db, path, { ...schema, ...sessionStats, ...sittings }),
    updateSessionStats: sessionStats.updateSessionStats,
    addToSessionStyle: sessionStats.addToSessionStyle,
  };
}
