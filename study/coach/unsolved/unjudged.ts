import type { StreetNode } from '../../../solver/street';
import type { SnapshotInput } from '../../heroDecisions';
import { answerByPrice, equityWhenRaised } from '../../price/priceAnswer';
import { strongHandsOf } from '../../price/strongHands';
import type { LikelyAnswer } from '../spot/spot';
import { handsInSolve } from './likelyHands';
import { likelyAnswerAt } from './likelyPlay';

/**
 * What to do at a decision that a solve has but can't judge: by the price of a call where that is enough, and else by what the other one is
 * likely to hold. Heading, comment and coach have it from here, and it grades nobody.
 */
export function unjudgedAnswer(
  node: StreetNode,
  combo: string,
  input: SnapshotInput,
): LikelyAnswer & { isOfPrice: boolean } {
  const { potOdds } = input;
  const priced = answerByPrice(node, combo, input);
  if (!priced || !potOdds.isFacingBet) return { ...likelyAnswerAt(handsInSolve(node, combo, input)), isOfPrice: false };
  const { headline, sentence, best } = priced;
  const called = equityWhenRaised(combo, node.board, strongHandsOf(node, combo, potOdds));
  return { headline, reason: sentence, best: best ? [best] : ['call', 'fold'], called, isOfPrice: true };
}
