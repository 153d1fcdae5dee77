/*
 * Plays short lines before the flop and checks how the hero's part in them is judged. Each case
 * goes through reviewOf, which reads the line into a hand, runs reviewPreflop on his decisions and
 * has the coach answer the same plays. So each case also checks that review and coach agree on
 * whether there is blame. The last test repeats this with shorter stacks.
 */
import { expect, test } from 'vitest';
import { asked } from '../testing/asked';
import { readShortHand } from '../testing/shortHand';
import { answerBeforeFlop } from './coach/answer';
import { wholeHandAnswer } from './coach/answers/wholeHand';
import { studiedPlays } from './coach/spot/studiedPlays';
import { solvedAnalysis } from './handAnalysis';
import { heroDecisions } from './heroDecisions';
import { reviewPreflop } from './preflopReview';

const reviewOf = (hero: string, cards: string, preflop: string, stackBb = 100) => {
  // One depth for the whole table, so that no shorter opponent changes what a line is judged by.
  const stacks = Object.fromEntries(['UTG', 'MP', 'CO', 'BTN', 'SB', 'BB'].map(seat => [seat, stackBb]));
  const hand = readShortHand({ hero, cards, board: 'Ks7d2c', preflop, flop: '', stacks });
  const { isAdvised, mistakes } = reviewPreflop(hand, heroDecisions(hand));
  const plays = studiedPlays(hand, solvedAnalysis(hand, []));
  const coach = plays.map(play =>
    answerBeforeFlop({ hand, play, allIn: null, equities: [] }, asked({ isPast: true }), false),
  );
  // Who is blamed in one place is blamed in all of them.
  const blames = [/wasn't best/.test(wholeHandAnswer(hand, plays, [])), /\*\*Rather/.test(coach.join())];
  // A row can fail here before its own expectation is reached. This works both ways: without
  // mistakes in the review, neither text may blame him.
  expect(blames).toEqual([mistakes.length > 0, mistakes.length > 0]);
  return { isAdvised, mistakes: mistakes.map(({ sentence }) => sentence) };
};

/** What was to do in place of the mistake. Without one, whether he did what is advised. */
test.each<[string, hero: string, cards: string, preflop: string, string | boolean]>([
  ['a call that the charts fold', 'CO', 'AhJc', 'UTG r2.5, CO c', 'fold 100%'],
  ['one that they make', 'BTN', 'KhQh', 'UTG r2.5, BTN c', true],
  ['one of two plays that they mix', 'BB', 'AhJc', 'CO r2.5, BB c', true],
  ['a call in place of a raise', 'BB', 'AhKc', 'BTN r2.5, BB c', '3-bet 100%'],
  ['an open that they fold', 'BTN', '7h2c', 'BTN r2.5, BB c', 'fold 100%'],
  ['an open, and the call of a 3-bet', 'UTG', 'ThTc', 'UTG r2.5, BTN r8, UTG c', true],
  ['the best hand, limped where no chart knows it', 'CO', 'AhAc', 'UTG c, CO c, BB x', false],
  ['a limp of the small blind', 'SB', 'AhJc', 'SB c, BB x', false],
  ['one with a hand that folds', 'SB', '3h2c', 'SB c, BB x', false],
  ['a bad raise behind a caller', 'BTN', 'Jh3c', 'UTG r2.5, CO c, BTN r9, CO f, UTG c', false],
  // Between the blinds there is a chart for the call of an open, but none for a 3-bet.
  ['a call between the blinds', 'BB', 'KhJh', 'SB r3, BB c', true],
  ['one that belongs to the missing 3-bets', 'BB', 'AhKc', 'SB r3, BB c', false],
  ['one that its own chart folds', 'BB', '7h2c', 'SB r3, BB c', 'fold 100%'],
  ['a 3-bet there', 'BB', 'Kh5c', 'SB r3, BB r10, SB c', false],
])('before the flop, %s', (_name, hero, cards, preflop, expected) => {
  const { isAdvised, mistakes } = reviewOf(hero, cards, preflop);
  // A list of sentences never equals a boolean, so true and false also demand that there is no
  // mistake, and a text demands exactly one. False is thus the case between: not advised, but not
  // held against him as a mistake either.
  expect(mistakes.length > 0 ? mistakes : isAdvised).toEqual(
    typeof expected === 'string' ? [expect.stringContaining(`the charts ${expected} of the time.`)] : expected,
  );
});

test('the charts for 100bb judge at 40bb only what every one of them does', () => {
  // The hero is cut from the start of the line, so this takes only lines that begin with his own
  // seat, in three letters.
  const mistakesWith = (cards: string, preflop: string) => reviewOf(preflop.slice(0, 3), cards, preflop, 40).mistakes;
  const flat = (cards: string) => reviewOf('BB', cards, 'BTN r2.5, BB c', 40).mistakes;
  expect([mistakesWith('7h2c', 'UTG r2.5, BB c'), flat('7h2c')]).toEqual([
    ['With 72o from UTG the charts fold 100% of the time.'],
    ['With 72o from the BB against the BTN the charts fold 100% of the time.'],
  ]);
  // No mistake may be listed for these two, and through reviewOf the coach has to keep quiet about
  // them as well.
  expect([mistakesWith('2h2c', 'UTG r2.5, BB c'), flat('KhJh')]).toEqual([[], []]);
});
