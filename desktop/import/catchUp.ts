import { stat } from 'node:fs/promises';
import type { DatabaseService } from '../database/databaseService';
import { withHandFile } from './handFile';
import { scanFolder } from './handFiles';
import type { Importer } from './importer';

export type WatchedFolder = { room: string; folderPath: string; isRestored: boolean };

/**
 * Imports what came into a watched folder while nobody was watching it. What the player has deleted comes back only when he
 * starts the watch himself.
 */
export async function catchUp(database: DatabaseService, importer: Importer, folder: WatchedFolder) {
  const { room, folderPath, isRestored } = folder;
  try {
    const startedAt = new Date().toISOString();
    const lastScanMs = Date.parse(database.getRoomConfigByName(room)?.last_scanned_at ?? '') || 0;
    const { files: found } = await scanFolder(folderPath);
    const files = isRestored ? await withoutDeleted(database, found) : found;
    const missed = await findMissedFiles(database, files, lastScanMs);
    const known = files.length - missed.length;
    if (missed.length > 0) {
      console.info(
        `[WatcherService] Catch-up for ${room}: ${missed.length} unimported file(s) found (${known} already in DB)`,
      );
      await importer.importFiles(missed, room);
    } else {
      console.info(`[WatcherService] Catch-up for ${room}: nothing to import (${known} files already known)`);
    }
    database.upsertRoomConfig({ room_name: room, last_scanned_at: startedAt });
  } catch (error) {
    console.warn(`[WatcherService] Catch-up for ${room} failed (non-fatal):`, error);
  }
}

/** A deleted file that was written to since has new hands. One that can't be looked at is left to the import, which says why. */
async function withoutDeleted(database: DatabaseService, files: string[]): Promise<string[]> {
  const deletedAtMs = database.getDeletedFiles();
  const wanted: string[] = [];
  for (const file of files) {
    const deletedMs = deletedAtMs.get(file);
    const isDeleted = deletedMs !== undefined && (await changedAtMs(file).catch(() => Infinity)) <= deletedMs;
    if (!isDeleted) wanted.push(file);
  }
  return wanted;
}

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
    if ((await changedAtMs(file)) <= lastScanMs) return false;
    const hash = await withHandFile(file, async file => file.hash);
    return hash === null || !database.getSessionByFileHash(hash);
  } catch {
    return true; // the import will say what is wrong with it
  }
}

/** A file that was synced keeps the time at which another computer wrote it. Only its change tells when it came here. */
async function changedAtMs(file: string): Promise<number> {
  const { mtimeMs, ctimeMs } = await stat(file);
  return Math.max(mtimeMs, ctimeMs);
}
