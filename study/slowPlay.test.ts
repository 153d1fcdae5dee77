/*
 * Checks canWait on a table of hands, each with a board, a play and what that play earns, against
 * a pot of 55 chips. The earnings lie on both sides of the pot, or of zero for draws, since those
 * are the two bars to pass.
 */
import { expect, test } from 'vitest';
import { canWait } from './slowPlay';

// The pot is 5.5 big blinds, and a bet wins more.
test.each([
  ['a set may check the flop', 'KdKh', 'Ks8s3h', 'X', 110, true],
  ['and a straight', '8c9c', '7s6s5h', 'X', 110, true],
  ['a hand that wins little later may not', '3c8c', 'Ks8s3h', 'X', 40, false],
  ['nor aces, on which everybody reckons', 'AcAd', 'Js6h4d', 'X', 80, false],
  ['nor a set a second time', 'KdKh', 'Ks8s3h2c', 'X', 110, false],
  ['a set may call the flop', '8c8d', 'Ks8s3h', 'C', 110, true],
  ['top pair may call the turn', 'JcKc', 'Ks8s3h2c', 'C', 69, true],
  ['a flush draw may check, whatever it wins', '9s2s', 'Ks8s3h', 'X', 20, true],
  ['and on the turn call', '9s2s', 'Ks8s3h2c', 'C', 5, true],
  ['but not where it should fold', '9s2s', 'Ks8s3h2c', 'C', -5, false],
  ['nobody waits on the river', '8c8d', 'Ks8s3h2c4d', 'C', 110, false],
])('%s', (_name, combo, board, code, ev, expected) => {
  // A check means that no bet is faced, so the menu has no fold.
  const menu = code === 'X' ? ['X', 'B 18'] : ['F', 'C', 'R 54'];
  const node = { board: board.match(/../g)!, menu, pot: 55 };
  // The other plays earn 150, more than any tested one, so waiting is allowed though it isn't the
  // best play.
  const evs = menu.map(one => (one === code ? ev : 150));
  expect(canWait(node, { combo, action_ev: evs }, code)).toBe(expected);
});
