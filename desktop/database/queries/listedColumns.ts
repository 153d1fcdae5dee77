import type { Connection } from '../connection';

/**
 * The columns of sessions or sittings for a list of them. Their key moments are longer than all else together, and no list
 * shows them.
 */
export const listedColumns = (db: Connection, table: 'sessions' | 'sittings') =>
  db
    .prepare<[], { name: string }>(`SELECT name FROM pragma_table_info('${table}')`)
    .all()
    .map(({ name }) => (name === 'milestones' ? 'NULL AS milestones' : name))
    .join(', ');
