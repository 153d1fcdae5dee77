import type { ToldSeat } from './toldHand';

/** What players call the seats. Of two that begin alike, the longer one stands first. */
export const SEAT_WORDS: [words: string, seat: ToldSeat][] = [
  ['utg ?\\+ ?1|utg1|under the gun ?(?:\\+|plus) ?(?:1|one)', 'UTG+1'],
  ['utg ?\\+ ?2|utg2', 'UTG+2'],
  ['utg|under the gun', 'UTG'],
  ['lj|lo-?jack|low ?jack', 'LJ'],
  ['hj|hi-?jack|high ?jack', 'HJ'],
  ['mp[12]?|middle position', 'MP'],
  ['ep|early position', 'EP'],
  ['co|cut-?\\s?off', 'CO'],
  ['btn|bu|button|dealer|otb', 'BU'],
  ['sb|small blind', 'SB'],
  ['bb|big blind', 'BB'],
];

/** Any of them. */
export const SEAT = `(?:${SEAT_WORDS.map(([words]) => words).join('|')})`;

export const seatCalled = (name: string): ToldSeat | undefined =>
  SEAT_WORDS.find(([words]) => new RegExp(`^(?:${words})$`, 'i').test(name))?.[1];
