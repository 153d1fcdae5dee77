import type { AnalysisContainer } from '../../../bridge/requests/analysis';
import type { HandRow } from '../../../bridge/rows';
import type { Connection } from '../connection';

/** Who gives the ids of the service now: one of its files, to an account. */
export const REMOTE_SOURCE = "(SELECT value FROM preferences WHERE key = 'remote_source')";

export const IS_CURRENT = `remote_source IS ${REMOTE_SOURCE}`;

const accountOf = (source: string) => `substr(${source}, instr(${source}, ' '))`;
/**
 * Whether an id may have come from `@source` although it doesn't count: nobody has asked the service about it yet, or another file
 * gave it to the same account. Files can be copied.
 */
const isInDoubt = (source = 'remote_source') =>
  `(coalesce(${source}, '') = '' OR (${source} <> @source AND ${accountOf(source)} = ${accountOf('@source')}))`;

/**
 * An id of the service, as a column. One that another file gave, that belongs to another account or is in doubt counts as none: there
 * it may name something else. Behind all columns of its table, it takes the place of the stored one.
 */
const currentId = (column: string) => `IIF(${IS_CURRENT}, ${column}, NULL) AS ${column}`;
export const REMOTE_ID = currentId('remote_id');
export const CHAT_ID = currentId('chat_id');

/** A hand with the service's id that is stored for it, whether that counts or not. */
export type IdentifiedHand = Pick<HandRow, 'id' | 'room' | 'tournament_id' | 'hand_id'> & { remote_id: string };
export type IdentifiedChat = Omit<IdentifiedHand, 'remote_id'> & { chat_id: string };
export type IdentifiedContainer = AnalysisContainer & { remote_id: string };

const TABLES = [
  ['sessions', 'remote_id'],
  ['sittings', 'remote_id'],
  ['hands', 'remote_id'],
  ['hand_analysis', 'chat_id'],
] as const;
type IdTable = (typeof TABLES)[number][0];

export function prepareRemoteIds(db: Connection) {
  const read = db.prepare<[], { source: string | null }>(`SELECT ${REMOTE_SOURCE} AS source`);
  const write = db.prepare<[source: string]>(`
    INSERT INTO preferences (key, value) VALUES ('remote_source', ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value
  `);
  // Compared in this way, a column is looked up in its index.
  const doubt = TABLES.map(([table, column]) =>
    db.prepare(`UPDATE ${table} SET remote_source = NULL WHERE ${column} > '' AND ${IS_CURRENT}`),
  );
  const confirm = Object.fromEntries(
    TABLES.map(([table]) => [
      table,
      db.prepare<[source: string, ids: string]>(`
        UPDATE ${table} SET remote_source = ?
        WHERE ${table === 'hand_analysis' ? 'hand_id' : 'id'} IN (SELECT value FROM json_each(?))
      `),
    ]),
  );
  // Ids of earlier versions were shorter. Among the others the last by its letters is the newest.
  const readNewest = db.prepare<[], IdentifiedHand>(`
    SELECT id, room, tournament_id, hand_id, remote_id FROM hands
    WHERE length(remote_id) = 16 AND ${IS_CURRENT} ORDER BY remote_id DESC LIMIT 1
  `);
  const readContainers = db.prepare<[{ source: string }], IdentifiedContainer>(`
    SELECT kind, id, remote_id FROM (
      SELECT 'session' AS kind, id, remote_id, remote_source, synced_at FROM sessions
      UNION ALL SELECT 'sitting', id, remote_id, remote_source, synced_at FROM sittings
    ) WHERE remote_id IS NOT NULL AND ${isInDoubt()} ORDER BY synced_at DESC
  `);
  const readHands = db.prepare<
    [{ remote_id: string; id: number; limit: number; source: string }],
    IdentifiedHand & { is_in_doubt: 0 | 1 }
  >(`
    SELECT id, room, tournament_id, hand_id, remote_id, ${isInDoubt()} AS is_in_doubt FROM hands
    WHERE (remote_id, id) > (@remote_id, @id) ORDER BY remote_id, id LIMIT @limit
  `);
  const readChats = db.prepare<[{ handIds: string; source: string }], IdentifiedChat>(`
    SELECT hands.id, room, tournament_id, hands.hand_id, chat_id
    FROM hands JOIN hand_analysis ON hand_analysis.hand_id = hands.id
    WHERE hands.id IN (SELECT value FROM json_each(@handIds)) AND chat_id IS NOT NULL
      AND ${isInDoubt('hand_analysis.remote_source')}
  `);

  return {
    /** Null before any was known. */
    getRemoteSource: () => read.get()!.source,
    /** From now on only its ids count. None do for an empty text. */
    setRemoteSource: (source: string) => void write.run(source),
    /** The ids that count are in doubt from now on, and nobody gives any. */
    doubtRemoteIds: () =>
      db.transact(() => {
        for (const statement of doubt) statement.run();
        write.run('');
      }),
    /** The ids that these rows have come from there. */
    confirmRemoteIds: (table: IdTable, ids: number[], source: string) =>
      void confirm[table]!.run(source, JSON.stringify(ids)),

    /** The hand whose id was given last, of those that count. */
    getNewestRemoteHand: () => readNewest.get() ?? null,
    /** What was sent last comes first. */
    getDoubtfulContainers: (source: string) => readContainers.all({ source }),
    /** For a walk through all hands with an id, in slices: among many that count there may be few in doubt. */
    getIdentifiedHands: (source: string, after: Pick<IdentifiedHand, 'remote_id' | 'id'> | null, limit: number) =>
      readHands.all({ source, remote_id: after?.remote_id ?? '', id: after?.id ?? 0, limit }),
    getDoubtfulChats: (source: string, handIds: number[]) =>
      readChats.all({ source, handIds: JSON.stringify(handIds) }),
  };
}
