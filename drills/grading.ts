import { choiceOf } from '../study/bestPlay';
import { actionAmountBB, allInAmountBB, DRILL_CHIPS_PER_BB, drillActionKind, isAggressiveAction } from './actionTexts';
import type { DrillSpot, SpotAction } from './drillSpot';

/** Everything that the solver does here, most frequent first. */
export const spotActionsOf = ({ comboStrategy, optimalStrategy }: DrillSpot): SpotAction[] =>
  comboStrategy?.topActions ?? optimalStrategy?.actionFrequencies ?? [];

/** What the solver does most. */
export const solverChoiceOf = (spot: DrillSpot): SpotAction | undefined =>
  choiceOf(spotActionsOf(spot), frequencyOf, action => {
    const kind = drillActionKind(action);
    return kind === 'allin' ? 'all-in' : kind;
  }) ?? spot.optimalStrategy?.recommendedAction;

/** In percent. */
export const frequencyOf = ({ freq, frequency }: SpotAction) => freq || frequency || 0;

/** The same of an action in whatever size, since the sizes of a bet are one play. */
export const kindFrequencyOf = (spot: DrillSpot, action: SpotAction) =>
  spotActionsOf(spot)
    .filter(one => drillActionKind(one) === drillActionKind(action))
    .reduce((sum, one) => sum + frequencyOf(one), 0);

export const stackOf = ({ stackBB, effectiveStackBB }: DrillSpot) => stackBB ?? effectiveStackBB ?? 100;

/** Of a bet, a raise or an all-in, in big blinds. */
export function sizeOf(action: SpotAction, spot: DrillSpot): number {
  if (drillActionKind(action) === 'allin') return stackOf(spot);
  return action.sizing?.bb || actionAmountBB(action.action, spot.bbSizeChips ?? DRILL_CHIPS_PER_BB);
}

/** The bet that the player has to answer, as a total. 0 where there is none. */
export function facingBetBB({ actionHistory = [], bbSizeChips }: DrillSpot): number {
  const last = actionHistory.at(-1);
  return isAggressiveAction(last) ? allInAmountBB(last, bbSizeChips) : 0;
}

/** What keeps an answered board, or an answered hand before the flop, from being dealt again. */
export function boardKeyOf(spot: DrillSpot): string {
  const { street, concept = '', heroCards = '', heroPosition = '', villainPosition, board = [], boardSig } = spot;
  if (street === 'PREFLOP') return ['preflop', heroCards, heroPosition, villainPosition ?? '', concept].join(':');
  return boardSig || board.join('');
}
