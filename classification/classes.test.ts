/*
 * Pins the ids and names that the classification gives to the traits of a hand, from positions and
 * bet sizes to flops and hand strengths. Each test feeds literal inputs through the functions and
 * compares them with numbers written out here, so a shifted bound or a changed order of ids shows
 * at once.
 */
import { expect, test } from 'vitest';
import { boardClassHash, classifyFlop } from './boardClass';
import { positionId, potFamilyId, roomIdHash, sizeBucket, stackBucket } from './dimensions';
import { handClassId } from './handClass';
import { classifyHandStrength } from './handStrength';

test('positions, pot types, sizes, stacks and rooms have their numbers', () => {
  expect(['bu', ' Button ', 'Lojack', 'MP+2', 'MP', 'UTG+3', 'UTG 2', '', 'EP'].map(positionId)).toEqual(
    [1, 1, 5, 5, 4, 8, 8, 0, 0], // the lojack comes after the middle position, not before
  );
  expect(['srp', '3-bet', '5bp+', 'walk', 'c4bp', 'Limped', undefined].map(potFamilyId)).toEqual([1, 2, 4, 6, 1, 1, 1]);
  // A bound belongs to the bucket below it: 33 is still in 1, 33.01 already in 2.
  expect([-1, 33, 33.01, 66, 100, 150, 150.5].map(pct => sizeBucket(pct, false))).toEqual([1, 1, 2, 2, 3, 4, 5]);
  expect(sizeBucket(10, true)).toBe(6);
  // Stacks are in tenths of a big blind, and here a bound opens the next bucket: 150, which is 15
  // big blinds, is in 2.
  expect([0, 149, 150, 1199, 1200].map(stackBucket)).toEqual([1, 1, 2, 6, 7]);
  // The last name is known for a 31-based string hash of exactly -2^31, whose absolute value no
  // longer fits a signed 32-bit integer.
  expect(['', 'abc', 'polygenelubricants'].map(roomIdHash)).toEqual([1, 96354, 2 ** 31]);
});

// The ids run row by row through a 13 by 13 grid from the aces down, with the lower card as the
// row when the suits differ: T9 offsuit is 5 * 13 + 4 + 1 = 70.
test.each([
  ['As', 'Kd', 14],
  ['Kd', 'As', 14],
  ['ah', 'kh', 2],
  ['2c', '2d', 169],
  ['Ts', '9d', 70],
  ['7h', '2c', 164],
  ['10h', '9h', 0],
  ['', '9h', 0],
])('the starting hand %s %s is number %i', (card1, card2, id) => {
  expect(handClassId(card1, card2)).toBe(id);
});

// 8h 9h Td, for example, is 2 * 18 for its tier + 6 for two suits + 0 for no pair + 2 for
// connected + 1 = 45.
test.each([
  ['Ah Kd Qc', 2],
  ['Ah 2h 3h', 15],
  ['8h 9h Td', 45],
  ['Kh 7d 2c', 19],
  ['Kh Kd 2h', 29],
  ['Ah 5d 3c', 3], // a wheel draw
  ['Ah Qd 2c', 2],
  ['7h 7d 7c', 60],
  ['7h 7d', 55],
])('the flop %s is number %i', (flop, id) => {
  expect(boardClassHash(classifyFlop(flop.split(' ')))).toBe(id);
});

test('what the record says about a flop decides: three of a kind is no pair', () => {
  const flags = { isRainbow: true, isPaired: false, highestCard: '7' };
  expect(boardClassHash(classifyFlop(['7h', '7d', '7c'], flags))).toBe(57);
});

test.each([
  ['8h8d', 'Kh 5d 2c', 'air'],
  ['AhKd', 'Ac Ks 5d', 'twoPair'],
  ['5h5d', 'Ac Ah 7d', 'twoPair'],
  ['KhKd', 'Qc 7h 2d', 'overPair'],
  ['2h2d', '5c 6h 9d', 'underPair'],
  ['5h5d', '5c 6h 9d', 'set'],
  ['5h6d', '5c 5s 9d', 'trips'],
  ['9h8d', '9c 5s 2d', 'topPair'],
  ['5h8d', '9c 5s 2d', 'middlePair'],
  ['2h8d', '9c 5s 2c', 'weakPair'],
  ['2h3d', 'Ac Kh Qd Js Ts', 'straight'],
  ['Ah2d', '3c 4h Kd', 'oesd'],
  ['Ah2d', '3c 5h Kd', 'gutshot'],
  ['Ah9h', '3h 5h Kd', 'flushDraw'],
  ['5h6h', '7h 8h 9h', 'flush'],
  ['Ah9d', '3c 6h Kd', 'aceHigh'],
  ['KhKd', 'Kc 7h 7d', 'fullHouse'],
  ['KhKd', '7c 7s 7h 7d 2c', 'quads'],
])('%s on %s is %s', (holeCards, board, strength) => {
  expect(classifyHandStrength(holeCards, board.split(' '))).toBe(strength);
});
