import type { FolderScan } from '../../bridge/requests';
import { findGuide, isDownloadsFolder, ROOM_ALIASES } from './roomSetupGuides';

/** What is known of a room's folder. */
export type OnboardingRoomConfig = {
  folderPath: string | null;
  scanResult: FolderScan | null;
  /** Its folder is being looked for or read. */
  scanning: boolean;
  /** The user has named this folder himself, so no other takes its place. */
  isChosen: boolean;
};
export type RoomConfigs = Record<string, OnboardingRoomConfig>;

export const NO_FOLDER: OnboardingRoomConfig = { folderPath: null, scanResult: null, scanning: false, isChosen: false };

/** Where a room writes its hands, also when nobody has played there yet. Null when only the user can tell. */
export async function findRoomFolder(room: string): Promise<FolderScan | null> {
  const known = await window.ostelvan.watcher.findSourceFolder(ROOM_ALIASES[room] ?? room);
  return known ? { ...known, exists: true } : findDefaultFolder(room, scan => scan.exists);
}

/** The first of the room's default folders that will do. */
export async function findDefaultFolder(room: string, willDo: (scan: FolderScan) => boolean) {
  for (const path of findGuide(room)?.defaultPaths ?? []) {
    if (isDownloadsFolder(path)) continue;
    const scan = await window.ostelvan.watcher.scan(path);
    if (willDo(scan)) return scan;
  }
  return null;
}

/** The files of each room. One that two rooms reach belongs to the first of them. */
export function filesByRoom(rooms: string[], configs: RoomConfigs): { room: string; files: string[] }[] {
  const taken = new Set<string>();
  return rooms.map(room => {
    const files = (configs[room]?.scanResult?.files ?? []).filter(file => !taken.has(fileKey(file)));
    for (const file of files) taken.add(fileKey(file));
    return { room, files };
  });
}

const fileKey = (path: string) => path.trim().toLowerCase();
