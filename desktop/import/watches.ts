import { stat } from 'node:fs/promises';
import { basename } from 'node:path';
import { type FSWatcher, watch } from 'chokidar';
import type { WatchResult } from '../../bridge/imports';
import type { DatabaseService } from '../database/databaseService';
import type { RoomConfig } from '../database/queries/roomConfigs';
import type { EmitImportEvent } from '../workerMessages';
import { catchUp, type WatchedFolder } from './catchUp';
import { hasExtension, isFolder, scanFolder, WATCHED } from './handFiles';
import type { Importer } from './importer';
import { watchOpenFiles } from './openFiles';

// Poker clients write a hand in several pieces. Reading sooner cuts the last hand in half.
const WRITE_SETTLED_MS = 2000;
const CATCH_UP_AFTER_MS = 1500;
/** No event tells that a disk or a network folder has come. */
const LOOK_FOR_FOLDER_MS = 5000;

/** `ending` ends what the watch still brings in. */
type Watch = { watcher: FSWatcher; openFiles: ReturnType<typeof watchOpenFiles>; ending: AbortController };

/** One watch for each room, on the folder that its client writes to. */
export function createWatches(database: DatabaseService, importer: Importer, emit: EmitImportEvent) {
  const watches = new Map<string, Watch>();
  /** Rooms that were watched before, and whose folders are missing at the moment. */
  const awaited = new Map<string, NodeJS.Timeout>();
  /** Rooms whose folders are being read, each with its latest start. */
  const starting = new Map<string, symbol>();

  function saveRoomConfig(config: RoomConfig) {
    try {
      database.upsertRoomConfig(config);
    } catch (error) {
      console.warn('[WatcherService] Failed to update room config (non-fatal):', error);
    }
  }

  function awaitFolder(room: string, folderPath: string) {
    stopAwaiting(room);
    console.info(`[WatcherService] Waiting for the folder of ${room}: ${folderPath}`);
    const look = async () => {
      if (!(await isFolder(folderPath)) || awaited.get(room) !== timer) return;
      stopAwaiting(room); // reading the folder may take longer than the next look
      await startWatching(room, folderPath, true);
    };
    const timer = setInterval(look, LOOK_FOR_FOLDER_MS);
    awaited.set(room, timer);
  }

  function stopAwaiting(room: string) {
    clearInterval(awaited.get(room));
    return awaited.delete(room);
  }

  /** A watch is restored when the player had started it before. Then it begins as soon as its folder is there. */
  async function startWatching(room: string, folderPath: string, isRestored = false): Promise<WatchResult> {
    console.info(`[WatcherService] Starting watch for ${room} at ${folderPath}`);
    try {
      if (!(await stat(folderPath)).isDirectory()) throw new Error('Path is not a directory');
    } catch (error) {
      if (isRestored) awaitFolder(room, folderPath);
      return { success: false, filesFound: 0, error: `Invalid folder path: ${(error as Error).message}` };
    }
    const start = Symbol(room);
    starting.set(room, start);
    const { count: filesFound } = await scanFolder(folderPath);
    console.info(`[WatcherService] Found ${filesFound} existing files in ${folderPath}`);

    while (watches.has(room)) await closeWatch(room);
    if (starting.get(room) !== start) return { success: false, filesFound: 0, error: 'The watch has ended again' };
    starting.delete(room);
    stopAwaiting(room);
    watches.set(room, openWatch({ room, folderPath, isRestored }));
    const last = database.getRoomConfigByName(room);
    saveRoomConfig({
      room_name: room,
      display_name: last?.display_name ?? room,
      icon_name: last?.icon_name ?? `${room}.webp`,
      folder_path: folderPath,
      enabled: 1,
      auto_watch: 1,
      files_found: filesFound,
      // A scan of another folder says nothing about this one.
      last_scanned_at: last?.folder_path === folderPath ? last.last_scanned_at : null,
    });
    emit('watcher-started', { room, folderPath, filesFound });
    return { success: true, filesFound, room, folderPath };
  }

  function openWatch(folder: WatchedFolder): Watch {
    const { room, folderPath } = folder;
    const ending = new AbortController();
    const watcher = watch(folderPath, {
      ignoreInitial: true,
      depth: WATCHED.subfolders,
      ignored: (path, stats) => stats?.isFile() === true && !hasExtension(path, WATCHED),
      awaitWriteFinish: { stabilityThreshold: WRITE_SETTLED_MS, pollInterval: 100 },
    });
    const takeChange = (filePath: string) => {
      console.info(`[WatcherService] Changed file for ${room}: ${filePath}`);
      importer.onNewFile(filePath, room, ending.signal);
    };
    const openFiles = watchOpenFiles(folderPath, takeChange);
    watcher
      .on('add', (filePath, stats) => {
        console.info(`[WatcherService] New file for ${room}: ${filePath}`);
        openFiles.hear(filePath, stats!);
        emit('file-detected', { room, filePath, filename: basename(filePath) });
        importer.onNewFile(filePath, room, ending.signal);
      })
      .on('change', (filePath, stats) => {
        if (database.isDeletedFile(filePath, stats!.size)) return; // a backup has marked it
        if (openFiles.hear(filePath, stats!)) takeChange(filePath);
      })
      .on('error', error => {
        console.error(`[WatcherService] Watcher error for ${room}:`, error);
        emit('watcher-error', { room, error: (error as Error).message });
      })
      .on('ready', () => {
        console.info(
          `[WatcherService] Watcher ready for ${room}, watching: ${folderPath} (${WATCHED.extensions.join(', ')})`,
        );
        // Only now nothing can slip between what the watch reports and what the folder holds.
        void openFiles.rememberOpenFiles();
        setTimeout(() => {
          if (watches.get(room)?.watcher === watcher) void catchUp(database, importer, folder, ending.signal);
        }, CATCH_UP_AFTER_MS);
      });
    return { watcher, openFiles, ending };
  }

  async function closeWatch(room: string) {
    const watch = watches.get(room);
    if (!watch) return false;
    watches.delete(room);
    watch.openFiles.stop();
    await watch.watcher.close();
    console.info(`[WatcherService] Stopped watching ${room}`);
    emit('watcher-stopped', { room });
    return true;
  }

  /**
   * Answers whether there was a watch, or one to come. `persist` is for good: it does not begin again at the next start, and
   * brings in no more of what it has found.
   */
  async function stopWatching(room: string, persist = true): Promise<boolean> {
    const wasToCome = [stopAwaiting(room), starting.delete(room)].includes(true);
    if (persist) watches.get(room)?.ending.abort();
    const wasWatched = await closeWatch(room);
    if (persist && (wasWatched || wasToCome)) saveRoomConfig({ room_name: room, auto_watch: 0 });
    return wasWatched || wasToCome;
  }

  return {
    startWatching,
    stopWatching,
    async stopAll() {
      console.info('[WatcherService] Stopping all watchers for shutdown (will restore on next launch)');
      await Promise.all(
        [watches, awaited, starting].flatMap(rooms => [...rooms.keys()]).map(room => stopWatching(room, false)),
      );
    },
    getActiveWatchers: () => [...watches.keys()],
    isWatching: (room: string) => watches.has(room),
  };
}
