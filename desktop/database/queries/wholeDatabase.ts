import type { Connection } from '../connection';

/** The hands and all that follows from them. Rooms, preferences, settings and dictionaries stay. */
const IMPORTED_DATA = [
  'hero_vs_villain_stats_v1',
  'player_cohort_v1',
  'player_stats_v1',
  'spot_fact_v1',
  'no_action_fact_v1',
  'hand_fact_v1',
  'cohort_def_v1',
  'hand_analysis',
  'due_analyses',
  'hands',
  'sessions',
  'sittings',
  'vov_classification_failures',
];

/** What empties the database, wholly or in part. */
export function prepareWholeDatabase(db: Connection) {
  const readTables = db.prepare<[], { name: string }>(`
    SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite\\_%' ESCAPE '\\'
  `);

  /**
   * All or nothing. Foreign keys are off meanwhile: they make SQLite look at each row, a minute instead of two seconds at a
   * million hands, and every table that refers to one of these is among them. The disk space comes back when SQLite next
   * empties its log, at the latest when the program ends.
   */
  function forEachTable(isMeant: (table: string) => boolean, statement: (table: string) => string) {
    const connection = db.getDb();
    connection.pragma('foreign_keys = OFF');
    try {
      db.transact(() => {
        const tables = readTables.all().map(({ name }) => name);
        for (const table of tables.filter(isMeant)) db.execute(statement(table));
      });
    } finally {
      connection.pragma('foreign_keys = ON');
    }
    try {
      db.execute('VACUUM');
    } catch (error) {
      console.warn('[DatabaseService] Failed to give disk space back (non-fatal):', error);
    }
  }

  return {
    deleteImportedData: () =>
      forEachTable(
        table => IMPORTED_DATA.includes(table),
        table => `DELETE FROM ${table}`,
      ),
    dropAllTables: () =>
      forEachTable(
        () => true,
        table => `DROP TABLE ${table}`,
      ),
  };
}
