import { expect, test } from 'vitest';
import { readShortHand } from '../testing/shortHand';
import { heroDecisions } from './heroDecisions';
import { missedAdvice } from './missedAdvice';

test.each([
  ['a call that the charts fold', 'CO', 'AhJc', 'UTG r2.5, CO c', ['Fold']],
  ['one that they make', 'BTN', 'KhQh', 'UTG r2.5, BTN c', []],
  ['one of two plays that they mix', 'BB', 'AhJc', 'CO r2.5, BB c', []],
  ['a call in place of a raise', 'BB', 'AhKc', 'BTN r2.5, BB c', ['3-bet']],
  ['an open that they fold', 'BTN', '7h2c', 'BTN r2.5, BB c', ['Fold']],
  ['an open, and the call of a 3-bet', 'UTG', 'ThTc', 'UTG r2.5, BTN r8, UTG c', []],
  ['a limp behind a limper with the best hand', 'CO', 'AhAc', 'UTG c, CO c, BB x', ['Raise with AA']],
])('before the flop, %s', (_name, hero, cards, preflop, missed) => {
  const hand = readShortHand({ hero, cards, board: 'Ks7d2c', preflop, flop: `${preflop.slice(-4, -2).trim()} x` });
  expect(missedAdvice(hand, heroDecisions(hand)).map(({ verdict }) => verdict)).toEqual(missed);
});
