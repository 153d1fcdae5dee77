import type { Connection } from '../connection';

/** The player's own files whose hands he has deleted, and when. */
export function prepareDeletedFiles(db: Connection) {
  const remember = db.prepare<[{ nowMs: number; sessionIds: string | null }]>(`
    INSERT OR REPLACE INTO deleted_files (path, deleted_at_ms)
    SELECT DISTINCT COALESCE(NULLIF(source_file_path, ''), file_path) AS path, @nowMs
    FROM sessions
    WHERE path <> '' AND (@sessionIds IS NULL OR id IN (SELECT value FROM json_each(@sessionIds)))
  `);
  const read = db.prepare<[], { path: string; deleted_at_ms: number }>('SELECT path, deleted_at_ms FROM deleted_files');

  return {
    /** Before the sessions go. Without ids these are all of them. */
    rememberFilesOf(sessionIds?: number[]) {
      remember.run({ nowMs: Date.now(), sessionIds: sessionIds ? JSON.stringify(sessionIds) : null });
    },
    getDeletedFiles: () => new Map(read.all().map(file => [file.path, file.deleted_at_ms])),
  };
}
