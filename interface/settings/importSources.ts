import type { RoomConfigRow } from '../../bridge/rows';
import type { RoomKey } from '../../handHistory/pokerRooms';
import { offeredRoom } from '../sessions/rooms';

/** A poker room, a tracking program with its archive, or any other folder. */
export type ImportSource = {
  id: string;
  name: string;
  icon: string | null;
  color: string;
  /** Where it usually writes, if that is known. Only shown. */
  defaultPath: string | null;
};

type RoomSource = { name?: string; defaultPath: string };

/** In the order in which they are shown. Null for a room that isn't offered, as Bovada, whose folders are Ignition's. */
const ROOMS: Record<RoomKey, RoomSource | null> = {
  pokerstars: { defaultPath: '~/Library/Application Support/PokerStars/HandHistory' },
  ggpoker: { defaultPath: '~/Documents/GGPoker/HandHistory' },
  '888poker': { defaultPath: '~/Documents/888poker/HandHistory' },
  ignition: { name: 'Ignition / Bovada', defaultPath: '~/Documents/Ignition/HandHistory' },
  bovada: null,
  partypoker: { defaultPath: '~/Documents/PartyPoker/HandHistory' },
  acr: { name: 'Americas Cardroom', defaultPath: '~/Documents/ACR/HandHistory' },
  winamax: { defaultPath: '~/Documents/Winamax/HandHistory' },
  coinpoker: { defaultPath: '~/Downloads' },
  pokernow: null,
  ipoker: { defaultPath: '%LOCALAPPDATA%\\<skin>\\data' },
};

const NO_ROOM = { icon: null, color: '#ffffff' };

/** All whose folders can be watched. */
export const SETTINGS_IMPORT_SOURCES: readonly ImportSource[] = [
  ...Object.entries(ROOMS).flatMap(([id, source]) => (source ? { ...offeredRoom(id as RoomKey), ...source } : [])),
  {
    ...NO_ROOM,
    id: 'pt4',
    name: 'PokerTracker 4',
    icon: 'pt4.webp',
    defaultPath: '%LOCALAPPDATA%\\PokerTracker 4\\Processed',
  },
  { ...NO_ROOM, id: 'hm3', name: 'Holdem Manager 3', icon: 'hm2.webp', defaultPath: 'C:\\HM3Archive' },
  { ...NO_ROOM, id: 'h2n', name: 'Hand2Note', defaultPath: 'C:\\MyHandsArchive_H2N' },
  { ...NO_ROOM, id: 'custom', name: 'Custom Folder', defaultPath: null },
];

/** With the rooms that only the first run offers, when he has set them up there: whatever is watched can be changed. */
export function sourcesWith(rooms: RoomConfigRow[]): ImportSource[] {
  const isListed = ({ room_name }: RoomConfigRow) => SETTINGS_IMPORT_SOURCES.some(({ id }) => id === room_name);
  const others = rooms
    .filter(room => !isListed(room) && room.folder_path)
    .map(({ room_name: id, display_name: name, icon_name: icon }) => {
      return { ...NO_ROOM, id, name, icon, defaultPath: null };
    });
  return [...SETTINGS_IMPORT_SOURCES, ...others];
}
