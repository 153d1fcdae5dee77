/*
 * Reads, inserts and updates the rows of sessions, and corrects the game that a session is stored
 * with. Lookups by id, local id, hash or path share one query shape, while the filtered list
 * builds its SQL for each call. Changes go through rowWrites, which checks column names and notes
 * the source of a new remote_id. When a reread changes the game, the session's hands are also
 * detached from their sittings.
 */
import type { SessionFilter } from '../../../bridge/requests/db';
import type { SessionRow } from '../../../bridge/rows';
import type { Connection } from '../connection';
import { type Conditions, conditionsOf } from './conditions';
import { listedColumns } from './listedColumns';
import { REMOTE_ID } from './remoteIds';
import { prepareInsert, prepareUpdate } from './rowWrites';

/**
 * The literal names are kept and checked against SessionRow, and NewSession is derived from them:
 * a name added here is inserted and also becomes mandatory for callers.
 */
const NEW_SESSION_COLUMNS = [
  'local_id',
  'remote_id',
  'filename',
  'file_path',
  'file_hash',
  'title',
  'room',
  'game_type',
  'stakes',
  'hand_count',
  'vpip_hands',
  'hero_win_loss_bb',
  'vpip_pct',
  'pfr_pct',
  'three_bet_pct',
  'aggression',
  'session_start',
  'session_end',
  'sync_status',
  'synced_at',
] as const satisfies (keyof SessionRow)[];

/** Null where a caller leaves them out. */
const OPTIONAL_COLUMNS = ['source_file_path', 'currency'] as const satisfies (keyof SessionRow)[];

export type NewSession = Pick<SessionRow, (typeof NEW_SESSION_COLUMNS)[number]> &
  Partial<Pick<SessionRow, (typeof OPTIONAL_COLUMNS)[number]>>;

const CONDITIONS: Conditions<SessionFilter> = {
  room: room => ['room = ?', room],
  sync_status: status => ['sync_status = ?', status],
  // A session without a session_start fails this comparison, so it drops out once a start date is
  // given.
  startDate: date => ['session_start >= ?', date],
  endDate: date => ['session_end <= ?', date],
  // better-sqlite3 does not bind booleans, hence 1 or 0.
  analysis_complete: isComplete => ['analysis_complete = ?', Number(isComplete)],
};

/** The imported files. */
export function prepareSessions(db: Connection) {
  // The column becomes part of the SQL text, so it must be a fixed name and not input. Ordering by
  // id makes get answer the oldest row when several share a value.
  const readBy = (column: keyof SessionRow) =>
    db.prepare<[value: number | string], SessionRow>(
      `SELECT *, ${REMOTE_ID} FROM sessions WHERE ${column} = ? ORDER BY id`,
    );
  const byId = readBy('id');
  const byLocalId = readBy('local_id');
  const byFileHash = readBy('file_hash');
  const byFilePath = readBy('file_path');
  const bySourceFilePath = readBy('source_file_path');
  // UNION drops duplicates, and the comparisons with '' drop nulls as well as empty paths.
  const readPaths = db.prepare<[], { path: string }>(`
    SELECT file_path AS path FROM sessions WHERE file_path <> ''
    UNION
    SELECT source_file_path FROM sessions WHERE source_file_path <> ''
  `);
  // A missing file_hash is what marks an import as unfinished.
  const readIncomplete = db.prepare<[], { path: string }>(
    "SELECT COALESCE(source_file_path, file_path) AS path FROM sessions WHERE file_hash IS NULL AND path <> ''",
  );
  // IS gives 0 for a null status, where = would give null. Hands with 'complete', null and null
  // count as 3 in total and 1 analyzed; a session without hands gives 0 and 0.
  const countHands = db.prepare<[id: number], { totalHands: number; analyzedHands: number }>(`
    SELECT COUNT(*) AS totalHands, COALESCE(SUM(analysis_status IS 'complete'), 0) AS analyzedHands
    FROM hands
    WHERE session_id = ?
  `);
  // The first hand by id with valid JSON decides: blinds of 0.5 and 1 become '0.5/1'. IS NOT
  // compares nulls as values, so a session that already matches is not touched and the statement
  // reports 0 changes, which updateSessionGame relies on.
  const rereadGame = db.prepare<[id: number]>(`
    UPDATE sessions SET (game_type, stakes, currency) = (first.game_type, first.stakes, first.currency)
    FROM (
      SELECT
        session_id,
        raw_data ->> '$.header.gametype' AS game_type,
        (raw_data ->> '$.header.sb') || '/' || (raw_data ->> '$.header.bb') AS stakes,
        raw_data ->> '$.header.currency' AS currency
      FROM hands
      WHERE session_id = ? AND json_valid(raw_data)
      ORDER BY id
      LIMIT 1
    ) AS first
    WHERE sessions.id = session_id
      AND (sessions.game_type, sessions.stakes, sessions.currency) IS NOT (first.game_type, first.stakes, first.currency)
  `);
  const leaveSittings = db.prepare<[id: number]>('UPDATE hands SET sitting_id = NULL WHERE session_id = ?');
  const insert = prepareInsert<SessionRow>(db, 'sessions', [...NEW_SESSION_COLUMNS, ...OPTIONAL_COLUMNS]);

  return {
    getSessions(filter: SessionFilter = {}): SessionRow[] {
      const { sql, values } = conditionsOf(filter, CONDITIONS);
      const read = db.prepare<unknown[], SessionRow>(`
        SELECT ${filter.withoutMilestones ? listedColumns(db, 'sessions') : `*, ${REMOTE_ID}`} FROM sessions WHERE ${sql}
        ORDER BY session_start DESC, id DESC LIMIT ? OFFSET ?
      `);
      // The values follow the order of the placeholders. SQLite takes a limit of -1 as none, and
      // || gives a limit of 0 the same meaning.
      return read.all(...values, filter.limit || -1, filter.offset || 0);
    },

    getSession: (id: number) => byId.get(id) ?? null,
    getSessionByLocalId: (localId: string) => byLocalId.get(localId) ?? null,
    /** The importer's test for a file that is known under another name. */
    getSessionByFileHash: (md5: string) => byFileHash.get(md5) ?? null,
    /** The importer's test for a file that grew. */
    getSessionByFilePath: (path: string) => byFilePath.get(path) ?? null,
    getSessionBySourceFilePath: (path: string) => bySourceFilePath.get(path) ?? null,
    // The same statement as above, but with all sessions of that source file instead of the
    // oldest.
    getSessionsBySourceFilePath: (path: string) => bySourceFilePath.all(path),
    getSessionHandStats: (id: number) => countHands.get(id)!,
    /** Of the player's own files, those whose import was cut off. */
    getIncompleteFilePaths: () => new Set(readIncomplete.all().map(row => row.path)),
    getKnownSessionFilePaths: () => new Set(readPaths.all().map(row => row.path)),

    // A named parameter without a value makes better-sqlite3 throw, so the optional columns start
    // as null and the session's own values, spread later, replace them.
    insertSession: (session: NewSession) =>
      insert({ source_file_path: null, currency: null, ...session } as SessionRow),
    /** After its hands were read again: what the first of them says is played. Hands of another game leave their sittings. */
    updateSessionGame(id: number) {
      // Hands are detached only if the game really changed; otherwise every reread would undo
      // their sittings. Detached cash hands with a time are found again by
      // getSessionsWithLooseHands, unless the session is a collection.
      if (rereadGame.run(id).changes > 0) leaveSittings.run(id);
    },
    updateSession: prepareUpdate<SessionRow>(db, { operation: 'updateSession', table: 'sessions', key: 'id' }),
  };
}
