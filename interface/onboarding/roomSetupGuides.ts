import { ROOM_KEYS, type RoomKey } from '../../handHistory/pokerRooms';
import { offeredRoom } from '../sessions/rooms';
import guides from './data/roomSetupGuides.json';

/** How a room's client is made to save hand histories, and where. */
export type RoomSetupGuide = {
  id: string;
  name: string;
  /** The file name of its picture, or empty. */
  icon: string;
  color: string;
  /** Where to look, in this order. "~" is the user's home folder. */
  defaultPaths: string[];
  steps: SetupStep[];
  tip?: string;
};
export type SetupStep = { action: string; target: string; location?: string; highlight?: boolean; isPath?: boolean };

/** A folder of any room or program. Nobody can look for it, so only the user can name it. */
export const CUSTOM_ROOM = 'custom';

/** Null for a room that the first run doesn't offer. */
const GUIDES: Record<RoomKey, Guide | null> & Record<typeof CUSTOM_ROOM, Guide> = guides;
type Guide = Pick<RoomSetupGuide, 'defaultPaths' | 'steps' | 'tip'>;

/** The rooms that the user can choose from, in this order. */
export const ROOM_SETUP_GUIDES: readonly RoomSetupGuide[] = [
  ...ROOM_KEYS.flatMap(id => {
    const guide = GUIDES[id];
    return guide ? { ...offeredRoom(id), ...guide } : [];
  }),
  { id: CUSTOM_ROOM, name: 'Custom Folder', icon: '', color: '#6366f1', ...GUIDES[CUSTOM_ROOM] },
];

export const findGuide = (room: string) => ROOM_SETUP_GUIDES.find(guide => guide.id === room);

/** Rooms whose folders are known under the name of another room. */
export const ROOM_ALIASES: Record<string, string> = { bovada: 'ignition' };

/** Too much else lies there for it to be chosen without the user. */
export const isDownloadsFolder = (path: string) =>
  path.replaceAll('\\', '/').trim().toLowerCase().endsWith('/downloads');
