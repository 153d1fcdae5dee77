/*
 * Follows a hand said to be better than the player's from the words to a verdict on one concrete
 * hand. The text is read into a holding, betterThanOwn puts the player's cards in place of "mine",
 * and only then can isHolding or startingKindOf compare. On a board the made hand or the draw
 * decides, before the flop the ranks do.
 */
import { expect, test } from 'vitest';
import { betterThanOwn } from './betterHands';
import { isHolding, readHoldings, startingKindOf } from './holdings';

/** He is asked about with 7d6d on K83 with two diamonds, unless another hand is named. */
test.each<[text: string, other: string, isMeant: boolean, own?: string, board?: string[]]>([
  ['How often does he have the better flush draw?', '9dTd', true],
  ['How often does he have the better flush draw?', '4d5d', false],
  ['How often does he have the better flush draw?', 'AcKc', false],
  ['a flush draw', '4d5d', true],
  ['how many diamonds are higher than mine', '9dTd', true],
  ['higher diamonds', '9dTd', true, '6d7d', ['Kd', '8d', '3s', '2d']],
  ['higher diamonds', '4d5d', false, '6d7d', ['Kd', '8d', '3s', '2d']],
  ['can he have a bigger set', '8h8c', true, '3c3d'],
  ['can he have a bigger set', '3c3d', false, '8h8c'],
  ['has he a better king', 'KcAc', true, 'KhQh'],
  ['has he a better king', 'KcJc', false, 'KhQh'],
])('%s: %s', (text, other, isMeant, own = '6d7d', board = ['Kd', '8d', '3s']) => {
  // Without "better than mine" at its end a holding passes through unchanged, which is why the
  // plain "a flush draw" still accepts 4d5d.
  const [holding] = readHoldings(text).map(one => betterThanOwn(one, own));
  expect(isHolding(holding!, other, board)).toBe(isMeant);
});

test('before the flop nobody has a draw', () => {
  expect(isHolding('AK without a flush draw', 'AhKh', [])).toBe(true);
  expect(isHolding('a flush draw', 'AhKh', [])).toBe(false);
});

test('before the flop a bigger pair is one with higher cards', () => {
  const [holding] = readHoldings('how often does he have a bigger pair');
  const { has } = startingKindOf(betterThanOwn(holding!, '9c9d'))!;
  // The comparison is strict, so 99 doesn't beat itself. A pair starts 169 points up, while AKs
  // reaches only 13 * 12 + 11 = 167.
  expect(['TT', '99', '88', 'AKs'].filter(has)).toEqual(['TT']);
});
