/*
 * Checks the sentences that betReason and checkReason give for a bet of 18, or their null, against
 * small made-up ranges. reasonWith builds a reply of only fold and call from a table of fold
 * shares, while the last test also lets the opponent raise, or bet after a check. Every hand
 * weighs 1, so the percentages can be counted by hand.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../../solver/street';
import { betReason, checkReason } from './betReason';
import type { DecisionSpot } from './decisionSpot';

const BOARD = ['Kh', '7s', '2d'];

/** The opponent answers a bet, folding each hand so often. */
function reasonWith(combo: string, folds: Record<string, number>, board = BOARD, pot = 0) {
  const hands = Object.entries(folds).map(([one, share]) => ({
    combo: one,
    input_weight: 1,
    frequencies: [share, 1 - share],
  }));
  const reach = hands.map(({ combo }) => ({ combo, reach: 1, root_weight: 1 }));
  const his = { board, menu: ['F', 'C'], combos: { all: hands }, range_oop: reach, range_ip: reach };
  // Only some fields are filled in. The casts hide a missing one from the type check, so it shows
  // up only when a test runs.
  const spot = {
    node: { board, menu: ['X', 'B 18'], pot },
    combo,
    opponent: 'BB',
    nodeAfter: () => his as unknown as StreetNode,
  };
  return betReason(spot as unknown as DecisionSpot, 'B 18');
}

test('a strong hand bets because worse ones pay', () => {
  // His ace-king can't be there beside the player's own.
  const folds = { QcJc: 1, '8c8d': 0, '9c9d': 0, '7c7d': 0, AsKs: 0 };
  // Three of the four hands left go on, and the eights and nines are the worse ones: 2 of 3.
  expect(reasonWith('AsKd', folds)).toBe(
    'Worse hands pay: BB goes on with 75% of his hands, and 67% of these are worse than yours.',
  );
});

test('a hand with nothing bets for the folds, and for what it can become', () => {
  // The threes are ahead of ace-high and ten-nine is behind, so half of the folds are better. With
  // the pot at 0 the bet needs 100% folds, so it is never told as paid for.
  expect(reasonWith('AcQd', { '3c3d': 1, Tc9c: 1, KcJc: 0, '7c7d': 0 })).toBe(
    'BB folds **50%** of his hands to a bet, and 50% of these are better than yours. Called, 3 cards still pair your ace.',
  );
  expect(reasonWith('AcQd', { Jc9c: 1, KcJc: 0 })).toMatch(
    /folds \*\*50%\*\* of his hands to a bet, which would still win 2\d% of the pots against yours/,
  );
});

test('a bluff is told what it needs where enough folds', () => {
  // Half of these fold. A bet of 18 into 36 needs 18 / 54, or 33%, but into 17 it needs 18 / 35,
  // or 51%.
  const folds = { '3c3d': 1, Tc9c: 1, KcJc: 0, '7c7d': 0 };
  expect(reasonWith('AcQd', folds, BOARD, 36)).toContain(
    'That alone pays for the bet, which must work 33% of the time.',
  );
  expect(reasonWith('AcQd', folds, BOARD, 17)).not.toContain('pays for the bet');
});

test('where nobody folds, or only worse hands on the river, no reason is made up', () => {
  expect(reasonWith('AcQd', { '3c3d': 0, KcJc: 0 })).toBeNull();
  // With the board full, the jack-high hand that folds could win nothing any more.
  expect(reasonWith('AcQd', { Jc9c: 1, KcJc: 0 }, [...BOARD, '3s', '4s'])).toBeNull();
});

/** The other one raises a bet with some of these hands, and after a check bets them himself. */
test.each([
  ['a set is paid by his own bets', '7c7d', true, 'After a check BB bets **100%** of his hands himself, and 100% of'],
  ['a set fears no raise', '7c7d', false, null],
  ['what is behind the raises would have to go', 'KcQc', false, 'BB would raise a bet **33%** of the time'],
])('why a check is good: %s', (_name, combo, canBet, reason) => {
  const combos = ['AsKs', 'QdJd', '9c9d'].map(one => ({ combo: one, input_weight: 1 }));
  const reach = combos.map(({ combo }) => ({ combo, reach: 1, root_weight: 1 }));
  const nodeOf = (menu: string[], frequenciesOf: (combo: string) => number[]) => ({
    board: BOARD,
    menu,
    combos: { all: combos.map(one => ({ ...one, frequencies: frequenciesOf(one.combo) })) },
    range_oop: reach,
    range_ip: reach,
  });
  // One hand of three always raises, which makes the 33%. It is behind a set but ahead of
  // king-queen.
  const answers = nodeOf(['F', 'C', 'R 60'], one => (one === 'AsKs' ? [0, 0, 1] : [0.1, 0.9, 0]));
  const bets = nodeOf(['X', 'B 18'], () => [0, 1]);
  const spot = {
    node: { board: BOARD, menu: ['X', 'B 18'] },
    combo,
    opponent: 'BB',
    // Null after the check takes away his own bet, so the later reasons get their turn.
    nodeAfter: (code: string) => (code === 'X' ? (canBet ? bets : null) : answers),
  };
  const told = checkReason(spot as unknown as DecisionSpot, 'B 18');
  if (reason) expect(told).toContain(reason);
  else expect(told).toBeNull();
});
