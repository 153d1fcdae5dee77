/*
 * Pins down the words about outs, the price of a draw and the chance of a card that came. The
 * expected figures can be recounted from the cards in each row, and most checks look for a part of
 * the sentence, so the wording around it may change.
 */
import { expect, test } from 'vitest';
import type { HandRecord } from '../../../handHistory/handRecord';
import { potOddsOf } from '../../price/potOdds';
import type { CoachQuestion } from '../question/coachQuestion';
import { answerByBoard } from './boardAlone';
import { drawPriceWords, outsWords } from './outs';

/**
 * Two characters make a card: "Th5h2c3s" becomes four.
 */
const cardsIn = (text: string) => text.match(/../g)!;

// After the turn 46 cards are unseen, and 9 / 46 is 20%. After the flop it is 9 / 47 = 19% for the
// next card, and 1 - (38 / 47) * (37 / 46) = 35% for both.
test.each([
  ['QhJh', 'Th5h2c3s', '9 outs**: 9 hearts make a flush. The river brings one **20%**'],
  ['QhJh', 'Th5h2c3s', '6 more pair your queen or jack, if a pair is enough'],
  ['9h8h', 'Jh6h2c', 'The turn brings one **19%** of the time, and turn or river **35%**'],
  ['JhTh', 'Qh9h2c', '15 outs**: 9 hearts make a flush and 3 kings and 3 eights a straight'],
  // A second ten gives everybody a pair.
  ['9s8s', 'Td8h3c', '5 outs**: 3 nines make two pair and 2 eights trips'],
  ['7c7d', 'Ah7s5h', '7 outs**: 3 aces and 3 fives make a full house and 1 seven quads'],
  ['9c9d', '8h8s3c', '2 outs**: 2 nines make a full house'],
  // The board has both pairs, and an eight as well as a ten changes nothing.
  ['9c8d', 'ThTs9s', '2 outs**: 2 nines make a full house'],
  ['AcKd', '8h8s3c', 'no draw, but **6 cards** pair your ace or king'],
  // All have the straight that a four or a nine makes.
  ['AcAd', '5h6s7d8c', '2 outs**: 2 aces make a set'],
  // With a third eight all pairs are full houses.
  ['9c9d', '8h8s3c2d', '2 outs**: 2 nines make a full house'],
  ['KhAc', '9s9c9h3c', '6 outs**: 3 aces and 3 kings make a full house'],
  // A four makes the board's own straight the better one.
  ['AcQd', '3s2c6s5c', 'no draw, but **6 cards** pair your ace or queen'],
  ['AhKh', 'Qh7h4h', 'You have a flush, and no single card makes much more of it'],
])('outs are what makes a better hand: %s on %s', (combo, board, words) => {
  expect(outsWords(combo, cardsIn(board))).toContain(words);
});

test('who names a kind of hand is told of that alone', () => {
  // The seven of spades would make a flush, which beats the straight, so three sevens count.
  expect(outsWords('9s8s', cardsIn('Ts6d2s'), ['a straight'])).toContain('**3 outs**: 3 sevens');
  expect(outsWords('9s8s', cardsIn('Td8h3c'), ['a flush'])).toMatch(/^No single card makes a flush\. .*5 outs/);
  // Two running hearts come (10 / 47) * (9 / 46) = 4% of the time; the 8 outs are the jacks and
  // sixes for a straight.
  expect(outsWords('9h8h', cardsIn('Th7c2s'), ['a flush'])).toMatch(/^Two more hearts .* \*\*4%\*\* .*8 outs/);
});

// Calling 4bb to win 16bb needs 4 / 20 = 20%, just more than the 19% of the next card. 38 misses
// to 9 hits ask for 4 * 38 / 9 = 16.9bb in all, which is 0.9bb beyond the pot. The last row does
// the same with 6 clean outs: 2 * 41 / 6 - 10 = 3.7bb.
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
  // The price is still told, 1 / 11 = 9.1%, and the anchor makes sure that no verdict stands
  // before it.
  expect(drawPriceWords('9h8h', cardsIn('JhJc2h'), potOdds, 90)).toMatch(
    /^A call needs 9\.1% equity\. You have \*\*9 outs/,
  );
});

test('a card that came has its chance, and what the player had before it', () => {
  const shown = { pos: 'CO', cards: { card1: 'Ac', card2: 'Ks' } };
  const hand = {
    board: { card1: '7c', card2: '4d', card3: '2s', card4: 'Jh', card5: 'Ad' },
    preflopSummary: { cards: { card1: 'Kd', card2: 'Kh' } },
    spoilers: [shown],
  } as unknown as HandRecord;
  const asked = (card: string | null, follows: object | null = null) =>
    ({ subject: 'nextCards', holdings: [], card, follows }) as unknown as CoachQuestion;
  // Four cards of the board and both hands are known, which leaves 44. Three aces beat the kings,
  // so these win with the other 41, or 93%.
  const odds = /^\*\*7%\*\*: 3 of the 44 cards .* \*\*93%\*\* equity against AcKs/;
  expect(answerByBoard('river', asked('A'), hand)).toMatch(odds);
  // Asked from the turn, the ace is named as the card that follows, and the answer must be the
  // same.
  expect(answerByBoard('turn', asked(null, { card: 'A' }), hand)).toMatch(odds);
  // The river was an ace, so a queen gets no answer here.
  expect(answerByBoard('river', asked('Q'), hand)).toBeNull();
});
