/*
 * Checks the description of a board from three to five cards: street, pairing, suits and the
 * straights within reach. The table compares only window names, in the order analyzeBoard gives
 * them, from low to high. The second test looks inside the windows, at the ranks they have and
 * lack.
 */
import { expect, test } from 'vitest';
import { analyzeBoard } from './boardAnalysis';

test.each([
  ['Kh7h2h', 'flop', 'unpaired', 'monotone', []],
  ['9s8d7c2h', 'turn', 'unpaired', 'rainbow', ['9_high', 'T_high', 'J_high']],
  ['As2d4cKhKd', 'river', 'paired', 'two_tone', ['wheel']],
  ['KhKs7h7s2h', 'river', 'double_paired', 'three_flush', []],
  ['KhKs7h7s', 'turn', 'double_paired', 'double_two_tone', []],
  ['KhKsKd7h7s', 'river', 'full_house', 'double_two_tone', []],
  ['KhKsKdKc', 'turn', 'quads', 'rainbow', []],
  ['KhKsKd', 'flop', 'trips', 'rainbow', []],
  ['2c5c9cJcKd', 'river', 'unpaired', 'four_flush', ['K_high']],
  ['2c5c9cJcKc', 'river', 'unpaired', 'board_flush', ['K_high']],
])('%s', (cards, street, pairedness, suitTexture, windows) => {
  const board = analyzeBoard(cards);
  expect(board).toMatchObject({ street, pairedness, suitTexture });
  expect(board.straightWindows.map(({ name }) => name)).toEqual(windows);
});

test('a board says which ranks one card short of a straight are missing', () => {
  // 9-8-7-6 lacks the 5 for the nine-high window and the ten for the ten-high one.
  expect(analyzeBoard('9s8d7c6h2c')).toMatchObject({
    madeStraightOnBoard: false,
    oneCardStraightCompletionRanks: [10, 5],
    boardMadeHand: { rankKeyString: '0:9:8:7:6:2' },
  });
  expect(analyzeBoard('9s8d7c6h5c').madeStraightOnBoard).toBe(true);
  // In the wheel the ace is listed first but keeps its value 14.
  expect(analyzeBoard('5s4d2c').straightWindows[0]).toEqual({
    name: 'wheel',
    highRank: 5,
    highRankLabel: '5',
    presentRanks: [2, 4, 5],
    missingRanks: [14, 3],
  });
});
