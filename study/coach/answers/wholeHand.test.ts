/*
 * Holds three voices to the same judgement of one play before the flop: the review that counts
 * mistakes, the answer on the whole hand and the coach's own answer. The cases are written in
 * shorthand, and no solves are passed in. The last play before the flop is the one that is put to
 * both answers.
 */
import { expect, test } from 'vitest';
import { asked } from '../../../testing/asked';
import { readShortHand } from '../../../testing/shortHand';
import { solvedAnalysis } from '../../handAnalysis';
import { heroDecisions } from '../../heroDecisions';
import { reviewPreflop } from '../../preflopReview';
import { answerBeforeFlop } from '../answer';
import { studiedPlays } from '../spot/studiedPlays';
import { wholeHandAnswer } from './wholeHand';

/** Of a play before the flop: whether the heading blames it, the whole hand in brief and line by line, and what the coach says first. */
test.each<[string, hero: string, cards: string, preflop: string, isBlamed: boolean, whole: string[], coach: string]>([
  ['an advised call', 'BTN', 'KhQh', 'UTG r2.5, BTN c', false, ['No mistake of yours', 'right'], 'Your call is right.'],
  ['a mistake', 'CO', 'AhJc', 'UTG r2.5, CO c', true, ["wasn't best", 'rather fold'], 'Rather fold:'],
  [
    'what is done seldom',
    'UTG',
    'AhKh',
    'UTG r2.5, SB r8, UTG c',
    false,
    ['No mistake', 'fine'],
    'Your call is fine, too:',
  ],
  ['a limp in place of a raise', 'SB', 'AhJc', 'SB c, BB x', false, ['No mistake', 'fine'], 'Your call is fine, too:'],
  [
    'one in place of a fold',
    'SB',
    '3h2c',
    'SB c, BB x',
    false,
    ['None', 'My advice: fold'],
    'The charts fold 32o here.',
  ],
  [
    'what no chart knows',
    'BTN',
    'Jh3c',
    'UTG r2.5, CO c, BTN r9, CO f',
    false,
    ['None', 'My advice: fold'],
    'Fold J3o.',
  ],
])('heading, whole hand and coach agree on %s', (_name, hero, cards, preflop, isBlamed, whole, coach) => {
  const hand = readShortHand({ hero, cards, board: 'Ks7d2c', preflop, flop: '' });
  // A player can act more than once before the flop. After "UTG r2.5, SB r8, UTG c" it is the call
  // that counts, not the open.
  const play = studiedPlays(hand, solvedAnalysis(hand, [])).findLast(({ street }) => street === 'preflop')!;
  expect(reviewPreflop(hand, heroDecisions(hand)).mistakes.length > 0).toBe(isBlamed);
  // With the list of all-in answers empty, the advice has to come without one.
  const told = wholeHandAnswer(hand, [play], []);
  for (const words of whole) expect(told).toContain(words);
  const known = { hand, play, allIn: null, equities: [] };
  // The asterisks are part of the match, so the coach column needs the whole bold phrase with its
  // punctuation, such as "Rather fold:".
  expect(answerBeforeFlop(known, asked({ isPast: true }), false)).toContain(`**${coach}**`);
});
