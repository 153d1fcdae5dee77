/** The first text that occurs in the room's name decides. */
const ROOM_ICONS = [
  { room: '888', icon: '888.webp' },
  { room: 'pokerstars', icon: 'pokerstars.webp' },
  { room: 'party', icon: 'partypoker.webp' },
  { room: 'poker hand', icon: 'gg.webp' },
  { room: 'gg', icon: 'gg.webp' },
  { room: 'ignition', icon: 'ignition.webp' },
  { room: 'bovada', icon: 'ignition.webp' },
  { room: 'acr', icon: 'acr.webp', lightBg: true },
  { room: 'americascardroom', icon: 'acr.webp', lightBg: true },
  { room: 'winamax', icon: 'winamax.webp' },
  { room: 'coinpoker', icon: 'coinpoker.webp' },
  { room: 'pokernow', icon: 'pokernow.png' },
  { room: 'ipoker', icon: 'ipoker.webp', lightBg: true },
];

/** The logo beside the title of a session. Rooms under other names are found more readily than in the lists. */
export const resolveRoomIcon = (room: string) =>
  ROOM_ICONS.find(entry => room.toLowerCase().includes(entry.room)) ?? null;
