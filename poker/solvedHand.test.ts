/*
 * Pins down what solving a hand yields: its name, its key and its best five cards in order. Each
 * hand in the table also goes through the fast key, which has to agree with the full one. The
 * later tests cover the case where the two keys differ, and input that is refused.
 */
import { expect, test } from 'vitest';
import { compareKeys, fastHandKey, handKey, keyString, solve, solvedFacts } from './solvedHand';

// With three pairs, the third competes as kicker: 5d and 5c serve equally well, and the later 5c
// is taken.
test.each([
  ['Ac 2d 3h 4s 5c Kd Kh', 'Straight', '4:5', '5c 4s 3h 2d Ac'],
  ['Ac 2d 3h 4s 5c 6d Kh', 'Straight', '4:6', '6d 5c 4s 3h 2d'],
  ['Ah Kh Qh Jh Th 9h 2c', 'Royal Flush', '8:14', 'Ah Kh Qh Jh Th'],
  ['Ah 2h 3h 4h 5h 6c Kd', 'Straight Flush', '8:5', '5h 4h 3h 2h Ah'],
  ['Kh Kd 7s 7c Ad 2c 3s', 'Two Pair', '2:13:7:14', 'Kh Kd 7s 7c Ad'],
  ['Kh Kd 7s 7c 5d 5c 3s', 'Two Pair', '2:13:7:5', 'Kh Kd 7s 7c 5c'],
  ['9h 9d 9c 4d 4c 4h Ks', 'Full House', '6:9:4', '9h 9d 9c 4c 4h'],
  ['9h 9d 9c 9s 4c 4h Ks', 'Four of a Kind', '7:9:13', '9h 9d 9c 9s Ks'],
  ['Qs Qd 9c 7d 2h 3c', 'Pair', '1:12:9:7:3', 'Qs Qd 9c 7d 3c'],
])('the best of %s', (text, name, key, bestFive) => {
  const cards = text.split(' ');
  const facts = solvedFacts(solve(cards));
  expect([facts.name, facts.rankKeyString, facts.bestFive.join(' ')]).toEqual([name, key, bestFive]);
  expect(keyString(fastHandKey(cards))).toBe(key);
});

test('only the fast key lists every card of a long flush', () => {
  const cards = ['2h', '3d', 'Ah', 'Kh', 'Qh', 'Jh', '9h'];
  expect(fastHandKey(cards)).toEqual([5, 14, 13, 12, 11, 9, 2]);
  expect(handKey(solve(cards))).toEqual([5, 14, 13, 12, 11, 9]);
  // The first six entries match, then the 2 meets a missing rank that counts 0. Keys from the two
  // functions therefore can't be mixed when comparing flushes.
  expect(compareKeys(fastHandKey(cards), handKey(solve(cards)))).toBe(1);
  expect(compareKeys([1, 14, 13], [1, 14, 13, 2])).toBe(-1);
  expect(compareKeys([4, 5], [4, 5])).toBe(0);
});

test('cards that make no hand are an error', () => {
  expect(() => solve(['Ah', 'Kh', 'Qh', 'Jh'])).toThrow('Unable to solve hand: Ah Kh Qh Jh');
  // Five cards, but only four distinct ones.
  expect(() => solve(['Ah', 'Ah', 'Qh', 'Jh', '2c'])).toThrow('Unable to solve hand: Ah Ah Qh Jh 2c');
});
