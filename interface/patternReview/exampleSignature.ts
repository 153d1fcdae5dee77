import { handFunctionOf } from '../../drills/handFunction';
import { dealOfSignature } from '../../drills/planSignature';
import type { DrillSignature } from '../../drills/trainingPlan';
import { type LeakPattern, type LeakPatternExample, mistakeKindOf, splitCards } from '../patterns';

/** What a drill has to deal so that the mistake of an example can be made again. Null where none deals it. */
export function exampleSignature(
  { behavior }: LeakPattern,
  { heroCards, board, street }: LeakPatternExample,
): DrillSignature | null {
  const [hand, shown] = [splitCards(heroCards), splitCards(board)];
  if (hand.length !== 2 || shown.length < 3) return null;
  const signature = {
    axis: mistakeKindOf(behavior).key,
    handFunction: handFunctionOf(hand.join(''), shown),
    context: { street: street?.toLowerCase() },
  };
  return dealOfSignature(signature) && signature;
}
