/** What a room is called and how it is marked, on every screen. */
export type PokerRoom = {
  /** As the room writes it itself. */
  name: string;
  /** The name in separate words, where `name` runs them together: easier to spot for a player who looks for his room. */
  spacedName?: string;
  /** For the rows of a list. */
  shortName: string;
  /** A file in `interface/public/assets/icons/`. */
  logo: string;
  /** Without a light tile behind it, the logo is lost on the dark page. */
  needsLightTile?: true;
  color: string;
};

/** In the order in which lists show them. A new room begins here, and the compiler names the other tables that miss it. */
export const POKER_ROOMS = {
  pokerstars: { name: 'PokerStars', shortName: 'Stars', logo: 'pokerstars.webp', color: '#c00000' },
  ggpoker: { name: 'GGPoker', spacedName: 'GG Poker', shortName: 'GG', logo: 'gg.webp', color: '#ff6b00' },
  '888poker': { name: '888poker', spacedName: '888 Poker', shortName: '888', logo: '888.webp', color: '#0066cc' },
  ignition: { name: 'Ignition', shortName: 'Ignition', logo: 'ignition.webp', color: '#ff4444' },
  bovada: { name: 'Bovada', shortName: 'Bovada', logo: 'ignition.webp', color: '#ff4444' },
  partypoker: { name: 'partypoker', shortName: 'Party', logo: 'partypoker.webp', color: '#ff9900' },
  acr: { name: 'ACR', shortName: 'ACR', logo: 'acr.webp', needsLightTile: true, color: '#00aa00' },
  coinpoker: { name: 'CoinPoker', shortName: 'Coin', logo: 'coinpoker.webp', color: '#00cccc' },
  winamax: { name: 'Winamax', shortName: 'Winamax', logo: 'winamax.webp', color: '#cc0000' },
  pokernow: { name: 'PokerNow', shortName: 'PokerNow', logo: 'pokernow.png', color: '#4a90d9' },
  ipoker: { name: 'iPoker', shortName: 'iPoker', logo: 'ipoker.webp', needsLightTile: true, color: '#2a7de1' },
} satisfies Record<string, PokerRoom>;

/** What is stored with a hand of the room. */
export type RoomKey = keyof typeof POKER_ROOMS;
export const ROOM_KEYS = Object.keys(POKER_ROOMS) as RoomKey[];

const ROOM_BY_NAME = new Map<string, PokerRoom>([
  ...Object.entries(POKER_ROOMS).flatMap(([key, room]) =>
    [key, room.name.toLowerCase()].map(name => [name, room] as const),
  ),
  ['poker hand', POKER_ROOMS.ggpoker], // GGPoker's files begin so, and older versions stored it as the room's name
]);

/** The room that is stored under this name. Sites that we don't know are stored under names of their own. */
export const findRoom = (name: string): PokerRoom | undefined => ROOM_BY_NAME.get(name.toLowerCase());

/** What the hands of a room don't tell. Bodog stands in old files alone, so it is no room of the list above. */
const UNTOLD: Record<RoomKey | 'bodog', ('names' | 'stakes')[]> = {
  pokerstars: [],
  ggpoker: [],
  '888poker': [],
  ignition: ['names', 'stakes'],
  bovada: ['names', 'stakes'],
  bodog: ['names', 'stakes'],
  partypoker: [],
  acr: [],
  coinpoker: [],
  winamax: [],
  pokernow: ['stakes'],
  ipoker: [],
};

/**
 * Without names everybody but the hero is called by his place at the table. Without stakes only the posts tell what is played
 * for.
 */
export const roomsWithout = (what: 'names' | 'stakes'): string[] =>
  Object.entries(UNTOLD).flatMap(([room, untold]) => (untold.includes(what) ? room : []));
