import { capitalized } from '../../words/forms';

const NAMES = new Map(
  Object.entries({
    pokerstars: 'PokerStars',
    sisal: 'Sisal',
    '888poker': '888poker',
    winamax: 'Winamax',
    ipoker: 'iPoker',
    partypoker: 'partypoker',
    ggpoker: 'GGPoker',
    'poker hand': 'GGPoker',
    acr: 'ACR',
    coinpoker: 'CoinPoker',
    ignition: 'Ignition',
    bovada: 'Bovada',
  }),
);

/** How a room writes its own name. */
export function roomDisplayName(room: string): string {
  const key = room.toLowerCase();
  return NAMES.get(key) ?? (capitalized(key) || 'Unknown');
}
