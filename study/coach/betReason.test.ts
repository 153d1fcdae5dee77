import { expect, test } from 'vitest';
import type { StreetNode } from '../../solver/street';
import { betReason } from './betReason';
import type { DecisionSpot } from './decisionSpot';

const BOARD = ['Kh', '7s', '2d'];

/** The opponent answers a bet, folding each hand so often. */
function reasonWith(combo: string, folds: Record<string, number>, board = BOARD) {
  const hands = Object.entries(folds).map(([one, share]) => ({
    combo: one,
    input_weight: 1,
    frequencies: [share, 1 - share],
  }));
  const reach = hands.map(({ combo }) => ({ combo, reach: 1, root_weight: 1 }));
  const his = { board, menu: ['F', 'C'], combos: { all: hands }, range_oop: reach, range_ip: reach };
  const spot = {
    node: { board, menu: ['X', 'B 18'] },
    combo,
    opponent: 'BB',
    nodeAfter: () => his as unknown as StreetNode,
  };
  return betReason(spot as unknown as DecisionSpot, 'B 18');
}

test('a strong hand bets because worse ones pay', () => {
  // His ace-king can't be there beside the player's own.
  const folds = { QcJc: 1, '8c8d': 0, '9c9d': 0, '7c7d': 0, AsKs: 0 };
  expect(reasonWith('AsKd', folds)).toBe(
    'Worse hands pay: BB goes on with 80% of his hands, and 67% of these are worse than yours.',
  );
});

test('a hand with nothing bets for the folds, and for what it can become', () => {
  expect(reasonWith('AcQd', { '3c3d': 1, Tc9c: 1, KcJc: 0, '7c7d': 0 })).toBe(
    'BB folds **50%** of his hands to a bet, and 50% of these are better than yours. Called, 3 cards still pair your ace.',
  );
  expect(reasonWith('AcQd', { Jc9c: 1, KcJc: 0 })).toMatch(
    /folds \*\*50%\*\* of his hands to a bet, which would still win 2\d% of the pots against yours/,
  );
});

test('where nobody folds, or only worse hands on the river, no reason is made up', () => {
  expect(reasonWith('AcQd', { '3c3d': 0, KcJc: 0 })).toBeNull();
  expect(reasonWith('AcQd', { Jc9c: 1, KcJc: 0 }, [...BOARD, '3s', '4s'])).toBeNull();
});
