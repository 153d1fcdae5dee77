import { stat } from 'node:fs/promises';
import type { DatabaseService } from '../database/databaseService';
import type { IgnoredFile } from '../database/queries/ignoredFiles';
import { changeOf, withHandFile } from './handFile';
import { scanFolder } from './handFiles';
import type { Importer } from './importer';

export type WatchedFolder = { room: string; folderPath: string; isRestored: boolean };

/**
 * Imports what came into a watched folder while nobody was watching it, until `watchEnd`. What the player has deleted comes
 * back only when he starts the watch himself.
 */
export async function catchUp(
  database: DatabaseService,
  importer: Importer,
  { room, folderPath, isRestored }: WatchedFolder,
  watchEnd: AbortSignal,
) {
  try {
    const startedAt = new Date().toISOString();
    const cleared = importer.clearSignal();
    const lastScanMs = Date.parse(database.getRoomConfigByName(room)?.last_scanned_at ?? '') || 0;
    const { files: found } = await scanFolder(folderPath);
    const ignored = [...database.getUnusedFiles(), ...(isRestored ? database.getDeletedFiles() : [])];
    const files = await withoutUnchanged(found, new Map(ignored.map(file => [file.path, file])));
    const missed = await findMissedFiles(database, files, lastScanMs);
    const known = found.length - missed.length;
    if (missed.length > 0) {
      console.info(
        `[WatcherService] Catch-up for ${room}: ${missed.length} unimported file(s) found (${known} already in DB)`,
      );
      await importer.importFiles(missed, room, AbortSignal.any([watchEnd, cleared]));
    } else {
      console.info(`[WatcherService] Catch-up for ${room}: nothing to import (${known} files already known)`);
    }
    // Who deletes everything means these too.
    if (cleared.aborted) database.rememberDeletedFiles(found);
    if (!watchEnd.aborted) database.upsertRoomConfig({ room_name: room, last_scanned_at: startedAt });
  } catch (error) {
    console.warn(`[WatcherService] Catch-up for ${room} failed (non-fatal):`, error);
  }
}

/** A file that was written to since has new hands. One that can't be looked at is left to the import, which says why. */
async function withoutUnchanged(files: string[], ignored: ReadonlyMap<string, IgnoredFile>): Promise<string[]> {
  const wanted: string[] = [];
  for (const file of files) {
    const known = ignored.get(file);
    if (!known || !(await isUnchanged(known))) wanted.push(file);
  }
  return wanted;
}

const isUnchanged = ({ path, changedAtMs, size }: IgnoredFile): Promise<boolean> =>
  stat(path).then(
    stats => changeOf(stats) <= changedAtMs || stats.size === size,
    () => false,
  );

/** Files without a complete session, and files that were written to since the last scan. */
async function findMissedFiles(database: DatabaseService, files: string[], lastScanMs: number): Promise<string[]> {
  const known = database.getKnownSessionFilePaths();
  const incomplete = database.getIncompleteFilePaths();
  const missed: string[] = [];
  for (const file of files) {
    const isComplete = known.has(file) && !incomplete.has(file);
    if (!isComplete || (await isChanged(database, file, lastScanMs))) missed.push(file);
  }
  return missed;
}

/** Most files that were written to have been imported as they are now, while they were watched. */
async function isChanged(database: DatabaseService, file: string, lastScanMs: number): Promise<boolean> {
  try {
    if ((await lastChangeMs(file)) <= lastScanMs) return false;
    const hash = await withHandFile(file, async file => file.hash);
    return hash === null || !database.getSessionByFileHash(hash);
  } catch {
    return true; // the import will say what is wrong with it
  }
}

const lastChangeMs = async (file: string) => changeOf(await stat(file));
