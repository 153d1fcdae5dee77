/*
 * Reads the room settings and asks the import process for a watch on each room that is enabled,
 * set to watch and has a folder; failures are logged, not thrown.
 */
import type { Services } from '../services';

/** Watches the folders again that were watched before, one after the other. */
export async function restoreWatchers({ db, imports }: Services) {
  if (!db || !imports) return console.log('[Main] Cannot restore watchers - services not initialized');
  try {
    let restored = 0;
    for (const { room_name: room, folder_path: folder, auto_watch, enabled } of db.getRoomConfigs()) {
      if (!auto_watch || !enabled || !folder) continue;
      console.log(`[Main] Restoring watcher for ${room}: ${folder}`);
      // Caught for each room, so that one folder that fails doesn't keep the rooms after it from
      // being watched.
      try {
        const result = await imports.call('startWatching', room, folder, true);
        if (!result.success) throw new Error(result.error);
        restored += 1;
      } catch (error) {
        console.error(`[Main] Failed to restore watcher for ${room}:`, error);
      }
    }
    if (restored > 0) console.log(`[Main] Restored ${restored} folder watcher(s)`);
  } catch (error) {
    console.error('[Main] Error restoring watchers:', error);
  }
}
