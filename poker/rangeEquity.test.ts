import { expect, test } from 'vitest';
import { cardCode, FULL_DECK } from './cards';
import { comboEquityVsRange, enumerateRunouts, rangeVsRangeEquity } from './rangeEquity';

const range = (text: string) => text.split(' ').map(combo => ({ combo, weight: 1 }));

test('a flop has always the same sample of its runouts', () => {
  const cards = (runout: readonly number[]) => runout.map(code => FULL_DECK[code]).join(' ');
  const board = ['As', 'Kd', '7h'];
  expect(enumerateRunouts(board, 60).slice(0, 3).map(cards)).toEqual(['2d Th', '3s Qc', '4c 6d']);
  expect([board, [...board, '2c'], [...board, '2c', '2d']].map(cards => enumerateRunouts(cards).length)).toEqual([
    1176, 48, 1,
  ]);
});

test('ranges meet only where their cards differ', () => {
  const board = ['2c', '7d', '9h', 'Js', '3c'];
  const result = rangeVsRangeEquity(range('AhAd KhKd'), [...range('AhAs KcKs'), { combo: 'QhQd', weight: 2 }], board)!;
  // Aces meet kings and queens, kings meet aces, kings and queens.
  expect(result.hero.get('AhAd')).toBe(1);
  expect(result.hero.get('KhKd')).toBeCloseTo((0 + 0.5 + 2) / 4);
  expect(result.villain.get('AhAs')).toBe(1);
  expect(result.equity).toBeCloseTo((3 + 2.5) / 7);
  expect(rangeVsRangeEquity(range('AhAd'), range('AhAs'), board)).toBeNull();
});

test('with one card to come, each has its own equity', () => {
  const { equity, byNextCard } = comboEquityVsRange('3h4h', range('AsAd'), ['Ah', 'Kh', '8c', '2s'])!;
  // Hearts except those that pair the board, and the fives that fill a wheel.
  const outs = FULL_DECK.filter(card => byNextCard.get(cardCode(card)) === 1);
  expect(outs).toEqual(['5c', '5d', '5h', '5s', '6h', '7h', '9h', 'Th', 'Jh', 'Qh']);
  expect(equity).toBeCloseTo(10 / 44);
});
