import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { SERVICE_FILE } from '../../bridge/outside';
import { updateTables } from '../tables/updateTables';

export type State = Database.Database;

/**
 * For want of room nothing has failed: it is to be done later. Whoever notices in the middle of his work lets the service end with
 * this error, and its next start goes on with all that was left.
 */
export const isDiskFull = (error: unknown) =>
  /^SQLITE_(FULL|IOERR_SHM)/.test(String((error as { code?: unknown } | null)?.code));

/** Opens the one file in which the service keeps everything. */
export function openState(folder: string): State {
  mkdirSync(folder, { recursive: true });
  const state = new Database(join(folder, SERVICE_FILE));
  updateTables(state); // before anything else is written: it refuses the file of a newer version
  state.pragma('journal_mode = WAL');
  state.pragma('synchronous = NORMAL');
  return state;
}
