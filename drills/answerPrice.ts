import { INACCURACY_FROM_PCT, MISTAKE_FROM_PCT } from '../study/grading';
import { lossOfSize } from '../study/sizePrice';
import { drillActionKind } from './actionTexts';
import type { DrillAnswer, DrillSpot, SpotAction } from './drillSpot';
import { facingBetBB, frequencyOf, sizeOf, solverChoiceOf, spotActionsOf } from './grading';

/** An answer as it is compared with the solver's plays. */
export type ReadAnswer = Pick<DrillAnswer, 'action' | 'sizeBB' | 'isAllIn'>;

/** "bet" of "Bet 45" */
export const answerKindOf = ({ action }: Pick<DrillAnswer, 'action'>) => action.split(' ')[0]!.toLowerCase();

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
    const [size, loss] = [placeOf(action, spot), lossOf(spot, action)];
    return size === null || loss === null ? [] : { size, loss };
  });
  return lossOfSize(plays, sizeBB);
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
  const isKnown = spotActionsOf(spot).every(({ ev }) => Number.isFinite(ev));
  return isKnown ? Math.max(0, solverChoiceOf(spot)!.ev! - action.ev!) : null;
}

/** What reads "0.0bb" is nothing, however small the pot. */
const NOTHING_BELOW_BB = 0.05;

/** A loss is 'nothing' where it would be no inaccuracy in a whole hand, and 'much' where it would be a mistake. */
export function priceClassOf({ potBB = 0 }: DrillSpot, lossBb: number): 'nothing' | 'some' | 'much' {
  if (lossBb < Math.max(NOTHING_BELOW_BB, (INACCURACY_FROM_PCT / 100) * potBB)) return 'nothing';
  return lossBb < (MISTAKE_FROM_PCT / 100) * potBB ? 'some' : 'much';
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

/** Whether both are the same, a bet in nearly the same size. */
export function isSamePlay(spot: DrillSpot, action: SpotAction, answer: ReadAnswer): boolean {
  const kind = drillActionKind(action);
  if (kind === 'allin' || answer.isAllIn) return kind === 'allin' && answer.isAllIn;
  return kind === answerKindOf(answer) && (answer.sizeBB === null || isNearSize(spot, action, answer.sizeBB));
}

export const isNearSize = (spot: DrillSpot, action: SpotAction, sizeBB: number) =>
  Math.abs(sizeBB / sizeOf(action, spot) - 1) <= NEAR;
