import { findRoom, POKER_ROOMS, type PokerRoom, type RoomKey } from '../../handHistory/pokerRooms';

/** The room as it is offered to who looks for his own. */
export function offeredRoom(id: RoomKey) {
  const { color, logo, ...room }: PokerRoom = POKER_ROOMS[id];
  return { id, name: spacedName(room), icon: logo, color };
}
export const spacedName = ({ name, spacedName = name }: Pick<PokerRoom, 'name' | 'spacedName'>) => spacedName;

/** What older versions stored in place of a room. */
const OLD_NAMES = new Map([
  ['poker hand', 'GG Poker'],
  ['unknown', 'Unknown'],
]);

/** A room that we don't know keeps its own name. */
export function roomName(room: string | null): string {
  const name = room || 'Unknown';
  return OLD_NAMES.get(name.toLowerCase()) ?? findRoom(name)?.name ?? name;
}

/** What a name may hold that means one of our rooms. The first that occurs in it decides. */
const NAME_PARTS: [part: string, room: PokerRoom][] = [
  ...Object.entries(POKER_ROOMS),
  ['party', POKER_ROOMS.partypoker],
  ['poker hand', POKER_ROOMS.ggpoker],
  ['888', POKER_ROOMS['888poker']],
  ['americascardroom', POKER_ROOMS.acr],
];

/** The room that a name means, wherever the name came from: "PokerStars.IT" is PokerStars. */
export function guessRoom(name: string | null | undefined): PokerRoom | undefined {
  const text = name?.toLowerCase() ?? '';
  return findRoom(text) ?? NAME_PARTS.find(([part]) => text.includes(part))?.[1];
}

/** The logo beside the title of a session. Rooms under other names are found more readily than in the lists. */
export const sessionLogo = (room: string) =>
  logoOf(guessRoom(room) ?? (/gg/i.test(room) ? POKER_ROOMS.ggpoker : undefined));

/** The logo for a room's name. Of several rooms the first counts. */
export const getRoomIcon = (room: string | string[] | null | undefined) =>
  logoOf(guessRoom(Array.isArray(room) ? room[0] : room));

/** A logo with `lightBg` is drawn on a light tile. */
const logoOf = (room: PokerRoom | undefined): { src: string | null; lightBg: boolean } => ({
  src: room ? `/assets/icons/${room.logo}` : null,
  lightBg: room?.needsLightTile ?? false,
});
