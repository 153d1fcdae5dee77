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
  'hands',
  'sessions',
  'sittings',
  'vov_classification_failures',
];

const OTHER_TABLES = [
  'room_configs',
  'preferences',
  'settings',
  'dim_spot_type',
  'dim_hand_class',
  'dim_board_class',
  'dim_size_bucket',
  'dim_stack_bucket',
  'dim_pot_family',
  'dim_action',
  'dim_street',
  'dim_position',
  '_migrations',
];

/** What empties the database, wholly or in part. */
export function prepareWholeDatabase(db: Connection, tableExists: (name: string) => boolean) {
  /**
   * All or nothing. Foreign keys are off meanwhile: they make SQLite look at each row, a minute instead of two seconds at a
   * million hands, and every table that refers to one of these is among them. The disk space comes back when SQLite next
   * empties its log, at the latest when the program ends.
   */
  function forEachTable(tables: string[], statement: (table: string) => string) {
    const connection = db.getDb();
    connection.pragma('foreign_keys = OFF');
    try {
      db.transact(() => {
        for (const table of tables.filter(tableExists)) db.execute(statement(table));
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
    deleteImportedData: () => forEachTable(IMPORTED_DATA, table => `DELETE FROM ${table}`),
    dropAllTables: () => forEachTable([...IMPORTED_DATA, ...OTHER_TABLES], table => `DROP TABLE ${table}`),
  };
}
