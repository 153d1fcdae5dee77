/*
 * Checks when a bet larger than the solver's needs an answer of its own, on the river by equity
 * and before it by size alone.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../../solver/street';
import { isAnswerOfPrice } from './facedPrice';

/** Top pair beats half of what bets here. Chips are hundredths of a big blind. */
const node = (board: string[]) =>
  ({
    menu: ['F', 'C'],
    board,
    actor: 'ip',
    pot: 3000,
    range_oop: [
      { combo: '9h9d', reach: 2 },
      { combo: 'JcTc', reach: 1 },
    ],
  }) as unknown as StreetNode;
const river = ['Kh', '9s', '5d', '6c', '2h'];
const faced = { code: 'B 1000', isNearest: true, chips: 1500 };

// On the river KcQc loses to the nines and beats JcTc, by reach a third. The 500 chips more
// therefore cost 500 * (2/3 - 1) = -167: a gain of 100 turns into a loss, one of 900 stays a gain.
test.each([
  ['a call that wins against the smaller bet alone', faced, river, 100, true],
  ['one that wins against both', faced, river, 900, false],
  ['a bet that the solver knows', { ...faced, isNearest: false }, river, 100, false],
  ['a smaller bet, against which a call only gets better', { ...faced, chips: 700 }, river, 50, false],
  ['a bet a little above the largest, before the river', { ...faced, chips: 1200 }, river.slice(0, 3), 100, false],
  ['one far above it, however good the call is', faced, river.slice(0, 3), 900, true],
])('%s', (_name, bet, board, callEv, expected) => {
  expect(isAnswerOfPrice(bet, node(board), { combo: 'KcQc', action_ev: [0, callEv] })).toBe(expected);
});
