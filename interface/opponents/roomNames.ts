import { roomIdHash } from '../../classification/dimensions';
import { goOnWith } from '../kit/goOnWith';
import { roomName } from '../sessions';

/** What the rooms of statistics are called, by the ids that stand in them. */
export type RoomNames = ReadonlyMap<number | null, string>;

export async function readRoomNames(): Promise<RoomNames> {
  const rooms = await window.ostelvan.vov.getPlayerRooms().catch(goOnWith<string[]>([], '[RoomNames] Not read'));
  return new Map(rooms.map(room => [roomIdHash(room), roomName(room)]));
}
