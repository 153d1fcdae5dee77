import type { RoomConfigRow } from '../../bridge/rows';
import rows from './data/settingsImportSources.json';

/** A poker room, a tracking program with its archive, or any other folder. */
export type ImportSource = {
  id: string;
  name: string;
  icon: string | null;
  color: string;
  /** Where it usually writes, if that is known. Only shown. */
  defaultPath: string | null;
};

/** All whose folders can be watched, in the order in which they are shown. */
export const SETTINGS_IMPORT_SOURCES: readonly ImportSource[] = rows;

/** With the rooms that only the first run offers, when he has set them up there: whatever is watched can be changed. */
export function sourcesWith(rooms: RoomConfigRow[]): ImportSource[] {
  const isListed = ({ room_name }: RoomConfigRow) => SETTINGS_IMPORT_SOURCES.some(({ id }) => id === room_name);
  const others = rooms
    .filter(room => !isListed(room) && room.folder_path)
    .map(({ room_name: id, display_name: name, icon_name: icon }) => {
      return { id, name, icon, color: '#ffffff', defaultPath: null };
    });
  return [...SETTINGS_IMPORT_SOURCES, ...others];
}
