import { expect, test } from 'vitest';
import type { StreetNode } from '../solver/street';
import { type GradedPlay, gradeAction, labelOf } from './grading';

const reach = (...combos: string[]) => combos.map(combo => ({ combo, reach: 1, root_weight: 1 }));

/** "X 90 20, B 33 100 80" is a menu: how often each play is made in percent, and what it wins in percent of the pot, 100 chips. */
function spotOf(cards: string, menu: string) {
  const [combo = '', board = ''] = cards.split(' on ');
  const plays = menu.split(', ').map(play => /^(.+?) (\d+) (-?[\d.]+)$/.exec(play)!);
  const isFacing = menu.startsWith('F');
  const node = {
    menu: plays.map(([, code]) => code!),
    board: board.match(/../g)!,
    history: isFacing ? ['B 33'] : [],
    actor: 'ip',
    pot: 100,
    stack_oop: isFacing ? 467 : 500,
    stack_ip: 500,
    range_oop: reach('KcKd', '2h2d', 'QhJh', 'KcJc', 'KdTd'),
    range_ip: reach(combo),
  } as unknown as StreetNode;
  const [frequencies, action_ev] = [2, 3].map(place => plays.map(play => Number(play[place])));
  const aggregate = frequencies!.map(pct => pct / 100);
  return {
    node: { ...node, aggregate },
    combo: { combo, frequencies: frequencies!.map(pct => pct / 100), action_ev: action_ev!, input_weight: 1 },
  };
}

/** "mistake -30", "waits", or "none" for what nobody can judge. */
function verdictOn(cards: string, menu: string, play: GradedPlay, errorChips = 1): string {
  const { node, combo } = spotOf(cards, menu);
  const grade = gradeAction(node, combo, play, errorChips);
  if (!grade) return 'none';
  return grade.played.isSlowPlay ? 'waits' : `${grade.label} -${grade.lossPct}`;
}

const SET = '7c7h on Ks7d2c';
const [TURN, RIVER] = ['5h', '5h9s'];
const DRAW = 'AdJd on Ks7d2d';
const TOP_PAIR = 'KhQc on Ks7d2c5h9s';

