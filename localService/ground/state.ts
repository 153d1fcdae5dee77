import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { SERVICE_FILE } from '../../bridge/outside';

export type State = Database.Database;

/** Opens the one file in which the service keeps everything. Each subject makes its own tables in it. */
export function openState(folder: string): State {
  mkdirSync(folder, { recursive: true });
  const state = new Database(join(folder, SERVICE_FILE));
  state.pragma('journal_mode = WAL');
  state.pragma('synchronous = NORMAL');
  return state;
}
