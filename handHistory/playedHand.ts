import type { HandKey } from './indexHands';

/**
 * Names a played hand, wherever it is stored: by its room and number. Rooms may number the hands of each tournament anew. Null for
 * a hand without a number.
 */
export function playedHandOf({ room, gametype, gameno, handid }: Omit<HandKey, 'timestamp'>): string | null {
  if (!handid) return null;
  return [room, ...(gametype === 'tournament' && gameno != null ? [gameno] : []), handid].join(' ');
}
