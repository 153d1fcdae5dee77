import type { Connection } from '../connection';
import { REMOTE_SOURCE } from './remoteIds';

/** Ids of the service are stored together with who gives them now. */
const SETTINGS: Partial<Record<string, string>> = {
  remote_id: `remote_id = ?, remote_source = ${REMOTE_SOURCE}`,
  chat_id: `chat_id = ?, remote_source = ${REMOTE_SOURCE}`,
};

/** An insert whose record must name every one of the columns; the others take their defaults. */
export function prepareInsert<Row>(db: Connection, table: string, columns: readonly (keyof Row & string)[]) {
  const insert = db.prepare<[row: Row]>(`
    INSERT INTO ${table} (${columns.join(', ')}) VALUES (${columns.map(column => `@${column}`).join(', ')})
  `);
  return (row: Row) => Number(insert.run(row).lastInsertRowid);
}

/**
 * Changes the named columns of the row that `key` points to. Names may come from the page, so they are looked up among the
 * table's own columns; one that is not there fails the whole change.
 */
export function prepareUpdate<Row>(
  db: Connection,
  { operation, table, key }: { operation: string; table: string; key: string },
) {
  const readColumns = db.prepare<[], { name: string }>(`SELECT name FROM pragma_table_info('${table}')`);

  return (keyValue: number | string, changes: Partial<Row>) => {
    const names = Object.keys(changes);
    if (names.length === 0) return;
    const changeable = new Set(readColumns.all().map(column => column.name));
    for (const name of ['id', key]) changeable.delete(name);
    for (const name of names) {
      if (!changeable.has(name)) throw new Error(`${operation}: ${table} has no changeable column "${name}"`);
    }
    const settings = names.map(name => SETTINGS[name] ?? `${name} = ?`).join(', ');
    db.prepare(`UPDATE ${table} SET ${settings} WHERE ${key} = ?`).run(...Object.values(changes), keyValue);
  };
}
