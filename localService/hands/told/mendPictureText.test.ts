/*
 * Each row pairs a misread last line with the line it must become, read below two seats.
 */
import { expect, test } from 'vitest';
import { mendPictureText } from './mendPictureText';

const SEATS = 'Seat 1: mira_77 ($50 in chips)\nSeat 2: IronIvy ($50 in chips)';

test.each([
  ['“+x FLOP *=+ [Ks 7d 2¢]', '*** FLOP *** [Ks 7d 2c]'],
  ['*xx RIVER *+* [Ks 7d 2c 5h] [95]', '*** RIVER *** [Ks 7d 2c 5h] [9s]'],
  ['x SUMMARY *xx', '*** SUMMARY ***'],
  ['TronTvy: checks', 'TronTvy: checks'],
  ['Ironlvy: calls $13', 'IronIvy: calls $13'],
  ['Uncalled bet ($16) returned to mira 77', 'Uncalled bet ($16) returned to mira_77'],
  ["Hold'em No Limit ($6.5/$1 USD) - 2024/61/63", "Hold'em No Limit ($0.5/$1 USD) - 2024/01/03"],
])('%s', (misread, right) => {
  // The seats come first because names are mended only towards those in seat lines; the others
  // just need mending alone.
  expect(mendPictureText(`${SEATS}\n\n${misread}`).split('\n').at(-1)).toBe(right);
});
