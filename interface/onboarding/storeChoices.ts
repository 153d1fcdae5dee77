import { analytics } from '../analytics/analytics';
import { setAnalyticsPersonProperties } from '../analytics/productAnalytics';
import { tellFailure } from '../toasts';
import type { ImportResults } from './importRooms';
import type { WatchedFolders } from './watchedFolders';

export type ChosenRoom = { id: string; name: string; icon: string | null; folderPath: string | null };

/**
 * Stores what the first run has found out, and watches the folders of the rooms from now on. What is `watched` already goes on,
 * or ends when the player has taken its tick away.
 */
export async function storeChoices(rooms: ChosenRoom[], watched: WatchedFolders = {}) {
  const { getPreference, setPreference, upsertRoomConfig } = window.ostelvan.db;
  await setPreference('onboarding_complete', 'true');
  // Who goes through it again only to look around keeps his rooms.
  if (rooms.length > 0 || !(await getPreference('selected_rooms'))) {
    await setPreference('selected_rooms', JSON.stringify(rooms.map(room => room.id)));
  }
  for (const room of Object.keys(watched)) {
    if (rooms.some(({ id }) => id === room)) continue;
    await upsertRoomConfig({ room_name: room, enabled: 0 });
    await window.ostelvan.watcher.stop(room);
  }
  for (const { id, name, icon, folderPath } of rooms) {
    if (!folderPath || watched[id] === folderPath) continue;
    await upsertRoomConfig({
      room_name: id,
      display_name: name,
      icon_name: icon,
      folder_path: folderPath,
      auto_watch: 1,
      enabled: 1,
    });
    const watching = await window.ostelvan.watcher.start(id, folderPath);
    if (watching.success) {
      analytics.watcherStarted(id);
    } else {
      console.error(`Failed to start watcher for ${id}:`, watching.error);
      tellFailure(`The folder of ${name} can't be watched: ${watching.error}`);
    }
  }
}

export function reportCompletion(rooms: ChosenRoom[], importResults: ImportResults | null) {
  const ids = rooms.map(room => room.id);
  analytics.onboardingCompleted({
    selected_room_count: rooms.length,
    configured_folder_count: rooms.filter(room => room.folderPath).length,
    imported_files: importResults?.successful ?? 0,
    imported_hands: importResults?.hands ?? 0,
    rooms: ids,
  });
  setAnalyticsPersonProperties({ poker_rooms: ids });
}