test.each([
  ['the solver`s choice', SET, 'F 0 0, C 10 75, R 99 90 80', 'R 99', 'correct -0'],
  ['the fold of a set', SET, 'F 0 0, C 10 75, R 99 90 80', 'F', 'mistake -80'],
  ['a small loss', TOP_PAIR, 'F 0 0, C 90 30, R 99 10 27', 'R 99', 'inaccuracy -3'],
  ['a call with nothing', `4c3c on Ks7d2c${RIVER}`, 'F 100 0, C 0 -30', 'C', 'mistake -30'],
  ['the best hand, checked behind on the river', SET + RIVER, 'X 0 100, B 75 100 140', 'X', 'mistake -40'],
  ['an all-in with nothing', `4c3c on Ks7d2c${TURN}`, 'X 100 5, B 33 0 0, A 500 0 -60', 'A 500', 'mistake -65'],

  ['what the solver often does itself', TOP_PAIR, 'X 70 50, B 33 30 46', 'B 33', 'correct -0'],
  ['the same, though it loses a lot: it has not learned the line', TOP_PAIR, 'F 75 0, C 25 -36', 'C', 'none'],
  ['a line of which it knows little', 'KhQc on Ks7d2c', 'F 10 0, C 80 25, A 500 10 150', 'F', 'none'],
  ['what loses more than its own play there', 'KhQc on Ks7d2c', 'F 10 0, C 80 80, A 500 10 90', 'F', 'mistake -80'],

  ['a bet like the solver`s, but smaller', SET + TURN, 'X 0 150, B 50 0 190, B 150 100 194', 'B 50', 'correct -3'],
  ['one that the others would answer too well', SET + TURN, 'X 0 150, B 50 0 170, B 150 100 200', 'B 50', 'correct -3'],
  ['one that is next to nothing', SET + TURN, 'X 0 150, B 10 0 150, B 150 100 200', 'B 10', 'inaccuracy -40.6'],
  ['a larger one', SET + TURN, 'X 0 150, B 50 100 200, B 150 0 190', 'B 150', 'mistake -10'],
  ['a small bet where the solver checks', TOP_PAIR, 'X 95 60, B 33 0 50, B 150 5 60', 'B 33', 'mistake -10'],

  ['a flush draw that takes a free card', DRAW, 'X 5 60, B 33 95 70', 'X', 'waits'],
  ['a set that checks the flop', SET, 'X 5 130, B 33 95 150', 'X', 'waits'],
  ['the same on the turn', SET + TURN, 'X 5 130, B 33 95 150', 'X', 'mistake -20'],
  ['one pair that checks the flop', 'KhQc on Ks7d2c', 'X 5 80, B 33 95 90', 'X', 'mistake -10'],
  ['a draw that calls in place of raising', DRAW, 'F 0 0, C 5 40, R 99 95 50', 'C', 'waits'],
  ['a draw that had to fold', DRAW, 'F 95 0, C 5 -10, R 99 0 -20', 'C', 'mistake -10'],

  ['a set that raises where hardly anybody does', SET + TURN, 'F 0 0, C 98 130, R 99 2 110', 'R 99', 'waits'],
  ['the same with an all-in of many pots', SET + TURN, 'F 0 0, C 100 130, A 500 0 90', 'A 500', 'mistake -40'],
  ['two pair that only a set calls', '7s2s on Ks7d2c5h', 'F 0 0, C 98 90, R 99 2 70', 'R 99', 'mistake -20'],
  ['one pair that does so', 'KhQc on Ks7d2c', 'F 0 0, C 98 80, R 99 2 60', 'R 99', 'mistake -20'],

  ['a river call where only better hands call a raise', TOP_PAIR, 'F 0 0, C 5 60, R 99 95 75', 'C', 'correct -0'],
  ['one with a hand that others pay', SET + RIVER, 'F 0 0, C 5 100, R 99 95 140', 'C', 'mistake -40'],
])('%s', (_name, cards, menu, code, expected) => {
  expect(verdictOn(cards, menu, { code })).toBe(expected);
});

test('a loss within the error of the solve is none, but no error excuses a mistake', () => {
  const menu = 'F 0 0, C 10 97, R 99 90 100';
  expect(verdictOn(SET + RIVER, menu, { code: 'C' }, 4)).toBe('correct -0');
  expect(verdictOn(SET + RIVER, menu, { code: 'F' }, 110)).toBe('mistake -100');
});

test.each([
  [0.5, 10, 'mistake'],
  [1, 50, 'inaccuracy'],
  [1, 200, 'correct'],
  [3.5, 110, 'mistake'],
])('who gives up %sbb of a pot of %sbb is told: %s', (lossBb, potBb, label) => {
  expect(labelOf(lossBb, potBb)).toBe(label);
});

// A check wins 50, a bet of 33 wins 80 and one of 66 wins 40.
test.each([
  ['between two sizes', 'B 66', 49.5, 2, 'B 49.5'],
  ['beside the best one', 'B 33', 41.25, 1, 'B 41.25'],
  ['below the smallest', 'B 33', 16.5, 0.3, 'B 16.5'],
  ['halfway from the largest to the all-in', 'B 66', 283, 21, 'B 283'],
])('the price of a bet %s', (_name, code, chips, evLossBb, played) => {
  const { node, combo } = spotOf('KhAh on Ks7d2c', 'X 0 50, B 33 100 80, B 66 0 40, A 500 0 -300');
  expect(gradeAction(node, combo, { code, chips }, 0)).toMatchObject({ evLossBb, played: { actionId: played } });
});

test('a size that the solve lacks is told as it was on the table, also when its pot was a little other', () => {
  const { node, combo } = spotOf('KhAh on Ks7d2c', 'X 0 50, B 33 90 80, B 66 10 40');
  const play = { code: 'B 33', chips: 40.62, tableChips: 40 };
  expect(gradeAction(node, combo, play, 0)!.played).toMatchObject({ actionId: 'B 40', amountBb: 4 });
});
