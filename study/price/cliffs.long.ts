/*
 * Searches four kinds of pots, each on all the boards below, for all-in answers where a fold
 * contradicts a call. Every pot is one test: it gathers the cliffs of all boards, prints the
 * dearest and fails if one costs more than half a big blind.
 */
import { expect, test } from 'vitest';
import { allInCliffs, priceRoad } from '../../testing/cliffs/allInCliffs';

const POTS = {
  'a single-raised pot, in position': { hero: 'BTN', preflop: 'BTN r2.5, SB f, BB c' },
  'a single-raised pot, out of position': { hero: 'BB', preflop: 'UTG r2.5, SB f, BB c' },
  'a 3-bet pot, in position': { hero: 'BTN', preflop: 'CO r2.3, BTN r7.5, SB f, BB f, CO c' },
  'a 3-bet pot, out of position': { hero: 'BB', preflop: 'BTN r2.5, SB f, BB r10, BTN c' },
};

/** Overpairs, top pairs, sets, draws, weak pairs and nothing, as far as each board has them. */
const HANDS: Record<string, string> = {
  Ks7d2c: 'AhAd KhKd 7h7c AhKc KcQc KhTh QhQd 9h9d AhQc',
  Jd6c4s: 'AhAd KhKd QhQd JhJc 6h6d AhJh KhJh ThTd 5h5d AhKh',
  '8c7d4c': 'AhAd KcKh ThTd 8h8d AcKc JcTc Th9h AhKh 5h5d',
  AhQd4s: 'AcAd QhQc AcKd AdQc AcTc KhKc QsJs 9h9d KsJs',
  KhKd5s: 'AcKc KcQc AhAd QhQd 5h5d 8h8d AcQc',
  Qh8h4c: 'AsAd 8s8d AsQs KsQs AhKh JhTh TcTd Ah5h',
  Ks7d2c4h: 'AhAd 7h7c AhKc KhTd QhQd 6h5h',
  Ks7d2c4h9s: 'AhAd 7h7c Kc9c AhKc KhTd QhQd 8h8d',
  Qh8h4c2s8d: 'AsAd 4s4d AsQs KsQs Ac8c 7h7d',
};

const PRICES = priceRoad(16);

test.each(Object.entries(POTS))('no fold contradicts a call in %s', (_name, pot) => {
  const cliffs = Object.entries(HANDS)
    .flatMap(([board, hands]) => allInCliffs({ ...pot, board }, hands.split(' '), PRICES))
    .sort((a, b) => b.costBb - a.costBb);
  // Printed before the expectation, which throws when it fails. That way the dearest cliffs can be
  // read in either case, also those that are small enough to pass.
  console.log(
    cliffs
      .slice(0, 12)
      .map(({ costBb, words }) => `${costBb.toFixed(1)}bb: ${words}`)
      .join('\n'),
  );
  expect(cliffs.filter(({ costBb }) => costBb > 0.5)).toEqual([]);
});
