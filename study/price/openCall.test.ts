/*
 * Checks which way openCallOf leans for one hand on a finished board, and why. Each row gives a
 * bet and the hands that may have made it. The price comes from potOddsOf, as openCallOf expects
 * it.
 */
import { expect, test } from 'vitest';
import type { Card } from '../../poker/cards';
import { type Bettors, openCallOf } from './openCall';
import { potOddsOf } from './potOdds';

const BOARD = 'Kd9h4c7h2s'.match(/../g) as Card[];
const range = (combos: string) =>
  combos
    .split(' ')
    .filter(Boolean)
    .map(combo => ({ combo, weight: 1 }));
const SETS = '9c9d 9d9s 7c7d 4d4s';
/**
 * Twenty hands. Against the eight better ones of the second row, a bet of 12 wants 0.273 / 0.727 *
 * 8 = 3 of them, which is the 15% in its reason.
 */
const WORSE = 'KcTc KsTs QcJc QdJd AcTc AsTs JcTc JdTd 8c8d 8d8s 6c6d 5c5d AcQc AdQd AcJc AdJd QcTc QdTd 9c8c 9s8s';

/** KhQd faces a bet into 20bb, and beats nothing that is strong. */
test.each<
  [
    string,
    { betBb: number; isRaise?: boolean } & Partial<Record<keyof Bettors, string>>,
    'call' | 'fold' | null,
    reason?: string,
  ]
>([
  ['a bet, of hands that are mostly worse', { betBb: 12, all: `9c9d ${WORSE}` }, 'call'],
  [
    'a bet, of hands that are often better',
    { betBb: 12, all: `${SETS} 7d7s 2c2d AcKc AsKs ${WORSE}` },
    'fold',
    'bet 15% of his worse',
  ],
  ['a bet, with hardly a worse hand', { betBb: 12, all: `${SETS} QcJc` }, 'fold', 'Even with all his worse hands'],
  ['a bet that would take too many bluffs', { betBb: 30, all: `9c9d ${WORSE}` }, 'fold'],
  ['a raise of the same hands', { betBb: 12, isRaise: true, all: `9c9d ${WORSE}` }, 'fold'],
  ['a bet with which the solver has enough bluffs', { betBb: 12, solved: `${SETS} QcJc JcTc JdTd` }, 'call'],
  [
    'one where it has just so many',
    { betBb: 12, solved: '9c9d 9d9s 7c7d 4d4s 4s4h 2c2d 2d2h 7d7s QcJc JcTc JdTd' },
    null,
  ],
  ['one where it has none', { betBb: 12, solved: SETS }, 'fold'],
])('where a call hangs on his bluffs, one leans by %s', (_name, { betBb, isRaise, ...given }, lean, reason = '') => {
  // The pot already holds the bet: 12 into 20 asks for 12 / 44 = 27.3%, and 30 for 30 / 80 =
  // 37.5%, more than the bluffs that openCallOf expects.
  const odds = potOddsOf(20 + betBb, { toCallBb: betBb, addedBb: betBb, raiseToBb: isRaise ? 2 * betBb : null });
  if (!odds.isFacingBet) throw new Error('there is a bet');
  const { all = WORSE, strong = SETS, solved = '' } = given;
  const open = openCallOf('QdKh', BOARD, odds, {
    all: range(all),
    strong: range(strong),
    solved: range(solved),
  });
  // With all cards out the strong hands leave him 0 and the worse ones 1, so the share of bluffs
  // wanted is the price itself.
  expect(open?.share).toBeCloseTo(odds.requiredEquity);
  expect(open?.lean).toBe(lean);
  expect(open?.reason).toContain(reason);
});
