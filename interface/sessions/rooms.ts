/** The logo for a room's name, wherever the name came from. The first row whose text occurs in it decides. */
export const ROOM_ICON_PATTERNS = [
  { room: 'pokerstars', icon: 'pokerstars.webp' },
  { room: 'partypoker', icon: 'partypoker.webp' },
  { room: 'party', icon: 'partypoker.webp' },
  { room: 'ggpoker', icon: 'gg.webp' },
  { room: 'poker hand', icon: 'gg.webp' },
  { room: '888', icon: '888.webp' },
  { room: 'ignition', icon: 'ignition.webp' },
  { room: 'bovada', icon: 'ignition.webp' },
  { room: 'americascardroom', icon: 'acr.webp', lightBg: true },
  { room: 'acr', icon: 'acr.webp', lightBg: true },
  { room: 'winamax', icon: 'winamax.webp' },
  { room: 'coinpoker', icon: 'coinpoker.webp' },
  { room: 'pokernow', icon: 'pokernow.png' },
  { room: 'ipoker', icon: 'ipoker.webp', lightBg: true },
];

/** The rooms whose folders the user can set up, with their colours. */
export const ROOM_FOLDER_DEFAULTS = [
  { id: 'pokerstars', name: 'PokerStars', color: '#ED1C24' },
  { id: 'ggpoker', name: 'GGPoker', color: '#FF6B00' },
  { id: '888poker', name: '888poker', color: '#00A859' },
  { id: 'ignition', name: 'Ignition', color: '#FF4500' },
  { id: 'partypoker', name: 'partypoker', color: '#0066CC' },
  { id: 'acr', name: 'ACR', color: '#00AA00' },
  { id: 'coinpoker', name: 'CoinPoker', color: '#00CCCC' },
  { id: 'winamax', name: 'Winamax', color: '#CC0000' },
  { id: 'pokernow', name: 'PokerNow', color: '#4A90D9' },
  { id: 'ipoker', name: 'iPoker', color: '#1A1A6C' },
];

/** A logo with `lightBg` is drawn on a light tile. Of several rooms the first counts. */
export function getRoomIcon(room: string | string[] | null | undefined): { src: string | null; lightBg: boolean } {
  const name = (Array.isArray(room) ? room[0] : room)?.toLowerCase();
  const match = name && ROOM_ICON_PATTERNS.find(pattern => name.includes(pattern.room));
  return match
    ? { src: `/assets/icons/${match.icon}`, lightBg: match.lightBg ?? false }
    : { src: null, lightBg: false };
}
