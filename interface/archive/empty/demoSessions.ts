/** What the empty archive shows as a picture of itself. */
export const EMPTY_STATE_DEMO_SESSIONS = [
  {
    room: 'pokerstars',
    name: 'PokerStars',
    stakes: '$0.25/$0.50',
    hands: 247,
    result: '+32.5',
    date: 'Feb 24, 2026',
    duration: '1h 45m',
    vpip: 24,
    pfr: 18,
  },
  {
    room: 'ggpoker',
    name: 'GG Poker',
    stakes: '$0.50/$1.00',
    hands: 189,
    result: '-14.2',
    date: 'Feb 23, 2026',
    duration: '2h 10m',
    vpip: 22,
    pfr: 16,
  },
  {
    room: '888poker',
    name: '888 Poker',
    stakes: '$0.10/$0.25',
    hands: 312,
    result: '+8.7',
    date: 'Feb 22, 2026',
    duration: '55m',
    vpip: 26,
    pfr: 20,
  },
];
/**
 * Taken from the array, so a field added to its entries reaches the card's props by itself.
 * Without "as const" the fields are plain strings and numbers, so the compiler doesn't check that
 * a result starts with a sign.
 */
export type DemoSession = (typeof EMPTY_STATE_DEMO_SESSIONS)[number];
