import type { Database } from 'better-sqlite3';
import type { Connection } from '../connection';
import type { IndexPatch, LaterColumn } from './schemaPatches';

/** The tables themselves: which there are, which steps made them, and what a file still lacks. */
export function prepareSchema(db: Connection) {
  const findTable = db.prepare<[name: string]>("SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = ?");
  const readColumns = db.prepare<[table: string], { name: string }>('SELECT name FROM pragma_table_info(?)');
  const findMigration = db.prepare<[name: string]>('SELECT 1 FROM _migrations WHERE name = ?');
  const recordMigration = db.prepare<[name: string]>('INSERT OR IGNORE INTO _migrations (name) VALUES (?)');

  const tableExists = (name: string) => db.isReady() && findTable.get(name) !== undefined;
  const hasColumn = (table: string, column: string) => readColumns.all(table).some(({ name }) => name === column);

  return {
    tableExists,
    hasColumn,

    createMigrationLog: () =>
      db.execute(`
        CREATE TABLE IF NOT EXISTS _migrations (
          name TEXT PRIMARY KEY,
          applied_at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP
        )
      `),
    isMigrationApplied: (name: string) => findMigration.get(name) !== undefined,
    recordMigration: (name: string) => void recordMigration.run(name),

    /** The page's settings. No migration makes this table. */
    createSettings: () => db.execute('CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value TEXT NOT NULL)'),

    /** Adds what is missing, and answers what it added. One column that can't be added doesn't keep the others out. */
    addMissingColumns(columns: readonly LaterColumn[]): LaterColumn[] {
      return columns.filter(([table, column, type]) => {
        if (!tableExists(table) || hasColumn(table, column)) return false;
        try {
          db.execute(`ALTER TABLE ${table} ADD COLUMN ${column} ${type}`);
          return true;
        } catch (error) {
          console.warn(`[DB] Failed to add ${column} column to ${table} table (non-fatal):`, error);
          return false;
        }
      });
    },

    ensureIndex: ([name, table, columns, onlyWhere]: IndexPatch) =>
      db.execute(
        `CREATE INDEX IF NOT EXISTS ${name} ON ${table} (${columns}) ${onlyWhere ? `WHERE ${onlyWhere}` : ''}`,
      ),
  };
}

/** What a file says of itself before it is used. Without a log it is new, or from one of the first versions. */
export function readMigrationLog(file: Database): string[] {
  const log = file.prepare("SELECT 1 FROM sqlite_schema WHERE name = '_migrations'").get();
  return log ? (file.prepare('SELECT name FROM _migrations').pluck().all() as string[]) : [];
}
