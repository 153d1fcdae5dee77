/*
 * Gives the opponent only one combo against pocket aces, so that the share of cards that overtake
 * them can be counted by hand.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../../../solver/street';
import { freeCardWords } from './freeCard';

const shareOf = (board: string[], his: string[]) => {
  const range_ip = his.map(combo => ({ combo, reach: 1, root_weight: 1 }));
  return freeCardWords({
    node: { board, actor: 'oop', menu: ['X'], range_ip } as unknown as StreetNode,
    combo: 'AsAd',
  });
};

// Six cards are known, which leaves 46, and two of those are taken as his: 9 hearts of 44 are 20%,
// 2 queens 5%.
test.each<[string, string[], string[], string | null]>([
  ['nine hearts make a flush', ['Kh', '7h', '2d', '3s'], ['QhJh'], '**20%**'],
  ['a pair has two outs', ['Kh', '7h', '2d', '3s'], ['QcQs'], 'only **5%**'],
  ['who is behind protects nothing', ['Kh', '7h', '2d', '3s'], ['KsKd'], null],
  ['no card comes after the river', ['Kh', '7h', '2d', '3s', '4c'], ['QhJh'], null],
])('what a free card costs aces: %s', (_name, board, his, told) => {
  if (told) expect(shareOf(board, his)).toContain(told);
  else expect(shareOf(board, his)).toBeNull();
});
