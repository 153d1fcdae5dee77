/*
 * Checks range equities by hands that can be counted out, and the fast sweep by the slower
 * comparison of all pairs. Both ways get the same match and the same runouts, so their sums must
 * agree combo by combo. The sample of flop runouts is fixed too, since other results rest on it.
 */
import { expect, test } from 'vitest';
import { cardCode, FULL_DECK } from './cards';
import { sweepRanges } from './equitySweep';
import { comboEquityVsRange, comparePairs, enumerateRunouts, matchRanges, rangeVsRangeEquity } from './rangeEquity';

const range = (text: string) => text.split(' ').map(combo => ({ combo, weight: 1 }));

test('a flop has always the same sample of its runouts', () => {
  const cards = (runout: readonly number[]) => runout.map(code => FULL_DECK[code]).join(' ');
  const board = ['As', 'Kd', '7h'];
  expect(enumerateRunouts(board, 60).slice(0, 3).map(cards)).toEqual(['2d Th', '3s Qc', '4c 6d']);
  // Without a limit nothing is sampled: 49 live cards make 49 * 48 / 2 = 1176 pairs, a turn leaves
  // 48 cards, and a river has one empty runout.
  expect([board, [...board, '2c'], [...board, '2c', '2d']].map(cards => enumerateRunouts(cards).length)).toEqual([
    1176, 48, 1,
  ]);
});

test('ranges meet only where their cards differ', () => {
  const board = ['2c', '7d', '9h', 'Js', '3c'];
  // AhAd can't meet AhAs, so it wins all of its 3. KhKd meets a weight of 4 and wins 2.5 of it,
  // half a point of that from the tie with KcKs.
  const result = rangeVsRangeEquity(range('AhAd KhKd'), [...range('AhAs KcKs'), { combo: 'QhQd', weight: 2 }], board)!;
  // Aces meet kings and queens, kings meet aces, kings and queens.
  expect(result.hero.get('AhAd')).toBe(1);
  expect(result.hero.get('KhKd')).toBeCloseTo((0 + 0.5 + 2) / 4);
  expect(result.villain.get('AhAs')).toBe(1);
  expect(result.equity).toBeCloseTo((3 + 2.5) / 7);
  expect(rangeVsRangeEquity(range('AhAd'), range('AhAs'), board)).toBeNull();
});

test('with one card to come, each has its own equity', () => {
  // The aces already have a set, so 2h or 8h would complete the flush but give them a full house.
  const { equity, byNextCard } = comboEquityVsRange('3h4h', range('AsAd'), ['Ah', 'Kh', '8c', '2s'])!;
  // Hearts except those that pair the board, and the fives that fill a wheel.
  const outs = FULL_DECK.filter(card => byNextCard.get(cardCode(card)) === 1);
  expect(outs).toEqual(['5c', '5d', '5h', '5s', '6h', '7h', '9h', 'Th', 'Jh', 'Qh']);
  // Eight cards are known, which leaves 44 rivers.
  expect(equity).toBeCloseTo(10 / 44);
});

test.each([
  ['a flop, of which a sample is played', ['9c', '8c', '2d']],
  ['a turn', ['As', 'Kd', '7h', '2c']],
  ['a river', ['As', 'Kd', '7h', '2c', '9c']],
])('sorted sums are what all pairs give: %s', (_, board) => {
  // Few cards in many combos, so that most pairs share a card or block the same runouts.
  const cards = enumerateRunouts(board, 60).flat();
  // The cards found in the most runouts come first. On a river there are none, and the deck's
  // order stays.
  const live = FULL_DECK.filter(card => !board.includes(card)).sort(
    (a, b) => cards.filter(code => code === cardCode(b)).length - cards.filter(code => code === cardCode(a)).length,
  );
  const combos = live.slice(0, 20).flatMap((card, i) => live.slice(i + 1, 20).map(other => card + other));
  const hero = combos.map((combo, i) => ({ combo, weight: (i % 7) + 0.25 }));
  // The first 30 of the 190 combos are missing here, so both ranges differ. The added fractions
  // keep every weight above zero.
  const villain = combos.slice(30).map((combo, i) => ({ combo, weight: (i % 3) + 0.5 }));
  const runouts = enumerateRunouts(board, 60);
  const { match } = matchRanges(hero, villain, board, runouts);
  const [swept, paired] = [sweepRanges(match, runouts)!, comparePairs(match)];
  for (const side of ['hero', 'villain'] as const) {
    swept[side].won.forEach((won, i) => {
      // The match has a place for each combo of either range, so a weight of zero means that this
      // side lacks it.
      if (match[side][i] === 0) return; // this range doesn't have it
      expect(won).toBeCloseTo(paired[side].won[i]!, 8);
      expect(swept[side].met[i]).toBeCloseTo(paired[side].met[i]!, 8);
    });
  }
});
