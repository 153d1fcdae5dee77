/*
 * Checks the wording of two answers about chips already in the pot, the antes and the player's own
 * earlier chips, against one shared preflop decision where 12bb must be called to win 15.5bb.
 */
import { expect, test } from 'vitest';
import type { HandRecord } from '../../handHistory/handRecord';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { potOddsOf } from '../price/potOdds';
import { antesWords } from './beforeFlop/antes';
import type { AskedDecision } from './decisionSpot';
import { sunkWords } from './paidBefore';

const decision = {
  street: 'preflop',
  snapshotIndex: 0,
  input: { potOdds: potOddsOf(15.5, { toCallBb: 12, addedBb: 13, raiseToBb: 14 }) },
} as AskedDecision;

test('antes are weighed by the price without them, and nothing is said of them where there are none', () => {
  const hand = {
    posts: [{ type: 'ante', amount: 100 }],
    header: { bb: 100 },
    preflopSummary: { cards: { card1: 'Kh', card2: 'Td' } },
  } as HandRecord;
  // 44% lies between the two prices: 12 / (15.5 + 12) is 43.6%, and without the 1bb ante 12 /
  // (14.5 + 12) is 45.3%. Only in that gap do the antes decide.
  const allIn = { play: 'call', hands: { KTo: { equityPcts: [44] } } } as unknown as AllInAnswer;
  expect(antesWords(hand, decision, allIn)).toMatch(
    /needs 43\.6% equity, and without 45\.3%.*only the antes make it a call/,
  );
  expect(antesWords({ ...hand, posts: [] }, decision, null)).toBeNull();
});

test('chips that are in already are no reason to call', () => {
  expect(sunkWords(decision)).toMatch(/doesn't count.* you call 12bb to win 15\.5bb, and need \*\*43\.6%\*\*/);
});
