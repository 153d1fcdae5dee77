import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import type { Database } from 'better-sqlite3';
import type { Connection } from './connection';
import { isDamage, isDiskFull } from './fileFailures';
import { type prepareSchema, readMigrationLog } from './queries/schema';
import {
  ANALYSIS_INDEX,
  BASE_COLUMNS,
  FACT_INDEXES,
  HAND_INDEXES,
  type IndexPatch,
  type LaterColumn,
  LIBRARY_INDEXES,
  LINE_INDEX,
  LOOSE_BLINDS_INDEX,
  MIGRATED_COLUMNS,
  SITTING_INDEX,
} from './queries/schemaPatches';

type Schema = ReturnType<typeof prepareSchema>;

/**
 * The steps of the schema, oldest first. A released file is never changed: the next change is the next file. By a step that they
 * don't know, older versions see that they must leave a file alone. So a step also asks for a repair that is to run again: it
 * deletes the preference that says "done". Each runs in a transaction, so it begins and commits none itself.
 */
const MIGRATIONS = [
  '001_initial.sql',
  '002_add_favorites_and_tags.sql',
  '003_add_milestones.sql',
  '004_analysis_source.sql',
  '005_add_chat_id.sql',
  '006_add_is_showdown.sql',
  '007_add_session_performance.sql',
  '008_vov_tables.sql',
  '009_line_prefix.sql',
  '010_add_board_texture.sql',
  '011_add_stats_and_backfill.sql',
  '012_intelligence_indexes.sql',
  '013_hero_villain_stats.sql',
  '014_fix_red_line_bb.sql',
  '015_pattern_query_indexes.sql',
  '016_purge_orphan_facts.sql',
  '017_add_source_file_path.sql',
  '018_my_spots_perf_indexes.sql',
  '019_hero_pattern_perf_indexes.sql',
  '020_analyze_spot_fact.sql',
  '021_hero_pattern_ts_covering_indexes.sql',
  '022_session_play_bounds.sql',
  '023_sittings.sql',
  '024_study_analysis.sql',
  '025_vov_classification_failures.sql',
  '026_drop_redundant_spot_fact_indexes.sql',
  '027_session_active_ms.sql',
  '028_session_collections.sql',
  '029_no_action_fact.sql',
  '030_hand_tournament_id.sql',
  '031_hand_cashout_hero.sql',
  '032_dashboard_covering_index.sql',
  '033_hand_tournament_result.sql',
  '034_currencies.sql',
  '035_library_orders.sql',
  '036_library_steps.sql',
  '037_deleted_files.sql',
  '038_remote_source.sql',
  '039_due_results.sql',
  '040_session_days.sql',
  '041_unused_files.sql',
  '042_level_blinds.sql',
  '043_ungraded_hands.sql',
  '044_watched_hands.sql',
  '045_confirmed_ids.sql',
  '046_days_of_old_hands.sql',
  '047_players_at_tables.sql',
  '048_sizes_in_headlines.sql',
  '049_watched_showdowns.sql',
  '050_graded_decisions.sql',
  '051_hands_at_tables.sql',
  '052_tournament_reviews.sql',
  '053_aggression_after_flop.sql',
  '054_decisions_counted.sql',
  '055_deleted_file_sizes.sql',
];

const FOLDERS = [
  join(import.meta.dirname, 'migrations'),
  resolve('desktop/database/migrations'),
  join(dirname(process.execPath), 'resources', 'migrations'),
];

export const hasUnknownMigration = (file: Database) => readMigrationLog(file).some(name => !MIGRATIONS.includes(name));

/**
 * Brings the file up to date. A step and the note that it was made are one transaction: what fails, or is killed, has changed
 * nothing and is tried again at the next start.
 */
export function runMigrations(db: Connection, schema: Schema) {
  schema.createMigrationLog();
  for (const name of MIGRATIONS) {
    if (schema.isMigrationApplied(name)) continue;
    const sql = readMigration(name);
    if (sql === null) {
      console.warn(`[DatabaseService] Migration file not found: ${name}`);
      continue;
    }
    console.info(`[DatabaseService] Running migration: ${name}`);
    try {
      db.transact(() => {
        if (schema.isMigrationApplied(name)) return; // another process was quicker
        applyMigration(db, sql);
        schema.recordMigration(name);
      });
    } catch (error) {
      if (isDiskFull(error) || isDamage(error)) throw error; // half a schema helps nobody
      console.error(`Migration ${name} failed:`, error);
      schema.addMissingColumns(columnsOf(sql)); // without them nothing could be stored in their tables
    }
  }
  ensureColumnsExist(schema);
  ensureIndexesExist(schema);
}

export function readMigration(name: string): string | null {
  const path = FOLDERS.map(folder => join(folder, name)).find(existsSync);
  return path ? readFileSync(path, 'utf8') : null;
}

/**
 * A file that adds columns runs statement by statement: a column that is there already must not keep the next statement
 * from running. Such a file has a ";" only at the end of a statement, and comments only on lines of their own.
 */
function applyMigration(db: Connection, sql: string) {
  if (!sql.includes('ALTER TABLE')) return db.execute(sql);
  const statements = sql.replace(/^--.*$/gm, '').split(';');
  for (const statement of statements.filter(text => text.trim() !== '')) {
    try {
      db.execute(statement);
    } catch (error) {
      if (!String(error).includes('duplicate column name')) throw error;
    }
  }
}

const columnsOf = (sql: string) =>
  [...sql.matchAll(/^ALTER TABLE (\w+) ADD COLUMN (\w+) (.+);$/gm)].map(
    ([, table, column, type]): LaterColumn => [table!, column!, type!],
  );

function ensureColumnsExist(schema: Schema) {
  for (const [table, column] of schema.addMissingColumns([...BASE_COLUMNS, ...MIGRATED_COLUMNS])) {
    // A new file gets this one here too, which is no news.
    if (column !== 'uploaded_hand_count') console.info(`[DB] Added ${column} column to ${table} table`);
  }
}

/** Indexes that reads depend on. Without one they are slow, but they work. */
function ensureIndexesExist(schema: Schema) {
  const ensure = (indexes: IndexPatch[], failure: string) => {
    try {
      indexes.forEach(schema.ensureIndex);
    } catch (error) {
      console.warn(failure, error);
    }
  };

  ensure([SITTING_INDEX], '[DB] Failed to ensure sittings recompute index (non-fatal):');
  ensure([LOOSE_BLINDS_INDEX], '[DB] Failed to ensure loose hands index (non-fatal):');
  ensure([...LIBRARY_INDEXES, ...HAND_INDEXES, ANALYSIS_INDEX], '[DB] Failed to ensure hand indexes (non-fatal):');
  if (!schema.tableExists('spot_fact_v1')) return;
  const hasLines = schema.hasColumn('spot_fact_v1', 'line_prefix');
  ensure(hasLines ? [...FACT_INDEXES, LINE_INDEX] : FACT_INDEXES, '[DB] Failed to ensure VOV indexes (non-fatal):');
}
