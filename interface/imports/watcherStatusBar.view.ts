/*
 * Turns the state of the import process into what the strip draws; rooms are listed only when it
 * is idle, since otherwise a message takes their place.
 */
import { capitalized } from '../../words/forms';
import type { WatcherStatus } from './watcherStatus';

const SHOWN_ROOMS = 3;

/** What the strip says: its text, how that looks, and the rooms at its end. */
export function watcherStatusView({ status, message, currentFile, activeWatchers }: WatcherStatus) {
  // A detected file brings no message, so its name makes the text: "Importing a.txt".
  if (status === 'processing') {
    return { look: status, text: message ?? `Importing ${currentFile}`, rooms: [], moreRooms: 0 };
  }
  if (status !== 'idle') return { look: status, text: message, rooms: [], moreRooms: 0 };
  const rooms = activeWatchers.map(capitalized);
  return {
    look: rooms.length > 0 ? ('watching' as const) : ('off' as const),
    text: watchingText(rooms),
    rooms: rooms.slice(0, SHOWN_ROOMS),
    moreRooms: Math.max(0, rooms.length - SHOWN_ROOMS),
  };
}

/**
 * One room is named, two or more are counted: "Watching: 2 rooms".
 */
function watchingText(rooms: string[]) {
  if (rooms.length === 0) return 'No active watchers';
  return `Watching: ${rooms.length === 1 ? rooms[0] : `${rooms.length} rooms`}`;
}
