/*
 * Checks the wording of the answers about drawing cards, first from two hole cards and a board
 * alone, then through a question put to a hand that is played out in shorthand. Most expectations
 * are fragments of the answer, so text around them may change freely while the counts and
 * percentages may not.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../testing/shortHand';
import { heroDecisions } from '../heroDecisions';
import { boardAnswer } from './boardAnswers';
import { outsWords } from './outs';
import { readQuestions } from './question/readQuestions';

/**
 * Splits "Th5h2c" into two-character cards; an empty text would give null in spite of the `!`.
 */
const cardsIn = (text: string) => text.match(/../g)!;

// Each out counts once, under the best hand it makes: with JhTh on Qh9h2c the king and eight of
// hearts are among the 9 hearts, which leaves 3 and 3 for the straight, 15 in all. With four board
// cards 46 are unseen, so 9 outs come 9/46, about 20%.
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
  ['AhKh', 'Qh7h4h', 'You have a flush, and no single card makes much more of it'],
])('outs are what makes a better hand: %s on %s', (combo, board, words) => {
  expect(outsWords(combo, cardsIn(board))).toContain(words);
});

test('who names a kind of hand is told of that alone', () => {
  // The seven of spades makes a flush, so it isn't among the straight's outs.
  expect(outsWords('9s8s', cardsIn('Ts6d2s'), ['a straight'])).toContain('**3 outs**: 3 sevens');
  expect(outsWords('9s8s', cardsIn('Td8h3c'), ['a flush'])).toMatch(/^No single card makes a flush\. .*5 outs/);
});

// After the calls before the flop the pot is 8bb. A bet of 4bb and a call make it 16bb, so calling
// costs 4 of 20, the 20% named here, just above the 19% of the next card.
test.each([
  ['CO b4, BTN c', '**Yes, if you get paid when you hit.** The call needs 20% equity'],
  ['CO b1, BTN c', '**Yes, by the price alone.**'],
  ['CO b40, BTN f', '**Not by the price alone.**'],
  ['CO b97.5, BTN f', '**Not by the price alone.**'],
])('a draw has its price where no solve is: %s', (bets, words) => {
  const hand = readShortHand({
    hero: 'BB',
    cards: '9h8h',
    board: 'Jh6h2c',
    preflop: 'CO r2.5, BTN c, BB c',
    flop: `BB x, ${bets}, BB f`,
  });
  const [question] = readQuestions('Is a call profitable?');
  // The last decision is the fold, where the bet has still to be answered; the check before it
  // faces no price.
  expect(boardAnswer(question!, '9h8h', heroDecisions(hand).at(-1)!.input)).toContain(words);
});
