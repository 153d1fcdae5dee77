import { findRoom } from '../../handHistory/pokerRooms';
import { capitalized } from '../../words/forms';

/** How a room writes its own name. */
export const roomDisplayName = (room: string): string =>
  findRoom(room)?.name ?? (capitalized(room.toLowerCase()) || 'Unknown');
