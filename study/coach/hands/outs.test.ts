import { expect, test } from 'vitest';
import { potOddsOf } from '../../price/potOdds';
import { drawPriceWords, outsWords } from './outs';

const cardsIn = (text: string) => text.match(/../g)!;

test.each([
  ['QhJh', 'Th5h2c3s', '9 outs**: 9 hearts for a flush. The next card is one **20%**'],
  ['9h8h', 'Jh6h2c', 'is one **19%** of the time, and one by the river **35%**'],
  ['JhTh', 'Qh9h2c', '15 outs**: 9 hearts for a flush and 3 kings and 3 eights for a straight'],
  // A second ten gives everybody a pair.
  ['9s8s', 'Td8h3c', '5 outs**: 3 nines for two pair and 2 eights for trips'],
  ['7c7d', 'Ah7s5h', '7 outs**: 3 aces and 3 fives for a full house and 1 seven for quads'],
  ['9c9d', '8h8s3c', '2 outs**: 2 nines for a full house'],
  // The board has both pairs, and an eight as well as a ten changes nothing.
  ['9c8d', 'ThTs9s', '2 outs**: 2 nines for a full house'],
  ['AcKd', '8h8s3c', '6 outs**: 3 aces and 3 kings for a pair'],
  // All have the straight that a four or a nine makes.
  ['AcAd', '5h6s7d8c', '2 outs**: 2 aces for a set'],
  // With a third eight all pairs are full houses.
  ['9c9d', '8h8s3c2d', '2 outs**: 2 nines for a full house'],
  ['KhAc', '9s9c9h3c', '6 outs**: 3 aces and 3 kings for a full house'],
  // A four makes the board's own straight the better one.
  ['AcQd', '3s2c6s5c', '6 outs**: 3 aces and 3 queens for a pair'],
  ['AhKh', 'Qh7h4h', 'You have a flush, and no single card makes much more of it'],
])('outs are what makes a better hand: %s on %s', (combo, board, words) => {
  expect(outsWords(combo, cardsIn(board))).toContain(words);
});

test.each([
  ['9h8h', 'Jh6h2c', 4, 16, 90, '**A call pays if you win another 0.9bb when you hit.** A call needs 20% equity'],
  ['9h8h', 'Jh6h2c', 1, 10, 90, '**A call pays by its price alone.**'],
  ['9h8h', 'Jh6h2c', 40, 50, 50, "**A call doesn't pay.**"],
  // All-in he sees both cards.
  ['9h8h', 'Jh6h2c', 30, 70, 0, '**A call pays by its price alone.** A call needs 30% equity'],
  // Two of his eight cards complete a flush for others.
  ['Jc8c', 'Th9h2s', 2, 10, 90, '**A call pays if you win another 3.7bb when one of your 6 clean outs comes.**'],
])('a draw has its price: %s on %s, %d to win %d', (combo, board, toCallBb, potBb, leftBb, words) => {
  const potOdds = potOddsOf(potBb, { toCallBb, addedBb: toCallBb, raiseToBb: null });
  expect(drawPriceWords(combo, cardsIn(board), potOdds, leftBb)).toContain(words);
});

test('on the river nothing is drawn to, and on a paired board, where a flush may lose, a draw has no verdict', () => {
  const potOdds = potOddsOf(10, { toCallBb: 1, addedBb: 1, raiseToBb: null });
  expect(drawPriceWords('9h8h', cardsIn('Jh6h2c3s4d'), potOdds, 90)).toBeNull();
  expect(drawPriceWords('9h8h', cardsIn('JhJc2h'), potOdds, 90)).toMatch(
    /^A call needs 9\.1% equity\. You have \*\*9 outs/,
  );
});
