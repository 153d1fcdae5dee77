import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { SERVICE_FILE } from '../../bridge/outside';
import { updateTables } from '../tables/updateTables';

export type State = Database.Database;

/** Opens the one file in which the service keeps everything. */
export function openState(folder: string): State {
  mkdirSync(folder, { recursive: true });
  const state = new Database(join(folder, SERVICE_FILE));
  updateTables(state); // before anything else is written: it refuses the file of a newer version
  state.pragma('journal_mode = WAL');
  state.pragma('synchronous = NORMAL');
  return state;
}
