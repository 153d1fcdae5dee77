/*
 * Offers settled two readings of one question about a fixed hand. If the hand rules out the
 * second, the first must come back with its words in heard; if both remain possible, the talk
 * question must stay.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../testing/shortHand';
import { type CoachQuestion, OPPONENT } from './question/coachQuestion';
import { talkQuestion } from './question/talk';
import { settled } from './settled';

/**
 * The rows lean on these actions: hero's only bet is the 6 on the river, BTN bets 3 on the flop,
 * and nobody folds.
 */
const hand = readShortHand({
  hero: 'BB',
  cards: 'JhJd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b3, BB c',
  turn: 'BB x, BTN x',
  river: 'BB b6, BTN c',
});
const asked = (words: string, question: Partial<CoachQuestion>) => ({
  words,
  questions: [{ ...talkQuestion({ isOfResult: true }), talk: null, ...question }],
});
/**
 * A comparison asks about no past play, so its all-in needs no match in the hand and this reading
 * survives in each row.
 */
const worth = asked('what it is worth', { subject: 'comparison', actions: ['all-in'] });

// The flag is true where the second reading drops out. "raise" matches hero's river bet because
// both are sized aggression.
test.each([
  ['what he never did', asked('why', { subject: 'hisReason', actions: ['all-in'], streets: ['turn'] }), true],
  ['a raise that was a bet', asked('right?', { subject: 'verdict', actions: ['raise'] }), false],
  ['a fold that was none', asked('wrong?', { subject: 'mistakes', actions: ['fold'] }), true],
  ['a bet of his', asked('why', { subject: 'hisReason', actions: ['bet'] }), false],
  ['the range of his own seat', asked('BB range', { subject: 'preflopRange', preflop: preflopFrom('BB') }), true],
  ['the range of the other one', asked('range', { subject: 'preflopRange', preflop: preflopFrom(OPPONENT) }), false],
])('what can be asked about stays a choice: %s', (_, other, isSettled) => {
  const [only] = settled([talkQuestion({ mayMean: [worth, other] })], hand);
  expect(only!.subject).toBe(isSettled ? 'comparison' : 'talk');
  expect(only!.heard).toBe(isSettled ? 'what it is worth' : null);
});

/**
 * Of these fields settled reads only the seat: "BB" is hero's own, which excludes the reading.
 */
function preflopFrom(seat: string) {
  return { raises: null, seat, versus: null, isRaised: false, isCalled: false, isStreetNamed: false };
}
