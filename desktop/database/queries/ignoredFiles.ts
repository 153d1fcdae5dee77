import { statSync } from 'node:fs';
import type { Connection } from '../connection';

/** Whatever is written after `changedAtMs` is new. For a deleted file that is when it was deleted. */
type FileAt = { path: string; changedAtMs: number };
/** While it has this size, a deleted file has nothing new either. Null when nobody knows it. */
export type IgnoredFile = FileAt & { size: number | null };

/** Files of the player that a watch leaves alone until somebody writes to them. */
export function prepareIgnoredFiles(db: Connection) {
  const rememberUnused = db.prepare<[FileAt]>(
    'INSERT OR REPLACE INTO unused_files (path, changed_at_ms) VALUES (@path, @changedAtMs)',
  );
  const forgetUnused = db.prepare<[]>('DELETE FROM unused_files');
  // Among the unused files are copies. Their hands are gone now, too.
  const findFilesOf = db.prepare<[{ nowMs: number; sessionIds: string | null }], FileAt>(`
    SELECT path, changed_at_ms AS changedAtMs FROM unused_files
    UNION ALL
    SELECT DISTINCT COALESCE(NULLIF(source_file_path, ''), file_path) AS path, @nowMs
    FROM sessions
    WHERE path <> '' AND (@sessionIds IS NULL OR id IN (SELECT value FROM json_each(@sessionIds)))
  `);
  const rememberDeleted = db.prepare<[IgnoredFile]>(
    'INSERT OR REPLACE INTO deleted_files (path, deleted_at_ms, size) VALUES (@path, @changedAtMs, @size)',
  );
  const readUnused = db.prepare<[], IgnoredFile>(
    'SELECT path, changed_at_ms AS changedAtMs, NULL AS size FROM unused_files',
  );
  const readDeleted = db.prepare<[], IgnoredFile>('SELECT path, deleted_at_ms AS changedAtMs, size FROM deleted_files');
  const findDeleted = db.prepare<[path: string, size: number]>(
    'SELECT 1 FROM deleted_files WHERE path = ? AND size = ?',
  );

  function rememberAsDeleted(files: FileAt[]) {
    const ignored = files.map(file => ({ ...file, size: sizeOf(file) }));
    db.transact(() => {
      for (const file of ignored) rememberDeleted.run(file);
    });
  }

  return {
    /** A file that brought no hand of its own. `changedAtMs` is when it was last written to before it was read. */
    rememberUnusedFile: (path: string, changedAtMs: number) => void rememberUnused.run({ path, changedAtMs }),

    /** Called before sessions are deleted. Without ids, all of them are. */
    rememberFilesOf(sessionIds?: number[]) {
      rememberAsDeleted(
        findFilesOf.all({ nowMs: Date.now(), sessionIds: sessionIds ? JSON.stringify(sessionIds) : null }),
      );
      forgetUnused.run();
    },
    /** Files whose hands were still to come when the player deleted everything. */
    rememberDeletedFiles: (paths: string[]) =>
      rememberAsDeleted(paths.map(path => ({ path, changedAtMs: Date.now() }))),

    getUnusedFiles: () => readUnused.all(),
    getDeletedFiles: () => readDeleted.all(),
    /** Whether its hands were deleted and nothing was added since. */
    isDeletedFile: (path: string, size: number) => findDeleted.get(path, size) !== undefined,
  };
}

function sizeOf({ path, changedAtMs }: FileAt): number | null {
  try {
    const { size, ctimeMs } = statSync(path);
    return ctimeMs <= changedAtMs ? size : null;
  } catch {
    return null; // gone, or out of reach
  }
}
