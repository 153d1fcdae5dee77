import { sumOf } from '../figures/sums';
import { leastLossBb } from '../study/grading';
import { leastValueBetween, OWN_CHOICE_FROM } from '../study/knownValues';
import { lossOfSize } from '../study/sizeLoss';
import { drillActionKind, isAggressiveAction } from './actionTexts';
import type { DrillAnswer, DrillSpot, SpotAction } from './drillSpot';
import { facingBetBB, frequencyOf, sizeOf, solverChoiceOf, spotActionsOf } from './grading';

/** An answer as it is compared with the solver's plays. */
export type ReadAnswer = Pick<DrillAnswer, 'action' | 'sizeBB' | 'isAllIn'>;

/** "bet" of "Bet 45" */
export const answerKindOf = ({ action }: Pick<DrillAnswer, 'action'>) => action.split(' ')[0]!.toLowerCase();

/**
 * Up to so many times the solver's largest size costs what that does. Half the pot is proposed where he may know a third alone, and
 * whole hands, which are solved with the size that was bet, find next to nothing between the two.
 */
const LIKE_LARGEST = 1.6;

/** What an answer gives up against the solver's choice, in big blinds. Null where nobody knows, as in charts. */
export function lossOfAnswer(spot: DrillSpot, answer: ReadAnswer): number | null {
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

/** Whether somebody bets or raises as the solver does, but less. */
export function isSmallerBet(spot: DrillSpot, { sizeBB, isAllIn }: ReadAnswer): boolean {
  const solvers = solversBetOf(spot);
  return sizeBB !== null && !isAllIn && solvers !== undefined && sizeBB < sizeOf(solvers, spot);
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

/** What reads "0.0bb" is nothing, however small the pot. */
const NOTHING_BELOW_BB = 0.05;

/** A loss is 'nothing' where it would be no inaccuracy in a whole hand, and 'much' where it would be a mistake. */
export function priceClassOf({ potBB = 0 }: DrillSpot, lossBb: number): 'nothing' | 'some' | 'much' {
  if (lossBb < Math.max(NOTHING_BELOW_BB, leastLossBb('inaccuracy', potBB))) return 'nothing';
  return lossBb < leastLossBb('mistake', potBB) ? 'some' : 'much';
}

/** How far a size may be from the solver's and still count as the same, as a part of the solver's. */
const NEAR = 0.3;
/** What is played less often is chance. */
const PLAYED_FROM_PCT = 5;
export const isPlayed = (action: SpotAction) => frequencyOf(action) >= PLAYED_FROM_PCT;

/**
 * What the solver itself does often enough, and the player has done: the same, or a bet of nearly the same size that costs hardly
 * more. An all-in is like nothing but an all-in.
 */
export function playedLike(spot: DrillSpot, answer: ReadAnswer): SpotAction | undefined {
  const lossBb = lossOfAnswer(spot, answer);
  return spotActionsOf(spot).find(action => {
    if (!isPlayed(action) || !isSamePlay(spot, action, answer)) return false;
    return lossBb === null || priceClassOf(spot, lossBb - lossOf(spot, action)!) === 'nothing';
  });
}

/** Whether the solver has prices here, but none for so large a size. */
export const isBeyondPrices = (spot: DrillSpot, answer: ReadAnswer) =>
  lossOfAnswer(spot, answer) === null && spotActionsOf(spot).some(({ lossBb }) => lossBb !== undefined);

/** Whether both are the same, a bet in nearly the same size. */
export function isSamePlay(spot: DrillSpot, action: SpotAction, answer: ReadAnswer): boolean {
  const kind = drillActionKind(action);
  if (kind === 'allin' || answer.isAllIn) return kind === 'allin' && answer.isAllIn;
  return kind === answerKindOf(answer) && (answer.sizeBB === null || isNearSize(spot, action, answer.sizeBB));
}

export const isNearSize = (spot: DrillSpot, action: SpotAction, sizeBB: number) =>
  Math.abs(sizeBB / sizeOf(action, spot) - 1) <= NEAR;
