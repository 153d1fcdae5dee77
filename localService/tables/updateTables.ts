import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Database } from 'better-sqlite3';
import type { SERVICE_FILE_VERSION } from '../../bridge/outside';

/**
 * What has happened to the tables, oldest first. A file keeps the number of the last one that it has had. A released one is
 * never changed: the next change is the next file.
 */
export const TABLE_CHANGES = [
  '001_start.sql',
  '002_solve_ranks.sql',
  '003_played_hands.sql',
  '004_service_name.sql',
  '005_honest_scores.sql',
  '006_drills.sql',
  '007_spot_chats.sql',
  '008_opponents.sql',
  '009_graded_hands.sql',
  '010_drill_play.sql',
  '011_training_plans.sql',
  '012_one_verdict.sql',
  '013_order_of_practice.sql',
  '014_own_name.sql',
  '015_dearest_first.sql',
  '016_prices_anew.sql',
  '017_graded_decisions.sql',
  '018_judged_anew.sql',
  '019_nights_of_play.sql',
] as const satisfies {
  length: typeof SERVICE_FILE_VERSION;
};

/** Brings the tables up to date. A change that breaks off has not happened, and comes again at the next start. */
export function updateTables(state: Database) {
  const readVersion = () => state.pragma('user_version', { simple: true }) as number;
  const version = readVersion();
  if (version > TABLE_CHANGES.length) {
    throw new Error(
      `${state.name} was written by a newer Ostelvan: its tables have version ${version}, this one knows ${TABLE_CHANGES.length}`,
    );
  }
  for (const [place, name] of TABLE_CHANGES.entries()) {
    if (place < version) continue;
    // They lie beside this module, and beside the files that it becomes part of when it is built.
    const change = readFileSync(join(import.meta.dirname, name), 'utf8');
    const changeOnce = state.transaction(() => {
      if (place < readVersion()) return; // another start of the service was quicker
      state.exec(change);
      state.pragma(`user_version = ${place + 1}`);
    });
    changeOnce.immediate();
  }
}
