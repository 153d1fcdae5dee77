/*
 * Feeds whole sentences to bareRanksIn and compares the complete list it returns, so a row fails
 * on an extra hand as well as on a missing one.
 */
import { expect, test } from 'vitest';
import { bareRanksIn } from './bareRank';

test.each<[text: string, hands: string[]]>([
  ['he has 9 how often', ['a nine']],
  ['He is having queen there how many times out of 100', ['a queen']],
  ['so all kings call', ['a king']],
  ['can i make him fold his ten', ['a ten']],
  ['does he call with the king of hearts', ['the Kh in his hand']],
  ['how often has he a better 8', ['an eight better than mine']],
  // These are no hands of his.
  ['i have ace, does he pay', []],
  ['does he do that when the queen comes', []],
  ['does he call 9bb with any two', []],
  ['does he fold it 2 out of 3 times', []],
])('a bare rank is a hand with such a card: %s', (text, hands) => {
  // Order counts here too; a rank said twice must come back once.
  expect(bareRanksIn(text)).toEqual(hands);
});
