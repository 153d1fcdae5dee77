/*
 * Checks that the first combo from combosOf has made what most combos of the holding make on that
 * board.
 */
import { expect, test } from 'vitest';
import { madeWords } from './makeUp';
import { combosOf } from './strangeHand';

test.each([
  ['A9', 'ace high'],
  ['A9s', 'ace high'],
  ['AdTd', 'flush'],
  ['K9', 'top pair'],
])('%s on a flop of diamonds stands first as %s', (holding, made) => {
  const board = ['Kd', '6d', '3d'] as const;
  expect(madeWords(combosOf(holding, { board: [...board] })[0]!, [...board])).toContain(made);
});
