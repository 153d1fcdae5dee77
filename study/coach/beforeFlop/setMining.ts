import { roundTo } from '../../../figures/rounding';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { inBb } from '../../commentRules';
import { preflopAdvice } from '../../preflop/advice';
import { gameOf } from '../../preflop/chartAtTable';
import { raisesBefore } from '../../preflop/table';
import { classesAsked } from './preflopClasses';
import type { PreflopFacts } from './preflopWorth';

/** A pair hits one on the flop so often. */
const SET_SHARE = 1 - (48 * 47 * 46) / (50 * 49 * 48);
/** He doesn't always have something to pay with. */
const [LEAST_TIMES, MOST_TIMES] = [15, 20];

/** "How much must I win when I flop the set?", "How deep do we have to be for that?" Null for any other hand, and without a raise to call. */
export function setMining(
  { hand, decision, question }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  const { potOdds, stack_bb: leftBb } = decision.input;
  const [pair, ...others] = classesAsked(question, hand);
  const isOfSet = pair?.length === 2 && others.length === 0 && !question.condition;
  const isRaised = raisesBefore(hand, decision.actionIndex).length > 0;
  if (question.subject !== 'impliedOdds' || !isOfSet || !isRaised || !potOdds.isFacingBet || leftBb === 0) return null;
  const callBb = potOdds.betAmountBB;
  const winBb = roundTo((callBb * (1 - SET_SHARE)) / SET_SHARE, 0);
  const { stackBb } = gameOf(hand, decision.actionIndex);
  const enough = stackBb >= LEAST_TIMES * callBb ? 'enough' : 'too little';
  const advice = preflopAdvice(hand, decision.actionIndex, allIn, pair)?.sentence;
  return [
    `**A set has to win you some ${inBb(winBb)} on average.** It comes on the flop one time in ${roundTo(1 / SET_SHARE, 1)}, and all the other times the ${inBb(callBb)} of the call are mostly lost. ${inBb(potOdds.potBB)} lie there already.`,
    `He doesn't always pay, so stacks should be ${LEAST_TIMES} to ${MOST_TIMES} times the call: **${inBb(roundTo(LEAST_TIMES * callBb, 0))} to ${inBb(roundTo(MOST_TIMES * callBb, 0))}**. Here you play for ${inBb(stackBb)}, which is ${enough}.`,
    advice,
  ]
    .filter(Boolean)
    .join(' ');
}
