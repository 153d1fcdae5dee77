/*
 * Pins the wording of headlines and results for short hands written as text. The hands are full
 * records from readShortHand, while the grades hold just the fields that the wording reads, hence
 * the casts. The two are joined by snapshotIndex, where 0 is the hero's decision before the flop.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../testing/shortHand';
import { withTrueWords } from './earlierWords';
import { resultOf, solvedHeadline, unsolvedHeadline } from './headline';
import { heroDecisions } from './heroDecisions';
import { reviewPreflop } from './preflopReview';

// Each player is told by what he did: betting the last 17.5bb of a 20bb stack is an all-in, while
// calling it remains a call.
test.each([
  ['CO', 'The all-in on the flop cost 9bb; the solver would fold'],
  ['BTN', 'The call on the flop cost 9bb; the solver would fold'],
])('for his last chips %s has played this: %s', (hero, headline) => {
  const hand = readShortHand({
    hero,
    cards: 'JsJh',
    board: 'Ks7d2c5h9s',
    stacks: { CO: 20, BTN: 20 },
    preflop: 'CO r2.5, BTN c',
    flop: 'CO b17.5, BTN c',
  });
  const misstep = { snapshotIndex: 1, street: 'FLOP', playedActionId: '', bestActionId: 'F', evLoss: 9, severity: 9 };
  expect(solvedHeadline(heroDecisions(hand), [{ ...misstep, label: 'mistake' }], [])).toBe(headline);
});

// Each pair holds how often the solver makes the check on the flop and the fold on the turn. Null
// is a decision without a grade.
test.each([
  ['what the solver does too', [0.9, 0.3], 'You played this one like the solver'],
  [
    'a fold that it hardly ever makes',
    [0.9, 0.008],
    'The solver seldom plays your fold on the turn, but it cost nothing',
  ],
  [
    'two plays that it seldom makes, the costlier one first',
    [0.1, 0.008],
    'The solver seldom plays your check on the flop, but it cost only 0.5bb',
  ],
  ['a decision without a grade', [0.9, null], 'No mistake in the decisions that could be graded'],
  ['no grade at all', [null, null], 'No decision could be graded'],
])('without a mistake, above %s', (_name, frequencies, headline) => {
  const hand = readShortHand({
    hero: 'BTN',
    cards: 'JsJh',
    board: 'Ks7d2c5h',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB x, BTN x',
    turn: 'BB b4, BTN f',
  });
  // Only the frequency of 0.1 costs anything, 0.5bb, which puts the check before the rarer fold.
  // Both rows carry the code X, yet the second is told as a fold, because the words come from the
  // hand's decision.
  const studied = frequencies.map((frequency, i) => ({
    snapshotIndex: i + 1,
    row: { playedActionId: 'X' },
    grade:
      frequency === null ? null : { evLossBb: frequency === 0.1 ? 0.5 : 0, actions: [{ actionId: 'X', frequency }] },
  }));
  // The replacement further down finds its words only in the headline of praise, so the other rows
  // must read the same with or without advised play before the flop.
  expect(solvedHeadline(heroDecisions(hand), [], studied as unknown as Parameters<typeof solvedHeadline>[2])).toBe(
    headline,
  );
  // Otherwise than advised, but no mistake.
  expect(solvedHeadline(heroDecisions(hand), [], studied as never, { isAdvised: false, mistakes: [] })).toBe(
    headline.replace('this one like the solver', 'like the solver from the flop on'),
  );
});

// A later misstep takes the headline from the raise with 72o by its label and not by its price:
// the same 0.4bb does so as a mistake and fails as an inaccuracy.
test.each([
  ['mistake', 'The call on the flop cost 0.4bb; the solver would fold'],
  ['inaccuracy', 'Before the flop the charts fold 72o, and you raised to 2.5bb'],
  [null, 'Before the flop the charts fold 72o, and you raised to 2.5bb'],
] as const)('beside a mistake before the flop, %s', (label, headline) => {
  const hand = readShortHand({
    hero: 'BTN',
    cards: '7h2c',
    board: 'Ks7d3c',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB b2, BTN c',
  });
  const misstep = {
    snapshotIndex: 1,
    street: 'FLOP',
    playedActionId: 'C',
    bestActionId: 'F',
    evLoss: 0.4,
    severity: 4,
  };
  const decisions = heroDecisions(hand);
  const missteps = label ? [{ ...misstep, label }] : [];
  expect(solvedHeadline(decisions, missteps, [], reviewPreflop(hand, decisions))).toBe(headline);
});

test.each([
  ['in another size', 0.9, 'your bet size'],
  ['seldom in any size', 0.05, 'a bet'],
])('a bet that the solver makes %s', (_name, other, named) => {
  const flop = { hero: 'BTN', cards: 'JsJh', board: 'Ks7d2c', preflop: 'BTN r2.5, BB c', flop: 'BB x, BTN b1.8, BB f' };
  // With 0.9 the solver bets 0.91 of the time in one size or the other, so only the size is
  // unusual. With 0.05 it bets 0.06, and the bet itself is.
  const plays = { 'B 18': 0.01, 'B 36': other, X: 0.99 - other };
  const actions = Object.entries(plays).map(([actionId, frequency]) => ({ actionId, frequency }));
  const studied = [{ snapshotIndex: 1, row: { playedActionId: 'B 18' }, grade: { evLossBb: 0, actions } }];
  const headline = solvedHeadline(heroDecisions(readShortHand(flop)), [], studied as never);
  expect(headline).toBe(`The solver seldom plays ${named} on the flop, but it cost nothing`);
  expect(withTrueWords({ headline })).toEqual({ headline });
});

test('a second raise that the solver seldom makes is not taken for the first', () => {
  const hand = readShortHand({
    hero: 'BB',
    cards: '7h6h',
    board: 'Td8h5s',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB x, BTN b2, BB r8, BTN r22, BB r45, BTN f',
  });
  // The BB calls, checks, raises and raises again, so these grades belong to decisions 2 and 3.
  // Only the last is rare, and the raise to 8 before it makes it another one.
  const studied = [0.9, 0.1].map((frequency, i) => ({
    snapshotIndex: i + 2,
    row: { playedActionId: 'R' },
    grade: { evLossBb: 0, actions: [{ actionId: 'R', frequency }] },
  }));
  expect(solvedHeadline(heroDecisions(hand), [], studied as unknown as Parameters<typeof solvedHeadline>[2])).toBe(
    'The solver seldom plays another raise on the flop, but it cost nothing',
  );
});

test.each([
  [
    'a bet smaller than the solver`s',
    'BB x, BTN b3, BB f',
    { isSmaller: true, evLossBb: 0.2 },
    null,
    'You bet the flop as the solver does; a larger size wins 0.2bb more',
  ],
  [
    'a call that its price judged',
    'BB b97.5, BTN c',
    { evLossBb: 30 },
    'allIn',
    'The call on the flop cost 30bb; at this price a fold is right',
  ],
])('%s', (_name, flop, facts, noGrade, headline) => {
  const hand = readShortHand({ hero: 'BTN', cards: 'JsJh', board: 'Ks7d2c5h9s', preflop: 'BTN r2.5, BB c', flop });
  const played = { actionId: 'B 30', frequency: 0.01 };
  // The list of actions is empty, so the frequency of 0.01 has to come from grade.played.
  const studied = [{ snapshotIndex: 1, row: {}, noGrade, grade: { ...facts, played, actions: [] } }];
  const misstep = {
    snapshotIndex: 1,
    street: 'FLOP',
    playedActionId: 'C',
    bestActionId: 'F',
    evLoss: 30,
    severity: 30,
  };
  // A set noGrade also marks the row that needs a misstep; the other one must reach the wording
  // for hands without any.
  const missteps = noGrade ? [{ ...misstep, label: 'mistake' as const }] : [];
  expect(solvedHeadline(heroDecisions(hand), missteps, studied as never)).toBe(headline);
});

test('of a pot that nobody is told to have won, no result is made up', () => {
  const hand = readShortHand({
    hero: 'BTN',
    cards: 'JsJh',
    board: 'Ks7d2c',
    preflop: 'BTN r2.5, BB c',
    flop: 'BB b3, BTN f',
  });
  expect([unsolvedHeadline(hand), resultOf(hand)]).toEqual([
    'Lost 2.5bb in a pot between two players',
    'Lost 2.5bb with JsJh from BTN.',
  ]);
  // Without the collect entries the loss of 2.5bb still stands in the hand's info, but it must not
  // be told.
  const actionScript = hand.actionScript.filter(entry => entry.isNewStreet || entry.action.type !== 'collect');
  const open = { ...hand, actionScript };
  expect([unsolvedHeadline(open), resultOf(open)]).toEqual([
    'Played in a pot between two players',
    'You had JsJh from BTN.',
  ]);
});
