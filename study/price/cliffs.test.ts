import { expect, test } from 'vitest';
import { allInAnswers, allInCliffs, priceRoad } from '../../testing/cliffs/allInCliffs';

const IN_3BET_POT = { hero: 'BB', preflop: 'BTN r2.5, SB f, BB r10, BTN c' };
const IN_SMALL_POT = { hero: 'BTN', preflop: 'BTN r2.5, SB f, BB c' };

/** `npm run test:long -- cliffs` walks many more. */
test.each([
  [IN_3BET_POT, '8c7d4c', 'AhAd ThTd 8h8d AcKc JcTc'],
  [IN_SMALL_POT, 'Ks7d2c4h9s', 'AhAd 7h7c Kc9c AhKc KhTd 8h8d'],
])('nobody folds to a better price or with a better hand: %o, %s', (pot, board, hands) => {
  const cliffs = allInCliffs({ ...pot, board }, hands.split(' '), priceRoad(6));
  expect(cliffs.filter(({ costBb }) => costBb > 0.5)).toEqual([]);
});

/** People shove overpairs and top pairs for few pots, and two pair or better for many, whatever else they came with. */
test.each([
  ['aces over a bet in a 3-bet pot', IN_3BET_POT, 'Jh8s3c', 'AcAd', 2.5, 'call'],
  ['top pair with the best kicker', IN_3BET_POT, 'KhTh6d', 'AdKs', 2.5, 'call'],
  ['ace-king without a pair', IN_3BET_POT, 'Jh8s3c', 'AcKd', 2.5, 'fold'],
  ['jacks below an ace', IN_3BET_POT, 'AhQd4s', 'JcJs', 2.5, 'fold'],
  ['top pair with few chips in a small pot', IN_SMALL_POT, 'Ks7d2c', 'KhQd', 1.8, 'call'],
  ['aces against the whole stack', IN_SMALL_POT, 'Ks7d2c', 'AsAc', 10.5, 'fold'],
  ['a set against it', IN_SMALL_POT, 'Ks7d2c', '7h7c', 10.5, 'call'],
])('%s', (_name, pot, board, cards, pots, play) => {
  expect(allInAnswers({ ...pot, board })(cards, pots, true).play).toBe(play);
});
