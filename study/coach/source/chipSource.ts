/*
 * Puts into words either how often a bet must work or how the pot at a decision grew, with
 * `explained` choosing between them and the pot of the decision's odds under both.
 */
import { sum } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { inBb } from '../../commentRules';
import type { AskedDecision } from '../decisionSpot';
import { riskAsked } from '../priceAnswers';
import type { CoachQuestion } from '../question/coachQuestion';
import { neededSum } from './knownFigures';

/** How figures come about that follow from the chips alone. Null for any other. */
export function chipSource(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): string | null {
  const { potBB: potBb } = decision.input.potOdds;
  if (question.explained === 'neededFolds') {
    const riskBb = riskAsked(decision, question, hand);
    return riskBb ? neededSum(riskBb, potBb) : null;
  }
  if (question.explained !== 'pot') return null;
  const { street } = decision;
  const { bb, pots } = hand.header;
  const begunBb = (street === 'preflop' ? sum(hand.posts.map(({ amount }) => amount)) : pots[street]) / bb;
  const begun = `${inBb(begunBb)} ${street === 'preflop' ? 'were posted before the cards came' : `lay there when the ${street} came`}`;
  // With 600 chips at a big blind of 100, 6bb lay there at first, so a pot of 10bb leaves 4bb put
  // in since. A difference below 0.05bb counts as nothing added.
  return potBb - begunBb < 0.05 ? `${begun}.` : `${begun}, and ${inBb(potBb - begunBb)} were put in since.`;
}
