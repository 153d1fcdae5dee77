/** The folder of each room that is watched. */
export type WatchedFolders = Record<string, string>;

export async function readWatchedFolders(): Promise<WatchedFolders> {
  const rooms = await window.ostelvan.db.getRoomConfigs();
  return Object.fromEntries(
    rooms.flatMap(({ room_name, folder_path, enabled, auto_watch }) =>
      folder_path && enabled && auto_watch ? [[room_name, folder_path]] : [],
    ),
  );
}
