import { sumOf } from '../figures/sums';
import { leastValueBetween, OWN_CHOICE_FROM } from '../study/knownValues';
import { lossOfSize } from '../study/sizeLoss';
import { drillActionKind, isAggressiveAction } from './actionTexts';
import type { DrillSpot, SpotAction } from './drillSpot';
import { facingBetBB, frequencyOf, sizeOf, solverChoiceOf, spotActionsOf } from './grading';
import { answerKindOf, type ComparedAnswer } from './readAnswer';

/**
 * Up to so many times the solver's largest size costs what that does. Half the pot is proposed where he may know a third alone, and
 * whole hands, which are solved with the size that was bet, find next to nothing between the two.
 */
const LIKE_LARGEST = 1.6;

/** What an answer gives up against the solver's choice, in big blinds. Null where nobody knows, as in charts. */
export function lossOfAnswer(spot: DrillSpot, answer: ComparedAnswer): number | null {
  const actions = spotActionsOf(spot);
  const { sizeBB, isAllIn } = answer;
  if (isAllIn || sizeBB === null) {
    const kind = isAllIn ? 'allin' : answerKindOf(answer);
    return lossOf(
      spot,
      actions.find(action => drillActionKind(action) === kind),
    );
  }
  const plays = actions.flatMap(action => {
    const [size, loss] = [placeOf(action, spot), action.isSlowPlay ? behindChoice(spot, action) : lossOf(spot, action)];
    return size === null || loss === null ? [] : { size, loss };
  });
  const largestBB = Math.max(...plays.map(({ size }) => size));
  const lossBb = lossOfSize(plays, sizeBB <= LIKE_LARGEST * largestBB ? Math.min(sizeBB, largestBB) : sizeBB);
  return lossBb === null ? null : Math.max(0, Math.min(lossBb, mostLossOf(spot, sizeBB)));
}

/** What a smaller bet than the solver's gives up at most. */
function mostLossOf(spot: DrillSpot, sizeBB: number): number {
  const solvers = solversBetOf(spot);
  const passive = spotActionsOf(spot).find(action => ['check', 'call'].includes(drillActionKind(action) ?? ''));
  const choice = solverChoiceOf(spot);
  if (!solvers || !passive || !Number.isFinite(choice?.ev)) return Number.POSITIVE_INFINITY;
  const valued = (action: SpotAction) => ({ size: placeOf(action, spot)!, value: action.ev! });
  return choice!.ev! - leastValueBetween(valued(passive), valued(solvers), sizeBB, spot.potBB ?? 0);
}

/** The size in which the solver mostly bets or raises. Undefined where it hardly ever does. */
function solversBetOf(spot: DrillSpot): SpotAction | undefined {
  const bets = spotActionsOf(spot).filter(isAggressiveAction);
  return sumOf(bets, frequencyOf) >= 100 * OWN_CHOICE_FROM ? bets[0] : undefined;
}

/** Among all that can be put in. Null for a fold. */
function placeOf(action: SpotAction, spot: DrillSpot): number | null {
  const kind = drillActionKind(action);
  if (kind === 'fold' || kind === null) return null;
  return kind === 'check' ? 0 : kind === 'call' ? facingBetBB(spot) : sizeOf(action, spot);
}

/** What an action gives up. Between all-in and fold alone, the spot doesn't say it: it follows from what both earn. */
function lossOf(spot: DrillSpot, action: SpotAction | undefined): number | null {
  if (!action || action.lossBb !== undefined) return action?.lossBb ?? null;
  return spotActionsOf(spot).every(({ ev }) => Number.isFinite(ev)) ? behindChoice(spot, action) : null;
}

const behindChoice = (spot: DrillSpot, { ev }: SpotAction) => Math.max(0, solverChoiceOf(spot)!.ev! - ev!);
