import type { AnalysisContainer } from '../../../bridge/requests/analysis';
import type { HandRow } from '../../../bridge/rows';
import type { Connection } from '../connection';

/** Who gives the ids of the service now: one of its files, to an account. */
export const REMOTE_SOURCE = "(SELECT value FROM preferences WHERE key = 'remote_source')";
export const IS_CURRENT = `remote_source IS ${REMOTE_SOURCE}`;

/**
 * An id of the service, as a column. One that another file gave, or that belongs to another account, counts as none: there it may
 * name something else. Behind all columns of its table, it takes the place of the stored one.
 */
const currentId = (column: string) => `IIF(${IS_CURRENT}, ${column}, NULL) AS ${column}`;
export const REMOTE_ID = currentId('remote_id');
export const CHAT_ID = currentId('chat_id');

/**
 * How an id stands to `@source`. It is in doubt when nobody has asked there yet, and when another file gave it to the same account:
 * files can be copied. Null for what belongs to another account.
 */
export type Standing = 'confirmed' | 'in doubt' | null;
const accountOf = (source: string) => `substr(${source}, instr(${source}, ' '))`;
export const isInDoubt = (source: string, now: string) =>
  `${source} IS NOT ${now} AND (coalesce(${source}, '') = '' OR ${accountOf(source)} = ${accountOf(now)})`;
const standing = (source: string) => `CASE
  WHEN ${source} = @source THEN 'confirmed'
  WHEN ${isInDoubt(source, '@source')} THEN 'in doubt'
END AS standing`;

export type IdentifiedHand = Pick<HandRow, 'id' | 'room' | 'tournament_id' | 'hand_id'> & {
  /** The service's id of the hand, or of the chat about it. */
  remote_id: string;
  standing: Standing;
};
export type IdentifiedContainer = AnalysisContainer & Pick<IdentifiedHand, 'remote_id' | 'standing'>;

/** With the columns by which their rows are found. */
const TABLES = { sessions: 'id', sittings: 'id', hands: 'id', hand_analysis: 'hand_id' };
type IdTable = keyof typeof TABLES;

export function prepareRemoteIds(db: Connection) {
  const read = db.prepare<[], { source: string | null }>(`SELECT ${REMOTE_SOURCE} AS source`);
  const write = db.prepare<[source: string]>(`
    INSERT INTO preferences (key, value) VALUES ('remote_source', ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value
  `);
  const writeRows = Object.fromEntries(
    Object.entries(TABLES).map(([table, key]) => [
      table,
      db.prepare<[source: string | null, ids: string]>(
        `UPDATE ${table} SET remote_source = ? WHERE ${key} IN (SELECT value FROM json_each(?))`,
      ),
    ]),
  );

  const HAND = `hands.id, room, tournament_id, hands.hand_id`;
  // Ids of earlier versions were shorter. Among the others the last by its letters is the newest.
  const readNewest = db.prepare<[{ source: string }], IdentifiedHand>(`
    SELECT ${HAND}, remote_id, ${standing('remote_source')} FROM hands
    WHERE length(remote_id) = 16 AND remote_source = @source ORDER BY remote_id DESC LIMIT 1
  `);
  const readContainers = db.prepare<[{ source: string }], IdentifiedContainer>(`
    SELECT kind, id, remote_id, ${standing('remote_source')} FROM (
      SELECT 'session' AS kind, id, remote_id, remote_source, synced_at FROM sessions
      UNION ALL SELECT 'sitting', id, remote_id, remote_source, synced_at FROM sittings
    ) WHERE remote_id IS NOT NULL ORDER BY synced_at DESC
  `);
  const readHands = db.prepare<[{ source: string; remote_id: string; id: number; limit: number }], IdentifiedHand>(`
    SELECT ${HAND}, remote_id, ${standing('remote_source')} FROM hands
    WHERE (remote_id, id) > (@remote_id, @id) ORDER BY remote_id, id LIMIT @limit
  `);
  const readChats = db.prepare<[{ source: string; handIds: string }], IdentifiedHand>(`
    SELECT ${HAND}, chat_id AS remote_id, ${standing('hand_analysis.remote_source')}
    FROM hands JOIN hand_analysis ON hand_analysis.hand_id = hands.id
    WHERE hands.id IN (SELECT value FROM json_each(@handIds)) AND chat_id IS NOT NULL
  `);

  const findContainers = db.prepare<[{ remoteId: string }], AnalysisContainer>(`
    SELECT 'session' AS kind, id FROM sessions WHERE remote_id = @remoteId AND ${IS_CURRENT}
    UNION ALL SELECT 'sitting', id FROM sittings WHERE remote_id = @remoteId AND ${IS_CURRENT}
  `);

  return {
    /** What the service means by the id of a session. */
    findRemoteContainers: (remoteId: string) => findContainers.all({ remoteId }),
    /** Null before any was known. */
    getRemoteSource: () => read.get()!.source,
    /** From now on only its ids count. None do for an empty text. */
    setRemoteSource: (source: string) => void write.run(source),
    /** Says where the ids of these rows have come from. */
    setSourceOf: (table: IdTable, ids: number[], source: string | null) =>
      void writeRows[table]!.run(source, JSON.stringify(ids)),

    /** The hand to which the source has given its last id. */
    getNewestRemoteHand: (source: string) => readNewest.get({ source }) ?? null,
    /** What was sent last comes first. */
    getIdentifiedContainers: (source: string) => readContainers.all({ source }),
    /** For a walk through all hands that have an id. */
    getIdentifiedHands: (source: string, after: Pick<IdentifiedHand, 'remote_id' | 'id'> | null, limit: number) =>
      readHands.all({ source, remote_id: after?.remote_id ?? '', id: after?.id ?? 0, limit }),
    getIdentifiedChats: (source: string, handIds: number[]) =>
      readChats.all({ source, handIds: JSON.stringify(handIds) }),
  };
}
