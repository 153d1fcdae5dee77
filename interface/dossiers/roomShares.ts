import { countOf } from '../../words/forms';
import { signedRate } from '../caseFiles';
import { readRoomNames } from '../opponents/roomNames';

/** What of a player's figures comes from one room. In another one it may be somebody else of the same name. */
export type RoomShare = { room: string; hands: number; bbPer100: number };

/** The room with the most hands first. */
export async function readRoomShares(name: string): Promise<RoomShare[]> {
  const [rows, names] = await Promise.all([window.ostelvan.vov.getPlayerStatsBatch([name]), readRoomNames()]);
  return rows
    .map(({ room_id, total_hands, bb_per_100 }) => ({
      room: names.get(room_id) ?? 'another room',
      hands: total_hands,
      bbPer100: bb_per_100 ?? 0,
    }))
    .sort((a, b) => b.hands - a.hands);
}

/** "PokerStars", or what the file adds up: "PokerStars (821 hands, -43.2 bb/100) + Winamax (1 hand, +5.0 bb/100)". */
export const roomsText = (rooms: RoomShare[]) =>
  rooms
    .map(({ room, hands, bbPer100 }) =>
      rooms.length === 1 ? room : `${room} (${countOf(hands, 'hand')}, ${signedRate(bbPer100)} bb/100)`,
    )
    .join(' + ');
