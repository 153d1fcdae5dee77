/*
 * Checks the sentences that `describePlay` makes from hands in short notation, from the view of a
 * hero on the button.
 */
import { expect, test } from 'vitest';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { describePlay } from './describePlay';

const HERO = { hero: 'BTN', cards: 'AsKd', board: 'Kh7c2d5s9d' };

// The rows cover a hand played through the river, limps, an all-in with a short stack, and a hero
// who folds. In the last row the big blind's fold is missing from the sentence, since he had done
// nothing before it.
test.each<[hand: Partial<ShortHand>, said: string]>([
  [
    {
      preflop: 'CO r2.5, BTN r8, CO c',
      flop: 'CO x, BTN b6, CO r18, BTN c',
      turn: 'CO x, BTN x',
      river: 'CO b20, BTN f',
    },
    'CO raises to 2.5bb, you 3-bet to 8bb, CO calls; flop: he checks, you bet 6bb, he raises to 18bb, you call; turn: he checks, you check; river: he bets 20bb, you fold',
  ],
  [
    { preflop: 'UTG c, MP c, BTN r6, UTG f, MP c', flop: 'MP x, BTN x', turn: 'MP x, BTN x', river: 'MP x, BTN x' },
    'UTG limps, UTG+1 limps, you raise to 6bb, UTG folds, UTG+1 calls; flop: he checks, you check; turn: he checks, you check; river: he checks, you check',
  ],
  [
    { preflop: 'CO r2, BTN c, BB r20, CO f, BTN c', stacks: { BB: 20 } },
    'CO raises to 2bb, you call, BB goes all-in for 20bb, CO folds, you call',
  ],
  [{ preflop: 'CO r2, BTN f, BB f' }, 'CO raises to 2bb, you fold'],
])('%j', (hand, said) => {
  // The empty `preflop` is a default that the row replaces, as it is spread last.
  expect(describePlay(readShortHand({ ...HERO, preflop: '', ...hand }))).toBe(said);
});
