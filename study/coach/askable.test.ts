/*
 * Checks which questions fit one fixed hand. In it the player checks and calls the flop, checks
 * the turn and bets the river, so that prices, bets and folds are each there on some streets and
 * missing on others. Each case changes a few fields of a neutral question.
 */
import { expect, test } from 'vitest';
import { readShortHand } from '../../testing/shortHand';
import { isAskable } from './askable';
import { type CoachQuestion, OPPONENT } from './question/coachQuestion';
import { talkQuestion } from './question/talk';

const hand = readShortHand({
  hero: 'BB',
  cards: 'JhJd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b3, BB c',
  turn: 'BB x, BTN x',
  river: 'BB b6, BTN c',
});
const from = (seat: string) => ({
  raises: null,
  seat,
  versus: null,
  isRaised: false,
  isCalled: false,
  isStreetNamed: false,
});

test.each<[string, Partial<CoachQuestion>, boolean]>([
  ['why he went all-in, who never did', { subject: 'hisReason', actions: ['all-in'], streets: ['turn'] }, false],
  ['why he bet', { subject: 'hisReason', actions: ['bet'] }, true],
  ['a fold that was none', { subject: 'mistakes', actions: ['fold'] }, false],
  ['a bet called a raise', { subject: 'verdict', actions: ['raise'] }, true],
  ['the price on the turn, which was checked', { subject: 'odds', streets: ['turn'] }, false],
  ['the price on the flop', { subject: 'odds', streets: ['flop'] }, true],
  ['the range of his own seat', { subject: 'preflopRange', preflop: from('BB') }, false],
  ['the range of the other one', { subject: 'preflopRange', preflop: from(OPPONENT) }, true],
])('a hand says what can be asked about it: %s', (_, question, isPossible) => {
  // talk has to be null, because isAskable accepts any question with talk before it looks at the
  // hand. The case's own fields are spread last, so that they win.
  expect(isAskable({ ...talkQuestion({ ofHand: 'result' }), talk: null, ...question }, hand)).toBe(isPossible);
});
