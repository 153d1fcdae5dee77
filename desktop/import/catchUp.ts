import { stat } from 'node:fs/promises';
import type { DatabaseService } from '../database/databaseService';
import { withHandFile } from './handFile';
import { scanFolder } from './handFiles';
import type { Importer } from './importer';

/** Imports what came into a watched folder while nobody was watching it. */
export async function catchUp(database: DatabaseService, importer: Importer, room: string, folderPath: string) {
  try {
    const startedAt = new Date().toISOString();
    const lastScanMs = Date.parse(database.getRoomConfigByName(room)?.last_scanned_at ?? '') || 0;
    const { files } = await scanFolder(folderPath);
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
    // A file that was synced keeps the time at which another computer wrote it. Only its change tells when it came here.
    const { mtimeMs, ctimeMs } = await stat(file);
    if (Math.max(mtimeMs, ctimeMs) <= lastScanMs) return false;
    const hash = await withHandFile(file, async file => file.hash);
    return hash === null || !database.getSessionByFileHash(hash);
  } catch {
    return true; // the import will say what is wrong with it
  }
}
