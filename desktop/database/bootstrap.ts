import { type Connection, createConnection } from './connection';
import { type DatabaseService, getDatabaseService } from './databaseService';
import { readMigration } from './migrate';
import { preparePlayerEntries } from './queries/playerEntries';
import { prepareSchema } from './queries/schema';
import { BASE_COLUMNS } from './queries/schemaPatches';

/**
 * What the main process has of the database: a connection for the page's settings, which also serves while the rest can't be
 * opened, and the service. Either may be missing, and `failure` says why.
 */
export type MainDatabase = { connection?: Connection; database?: DatabaseService; failure?: Error };

/** Runs before a background process starts, so that those find every table in place. It never fails. */
export function bootstrapMainDatabase(path: string): MainDatabase {
  const connection = createConnection(path);
  try {
    connection.open();
    createBaseTables(connection);
    // They say whether the first run is over. Unreadable, they would send everybody through it again.
    preparePlayerEntries(connection).getAllSettings();
    console.info('Database initialized at:', path);
  } catch (error) {
    console.error('Failed to initialize database:', error);
    return { ...(connection.isReady() && { connection }), failure: error as Error };
  }

  const database = getDatabaseService(path);
  try {
    database.initialize();
    database.endInterruptedAnalyses();
    console.info('[Main] DatabaseService initialized, db ready:', database.isReady());
  } catch (error) {
    console.error('[Main] DatabaseService.initialize() failed:', error);
    if (!database.isReady()) console.error('[Main] CRITICAL: DatabaseService has no db connection after init failure');
    return { connection, database, failure: error as Error };
  }
  return { connection, database };
}

/** The first migration makes the same tables. It finds them there, and the later ones the columns that they add. */
function createBaseTables(connection: Connection) {
  const schema = prepareSchema(connection);
  const baseTables = readMigration('001_initial.sql');
  if (baseTables === null) throw new Error('createBaseTables: 001_initial.sql is missing');
  schema.createSettings();
  connection.execute(baseTables);
  for (const [table, column] of schema.addMissingColumns(BASE_COLUMNS)) {
    console.info(`[DB Migration] Added column ${table}.${column}`);
  }
}
