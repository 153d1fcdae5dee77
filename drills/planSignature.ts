import type { ActionKind } from '../poker/actionCodes';
import type { MistakeKind } from '../study/mistakeKind';
import { CONCEPT_SPOTS } from './conceptSpots';
import { DRILL_CONCEPTS } from './concepts';
import { HAND_FUNCTION_LABELS, type HandFunction } from './handFunction';
import type { DrillSignature } from './trainingPlan';

/** What is right, and what the player does instead. */
export const MISTAKE_ANSWERS: Record<MistakeKind, { correct: ActionKind; mistake: ActionKind }> = {
  overfold: { correct: 'call', mistake: 'fold' },
  overcontinue: { correct: 'fold', mistake: 'call' },
  missed_aggression: { correct: 'bet', mistake: 'check' },
  excess_aggression: { correct: 'check', mistake: 'bet' },
  missed_raise: { correct: 'raise', mistake: 'call' },
  overraise: { correct: 'call', mistake: 'raise' },
  overshove: { correct: 'bet', mistake: 'all-in' },
};

const STREETS = ['flop', 'turn', 'river'];

/** What is dealt for a signature: its kind of hand, wherever its mistake can be made. Null where no such hand exists. */
export function dealOfSignature({ axis = '', handFunction = '', context }: DrillSignature) {
  if (!Object.hasOwn(HAND_FUNCTION_LABELS, handFunction)) return null;
  const { correct } = (Object.hasOwn(MISTAKE_ANSWERS, axis) && MISTAKE_ANSWERS[axis as MistakeKind]) || {};
  const isFacingBet = correct && !['check', 'bet'].includes(correct);
  const concepts = [...CONCEPT_SPOTS].flatMap(([slug, { before, played }]) => {
    const street = STREETS[before.length]!;
    const fits =
      DRILL_CONCEPTS.get(slug)!.fullHandReady &&
      (!context?.street || context.street === street) &&
      (isFacingBet === undefined || isFacingBet === /[BR]$/.test(played)) &&
      canBeHeld(handFunction as HandFunction, street);
    return fits ? slug : [];
  });
  return concepts.length > 0 ? { concepts, handFunction: handFunction as HandFunction } : null;
}

const DRAWS: HandFunction[] = ['pair_with_draw', 'high_equity_draw', 'leveraged_draw', 'fragile_draw', 'overcards'];

/** Nothing is drawn to on the river, and on the flop hardly any hand that beats a pair is worth a thin bet alone. */
export const canBeHeld = (handFunction: HandFunction, street: string) =>
  street === 'river' ? !DRAWS.includes(handFunction) : street !== 'flop' || handFunction !== 'thin_value';
