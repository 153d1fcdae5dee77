import type { Connection } from '../connection';

/** Whatever is written after `changedAtMs` is new. For a deleted file that is when it was deleted. */
type IgnoredFile = { path: string; changedAtMs: number };

/** Files of the player that a watch leaves alone until somebody writes to them. */
export function prepareIgnoredFiles(db: Connection) {
  const rememberUnused = db.prepare<[IgnoredFile]>(
    'INSERT OR REPLACE INTO unused_files (path, changed_at_ms) VALUES (@path, @changedAtMs)',
  );
  // Among the unused files are copies. Their hands are gone now, too.
  const countUnusedAsDeleted = db.prepare<[]>(`
    INSERT OR REPLACE INTO deleted_files (path, deleted_at_ms) SELECT path, changed_at_ms FROM unused_files
  `);
  const forgetUnused = db.prepare<[]>('DELETE FROM unused_files');
  const rememberDeleted = db.prepare<[{ nowMs: number; sessionIds: string | null }]>(`
    INSERT OR REPLACE INTO deleted_files (path, deleted_at_ms)
    SELECT DISTINCT COALESCE(NULLIF(source_file_path, ''), file_path) AS path, @nowMs
    FROM sessions
    WHERE path <> '' AND (@sessionIds IS NULL OR id IN (SELECT value FROM json_each(@sessionIds)))
  `);
  const rememberPaths = db.prepare<[{ nowMs: number; paths: string }]>(`
    INSERT OR REPLACE INTO deleted_files (path, deleted_at_ms) SELECT value, @nowMs FROM json_each(@paths)
  `);
  const readUnused = db.prepare<[], IgnoredFile>('SELECT path, changed_at_ms AS changedAtMs FROM unused_files');
  const readDeleted = db.prepare<[], IgnoredFile>('SELECT path, deleted_at_ms AS changedAtMs FROM deleted_files');
  const byPath = (files: IgnoredFile[]) => new Map(files.map(({ path, changedAtMs }) => [path, changedAtMs]));

  return {
    /** A file that brought no hand of its own. `changedAtMs` is when it was last written to before it was read. */
    rememberUnusedFile: (path: string, changedAtMs: number) => void rememberUnused.run({ path, changedAtMs }),

    /** Called before sessions are deleted. Without ids, all of them are. */
    rememberFilesOf(sessionIds?: number[]) {
      countUnusedAsDeleted.run();
      forgetUnused.run();
      rememberDeleted.run({ nowMs: Date.now(), sessionIds: sessionIds ? JSON.stringify(sessionIds) : null });
    },
    /** Files whose hands were still to come when the player deleted everything. */
    rememberDeletedFiles: (paths: string[]) =>
      void rememberPaths.run({ nowMs: Date.now(), paths: JSON.stringify(paths) }),

    /** The unused files, each with its last change: one that was written to later may have new hands. */
    getUnusedFiles: () => byPath(readUnused.all()),
    getDeletedFiles: () => byPath(readDeleted.all()),
  };
}
