import type { ToldSeat } from './toldHand';

/** What players call the seats. Of two that begin alike, the longer one stands first. */
export const SEAT_WORDS: [words: string, seat: ToldSeat][] = [
  ['utg ?\\+ ?1|utg1|(?<!\\w)\\+1|under the gun ?(?:\\+|plus) ?(?:1|one)', 'UTG+1'],
  ['utg ?\\+ ?2|utg2|under the gun ?(?:\\+|plus) ?(?:2|two)', 'UTG+2'],
  ['utg ?\\+ ?3|utg3', 'UTG+3'],
  ['utg|under the gun', 'UTG'],
  ['lj|lo-?jack|low ?jack', 'LJ'],
  ['hj|hi-?jack|high ?jack', 'HJ'],
  ['mp ?\\+ ?1', 'MP2'],
  ['mp1', 'MP1'],
  ['mp2', 'MP2'],
  ['mp3', 'MP3'],
  ['mp|middle position', 'MP'],
  ['ep|early position', 'EP'],
  ['co|cut-?\\s?off|lp|late position', 'CO'],
  ['btn|bu|button|dealer|otb', 'BU'],
  ['sb|small blind', 'SB'],
  ['bb|big blind', 'BB'],
];

/** "MP4" and "CO+1" are no seats, and neither are their first letters. */
const SEAT_END = '(?![a-z\\d+])';
const ANY_SEAT = SEAT_WORDS.map(([words]) => words).join('|');

/** Any of them, and nothing glued to it. */
export const SEAT = `(?:${ANY_SEAT})${SEAT_END}`;

/** One of them, and whether it owns what follows: "the CO's bet". */
export const ownerSeat = (words: string) => new RegExp(`(?:${words})${SEAT_END}(['’]s)?(?![a-z\\d])`, 'iy');

export const seatCalled = (name: string): ToldSeat | undefined =>
  SEAT_WORDS.find(([words]) => new RegExp(`^(?:${words})$`, 'i').test(name))?.[1];

/** "CO+1", "BB2": somebody's seat, but nobody knows which. */
export const UNKNOWN_SEAT = new RegExp(
  `(?<![\\w+])(?!${SEAT})(?:utg|ep|mp|lp|lj|hj|co|btn|bu|sb|bb)(?:\\+ ?\\d|\\d)(?![\\w.])`,
  'i',
);
