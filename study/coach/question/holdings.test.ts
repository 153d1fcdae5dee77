/*
 * Checks the way from spoken cards to holdings and from holdings to combos. readHoldings and
 * oneCardIn are compared by the strings they return, isHolding by which combos it accepts on a
 * given board.
 */
import { expect, test } from 'vitest';
import { oneCardIn } from './handsNamed';
import { asOnePair, isHolding, readHoldings } from './holdings';

test.each<[text: string, holdings: string[]]>([
  ['and with the ace of spades and the king of hearts?', ['KhAs']],
  ['would it be better with ace of spades five of spades', ['5sAs']],
  ['would you bluff with 7 6 of hearts too', ['6h7h']],
  ['and nine eight suited', ['98s']],
  ['would you call with K Q', ['KQ']],
  ['is it good on K 9 4', []],
  ['if I had ace ten without the suits', ['ATo']],
  ["what if it wasn't suited", ['an offsuit hand']],
  ['how many 9s does he have by then', ['a nine']],
  ['does he fold a naked nine or pocket tens', ['TT', 'a nine']],
  ['how many of those are diamond draws', ['a flush draw']],
  ['there were three spades, how often is he flushed', ['a flush']],
  ['how many missed clubs are in his jam', ['a flush draw']],
  ['how many missed flush draws does he have', ['a flush draw']],
  ['how many of his hands have a queen or better', ['a queen or better']],
])('a hand is read however its cards are told: %s', (text, holdings) => {
  // Order matters: pairs come before kinds, so "TT" precedes "a nine" although the nine was said
  // first. Classes put the high card first, while the combos here end with it.
  expect(readHoldings(text)).toEqual(holdings);
});

test.each([
  ['if one of my queens had been a heart', 'the Qh for Q'],
  ['and if my ten was a club', 'the Tc for T'],
  ['with the ace of hearts', 'the Ah'],
  ['with the ace of hearts and the king of clubs', null],
])('one card that he exchanges: %s', (text, card) => {
  // Behind "for" stands the rank that gives way to the new card. Two named cards are no exchange
  // of one, hence null.
  expect(oneCardIn(text)).toBe(card);
});

test('one pair of nines is a single nine where another one lies there, and else two', () => {
  const onePair = asOnePair('a pair of nines');
  const held = (combo: string, board: string[]) => isHolding(onePair, combo, board);
  // Exactly two nines must lie in hand and board together. With 9h out there, 9cAd makes two and
  // 9c9d three; without it, they make one and two.
  expect([held('9cAd', ['9h', '5s', '2d']), held('9c9d', ['9h', '5s', '2d'])]).toEqual([true, false]);
  expect([held('9cAd', ['Kh', '5s', '2d']), held('9c9d', ['Kh', '5s', '2d'])]).toEqual([false, true]);
});

test('a queen or better is a pair of queens, or whatever beats it', () => {
  const board = ['Qs', '7c', '4h', '9d'];
  const isSo = (combo: string) => isHolding('a queen or better', combo, board);
  expect(['QhJh', 'KcKd', '7h7d', '9s7s'].filter(isSo)).toHaveLength(4);
  // JcJd pairs below the queen, AhKh pairs nothing, and in Ah9h the nine is paired, not the ace.
  expect(['JcJd', 'AhKh', 'Ah9h'].filter(isSo)).toEqual([]);
});

test.each([
  ['QQ with a heart', 'QhQc', 'QdQc'],
  ['AK with the Kh', 'KhAd', 'KcAh'],
])('%s', (holding, combo, other) => {
  const board = ['9h', '5s', '2d'];
  expect([isHolding(holding, combo, board), isHolding(holding, other, board)]).toEqual([true, false]);
});
