import { type ActionKind, actionKindOf } from '../poker/actionCodes';
import { kindOfMistake, type MistakeKind } from '../study/mistakeKind';
import { CONCEPT_SPOTS, type ConceptSpot, OPENER_FACES_BET } from './conceptSpots';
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
/** A concept with flops of its own has the place of another one. */
const PLACES = [...CONCEPT_SPOTS.values(), ...OPENER_FACES_BET].filter(
  ({ concept, texture }) => !texture && DRILL_CONCEPTS.get(concept)!.fullHandReady,
);

/**
 * What is dealt for a signature: a kind of hand, in any of these places. On every second deal the solver does one of `does` with
 * it, so that the mistake would be one: otherwise who always folds bluff catchers would pass a drill against folding them.
 */
export type SignatureDeal = { places: ConceptSpot[]; handFunction: HandFunction; does: string };

/** Wherever its mistake can be made. Null where no such hand exists. */
export function dealOfSignature({ axis = '', handFunction = '', context }: DrillSignature): SignatureDeal | null {
  if (!isHandFunction(handFunction)) return null;
  const { correct, mistake } = (Object.hasOwn(MISTAKE_ANSWERS, axis) && MISTAKE_ANSWERS[axis as MistakeKind]) || {};
  const isRight = (code: string) => !mistake || kindOfMistake(mistake, actionKindOf(code)) === axis;
  const isAnywhere = !correct || mistake === 'all-in'; // an all-in is too large in place of a bet and of a raise
  const isFacingBet = !isAnywhere && !['check', 'bet'].includes(correct);
  const places = PLACES.filter(({ before, played }) => {
    const street = STREETS[before.length]!;
    return (
      (!context?.street || context.street === street) &&
      (isAnywhere || isFacingBet === /[BR]$/.test(played)) &&
      canBeHeld(handFunction, street)
    );
  });
  return places.length > 0 ? { places, handFunction, does: [...'XFCBRA'].filter(isRight).join('') } : null;
}

const isHandFunction = (name: string): name is HandFunction => Object.hasOwn(HAND_FUNCTION_LABELS, name);

const DRAWS: HandFunction[] = ['pair_with_draw', 'high_equity_draw', 'leveraged_draw', 'fragile_draw', 'overcards'];

/** Nothing is drawn to on the river, and on the flop hardly any hand that beats a pair is worth a thin bet alone. */
export const canBeHeld = (handFunction: HandFunction, street: string) =>
  street === 'river' ? !DRAWS.includes(handFunction) : street !== 'flop' || handFunction !== 'thin_value';
