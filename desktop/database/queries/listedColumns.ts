import type { Connection } from '../connection';
import { REMOTE_ID } from './remoteIds';

const INSTEAD: Partial<Record<string, string>> = { milestones: 'NULL AS milestones', remote_id: REMOTE_ID };

/**
 * The columns of sessions or sittings for a list of them. Their key moments are longer than all else together, and no list
 * shows them.
 */
export const listedColumns = (db: Connection, table: 'sessions' | 'sittings') =>
  db
    .prepare<[], { name: string }>(`SELECT name FROM pragma_table_info('${table}')`)
    .all()
    .map(({ name }) => INSTEAD[name] ?? name)
    .join(', ');
