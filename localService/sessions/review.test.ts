/*
 * Checks the counts and the exact sentences of reviewOf on hands made by small helpers. The first
 * test follows one whole review, the second the words for unsolved hands, and the third the number
 * of decisions from which a kind of play is called a strength or a habit. A change of wording in
 * the review or in the findings it draws on has to be made here too.
 */
import { expect, test } from 'vitest';
import type { ReviewedDecision, ReviewedHand } from '../hands/reviewedHand';
import type { SessionFigures } from './readSession';
import { reviewOf } from './review';

/**
 * The review reads only heroWonBb and noHands; the other fields complete the type. The second
 * decimal of -12.34 is there to be rounded away.
 */
const FIGURES: SessionFigures = {
  noHands: 1200,
  skippedHands: 0,
  totalVpipHands: 300,
  vpipHands: 4,
  heroWonBb: -12.34,
  best: 0,
  worst: 1,
};
/**
 * A score of null makes an unsolved hand, which also needs a skipReason, because the review counts
 * such hands by their reason.
 */
const hand = (cards: string, decisions: ReviewedDecision[], score: number | null = 90): ReviewedHand => ({
  handId: cards,
  index: 0,
  cards,
  seat: 'BTN',
  potType: 'srp',
  heroWonBb: 0,
  time: null,
  score,
  skipReason: score === null ? 'multi_way_pot' : null,
  headline: null,
  decisions,
});
const right = (street: string, isFacingBet = false): ReviewedDecision => ({
  street,
  isFacingBet,
  isFacingRaise: false,
  name: isFacingBet ? 'call' : 'check',
  played: isFacingBet ? 'call' : 'check',
  best: isFacingBet ? 'call' : 'check',
  label: 'correct',
  lossBb: 0,
  lossPct: 0,
});
/**
 * A loss above 1 is labelled a mistake, so 6 and 2.5 are mistakes and 0.5 is an inaccuracy.
 */
const wrong = (
  played: ReviewedDecision['played'],
  best: ReviewedDecision['best'],
  lossBb: number,
): ReviewedDecision => ({
  ...right('river', played !== 'check'),
  name: played,
  played,
  best,
  label: lossBb > 1 ? 'mistake' : 'inaccuracy',
  lossBb,
});

// The allIn field of the first fold is what makes the text say that an all-in was better, although
// best is 'raise'. The name 'all-in' puts the bet with 7c7d under All-ins.
test('a review counts, names the costliest decision, and says what to keep and what to change', () => {
  const review = reviewOf(FIGURES, [
    hand(
      'AhKd',
      [right('flop'), right('flop'), { ...wrong('fold', 'raise', 6), allIn: { played: false, best: true } }],
      40,
    ),
    hand('QsQd', [right('flop'), right('flop'), right('flop', true), wrong('fold', 'raise', 2.5)], 61),
    hand('7c7d', [{ ...wrong('bet', 'check', 0.5), name: 'all-in' }]),
    hand('2c2d', [], null),
  ]);
  // The score is the mean of 40, 61 and 90, which is 63.67 and rounds to 64; the hand without a
  // score doesn't count. The decisions are 3 + 4 + 1, and the losses 6 + 2.5 + 0.5. Five correct
  // decisions on the flop are too few for a strength.
  expect(review).toEqual({
    sessionScore: 64,
    gradedHands: 3,
    studiedHands: 4,
    gradedDecisions: 8,
    lossBb: 9,
    summary:
      'You lost 12.3bb over 1,200 hands. The solver graded 8 decisions in 3 hands: 2 mistakes and 1 inaccuracy gave up 9bb. ' +
      'The costliest of them was the fold on the river with AhKd, 6bb. ' +
      'One hand was left unsolved, because more than two players saw the flop.',
    strengths: [],
    improvements: [
      'Folds: Two folds gave up 8.5bb, 6bb of it with AhKd on the river, where an all-in was better.',
      'All-ins: One all-in gave up 0.5bb, with 7c7d on the river, where a check was better.',
    ],
  });
});

test('a review tells no sum of rising blinds, and calls no reason the main one that is not', () => {
  const unsolved = (...reasons: ReviewedHand['skipReason'][]) =>
    reviewOf(
      { ...FIGURES, heroWonBb: null },
      reasons.map(skipReason => ({ ...hand('2c2d', [], null), skipReason })),
    ).summary;
  const none = 'None of your decisions could be set against the solver.';
  const why = 'because more than two players saw the flop.';
  // Each reason occurs once, so neither has more than half, and the one met first is named. Below,
  // two of three is more than half and gives "mostly".
  expect(unsolved('multi_way_pot', 'limped_pot')).toBe(`${none} Two hands were left unsolved, one of them ${why}`);
  expect(unsolved('multi_way_pot', 'no_flop', 'multi_way_pot')).toBe(
    `${none} Three hands were left unsolved, mostly ${why}`,
  );
});

test('ten decisions of a kind make a strength or a habit', () => {
  const played = (count: number) =>
    reviewOf(FIGURES, [
      hand('AhKd', [
        ...Array.from({ length: count }, () => right('flop')),
        ...Array.from({ length: count }, () => wrong('check', 'bet', 0.5)),
      ]),
    ]);
  // Nine checks are listed under the plain name of the move, and ten under a heading that names
  // the habit. Ten losses of 0.5 make the 5bb.
  expect([played(9).strengths, played(9).improvements[0]]).toEqual([[], expect.stringMatching(/^Checks: Nine checks/)]);
  expect(played(10)).toMatchObject({
    strengths: ['Betting and checking on the flop: You decided 10 times and made no mistake.'],
    improvements: ['Checking where a bet wins more: Ten checks gave up 5bb, 0.5bb of it with AhKd on the river.'],
  });
});
