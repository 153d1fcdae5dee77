import { expect, test } from 'vitest';
import type { HandRecord } from '../../../handHistory/handRecord';
import { potOddsOf } from '../../price/potOdds';
import type { AskedDecision } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';
import { atOtherStacks } from '../toldOfHand';

/** He went all-in for 12bb over a bet of 2bb, with stacks of 14bb. */
const hand = { info: { effStack: 14 } } as unknown as HandRecord;
const decision = (leftBb: number) =>
  ({
    street: 'flop',
    input: { stack_bb: leftBb, potOdds: potOddsOf(19.5, { toCallBb: 10, addedBb: 12, raiseToBb: 12 }) },
  }) as unknown as AskedDecision;
const ask = (depthBb: number | null) =>
  ({ subject: 'choice', depthBb, condition: null, holdings: [] }) as unknown as CoachQuestion;

test('with other stacks an all-in has another price', () => {
  expect(atOtherStacks(ask(30), hand, decision(0))?.input.potOdds).toMatchObject({
    betAmountBB: 26,
    potBB: 35.5,
    impliedOddsPercentage: 42.3,
  });
  // He has bet 2bb already, and nothing is left to call.
  expect(atOtherStacks(ask(4), hand, decision(0))).toBeNull();
  // What else would be bet then is another game.
  expect(atOtherStacks(ask(30), hand, decision(20))).toBeNull();
});
