/*
 * Checks which hands handsNamed finds in a text, compared by their joined words, and that isAmong
 * matches combos against such a hand on a board. An empty string means that no hand was named.
 */
import { expect, test } from 'vitest';
import { isAmong } from '../hands/namedHands';
import { handsNamed } from './handsNamed';

test.each([
  ['how many 9s has he after calling the turn', 'a nine'],
  ['what does he bet for value, Tx or only Qx', 'a ten, a queen'],
  ['who raises there as a bluff, 75 and 53 i guess', '75, 53'],
  ['what about 72o or AA', '72o, AA'],
  ['he had two nines', '99'],
  ['ace ten?', 'AT'],
  ['has he the ace of hearts', 'the Ah'],
  ['do i bet with no flush draw, like 76', '76'],
  ['only two pair or better', 'two pair or better'],
  ["he hasn't played a hand in 10 minutes", ''],
])('hands that somebody speaks of: %s', (text, named) => {
  expect(
    handsNamed(text)
      .map(({ words }) => words)
      .join(', '),
  ).toBe(named);
});

test('what is better than a kind of hand belongs to it', () => {
  const [named] = handsNamed('two pair or better');
  const board = ['Ks', '9d', '4c', '2h', '7s'] as const;
  const held = ['Kd9c', '4h4d', 'AcAd', 'QhJh'].filter(combo => isAmong(combo, named!, board));
  // Kd9c makes two pair here and 4h4d a set. AcAd is only one pair and QhJh has none, so both stay
  // out.
  expect(held).toEqual(['Kd9c', '4h4d']);
});
