/*
 * Checks the range that hisRangeIn reads from a message, and null where the other player isn't
 * spoken of or only a single hand is named for him.
 */
import { expect, test } from 'vitest';
import { hisRangeIn } from './hisRange';

test.each([
  ['ok say he jams 22+ and A9+', 'AA-22,AKs-A9s,AKo-A9o'],
  ['What if he only has pairs and good aces?', 'AKs-ATs,AKo-ATo,AA-22'],
  ['he only shoves tens plus and AK', 'AA-TT,AKs,AKo'],
  ['he only shoves good hands, like top 20 percent', '20%'],
  ['Should I call with 22?', null],
  ['What if he has AK?', null],
  ['How often do pairs flop a set?', null],
])('what the other one is supposed to have: %s', (text, range) => {
  expect(hisRangeIn(text)).toBe(range);
});
