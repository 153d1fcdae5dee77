import type { Connection } from '../connection';

const preference = (key: string) => `(SELECT value FROM preferences WHERE key = '${key}')`;

/** Who gives the ids of the service now: one of its files, to an account. */
export const REMOTE_SOURCE = preference('remote_source');

/** Ids from before their sources were stored belong to the first one that was known. */
export const IS_CURRENT = `COALESCE(remote_source, ${preference('first_remote_source')}) IS ${REMOTE_SOURCE}`;

/**
 * An id of the service, as a column. One that another file gave, or that belongs to another account, counts as none: there it may
 * name something else. Behind all columns of its table, it takes the place of the stored one.
 */
const currentId = (column: string) => `IIF(${IS_CURRENT}, ${column}, NULL) AS ${column}`;
export const REMOTE_ID = currentId('remote_id');
export const CHAT_ID = currentId('chat_id');

export function prepareRemoteIds(db: Connection) {
  const read = db.prepare<[], { source: string | null }>(`SELECT ${REMOTE_SOURCE} AS source`);
  const write = db.prepare<[source: string]>(`
    INSERT INTO preferences (key, value) VALUES ('remote_source', ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value
  `);
  const writeFirst = db.prepare<[source: string]>(
    "INSERT OR IGNORE INTO preferences (key, value) VALUES ('first_remote_source', ?)",
  );

  return {
    /** Null before any was known. */
    getRemoteSource: () => read.get()!.source,
    /** From now on only its ids count. None do for an empty text. */
    setRemoteSource: (source: string) =>
      db.transact(() => {
        write.run(source);
        if (source) writeFirst.run(source);
      }),
  };
}
