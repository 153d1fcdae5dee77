import { roundTo } from '../figures/rounding';
import { drillActionKind, isAggressiveAction } from './actionTexts';
import type { DrillAnswer, DrillSpot, SizingResult, SpotAction } from './drillSpot';
import { frequencyOf, sizeOf, solverChoiceOf, spotActionsOf, stackOf } from './grading';

/** A size this near the stack is meant as all of it. */
const ALL_IN_SHARE = 0.95;

/** What is answered with the text of a button, and with its size where it has one. */
export function readAnswer(spot: DrillSpot, text: string, sizeBB: number | null): DrillAnswer {
  const kind = answerKindOf({ action: text });
  const isSized = sizeBB !== null && (kind === 'bet' || kind === 'raise');
  const isAllIn = isSized && sizeBB >= ALL_IN_SHARE * stackOf(spot);
  const answer = { action: text, sizeBB, sizingResult: null, sizingDeviation: null, isAllIn };
  // Where the solver doesn't want to bet, the action itself is the mistake.
  if (!isSized || !isAggressiveAction(solverChoiceOf(spot))) return answer;
  return { ...answer, ...gradeSize(spot, sizeBB, isAllIn) };
}

/** An answer as it is compared with the solver's plays. */
export type ComparedAnswer = Pick<DrillAnswer, 'action' | 'sizeBB' | 'isAllIn'>;

/** "bet" of "Bet 45" */
export const answerKindOf = ({ action }: Pick<DrillAnswer, 'action'>) => action.split(' ')[0]!.toLowerCase();

/** Whether both are the same, a bet in nearly the same size. An all-in is like nothing but an all-in. */
export function isSamePlay(spot: DrillSpot, action: SpotAction, answer: ComparedAnswer): boolean {
  const kind = drillActionKind(action);
  if (kind === 'allin' || answer.isAllIn) return kind === 'allin' && answer.isAllIn;
  const { sizeBB } = answer;
  return kind === answerKindOf(answer) && (sizeBB === null || deviationFrom(sizeOf(action, spot), sizeBB) <= NEAR);
}

/** How far a size may be from the solver's and still count as nearly the same, as a part of the solver's. */
const NEAR = 0.3;
/** What the solver plays less often is chance. */
export const PLAYED_FROM_PCT = 5;

// The first row that holds decides, so the order matters.
const SIZE_GRADES: { upToDeviation: number; fromPct: number; result: SizingResult }[] = [
  { upToDeviation: 0.15, fromPct: 30, result: 'correct' },
  { upToDeviation: 0.15, fromPct: 10, result: 'mix' },
  { upToDeviation: NEAR, fromPct: 30, result: 'close' },
  { upToDeviation: NEAR, fromPct: 10, result: 'mix' },
  { upToDeviation: 0.5, fromPct: 0, result: 'off' },
];

/** By how near a size is to one that the solver bets, and how often he bets that. Null where he bets none often enough. */
function gradeSize(
  spot: DrillSpot,
  sizeBB: number,
  isAllIn: boolean,
): Pick<DrillAnswer, 'sizingResult' | 'sizingDeviation'> | null {
  const stack = stackOf(spot);
  const sizes = sizesOf(spot);
  const [top] = sizes;
  if (!top || top.pct < 15) return null;
  const isNearSmallerSize = sizes.some(
    ({ pct, size }) => pct >= 10 && size < ALL_IN_SHARE * stack && deviationFrom(size, sizeBB) <= NEAR,
  );
  if (top.size >= 0.9 * stack && !isAllIn && !isNearSmallerSize) {
    return { sizingResult: 'wrong', sizingDeviation: deviationFrom(top.size, sizeBB) };
  }
  const [closest] = sizes
    .filter(({ pct }) => pct >= PLAYED_FROM_PCT)
    .map(({ pct, size }) => ({
      pct,
      deviation: isAllIn && size >= ALL_IN_SHARE * stack ? 0 : deviationFrom(size, sizeBB),
    }))
    .sort((a, b) => a.deviation - b.deviation);
  const { deviation, pct } = closest!;
  const grade = SIZE_GRADES.find(({ upToDeviation, fromPct }) => deviation <= upToDeviation && pct >= fromPct);
  return { sizingResult: grade?.result ?? 'wrong', sizingDeviation: deviation };
}

/** All that the solver bets or raises to, most frequent first. */
const sizesOf = (spot: DrillSpot) =>
  spotActionsOf(spot)
    .filter(isAggressiveAction)
    .map(action => ({ pct: frequencyOf(action), size: sizeOf(action, spot) }))
    .filter(({ size }) => size > 0)
    .sort((a, b) => b.pct - a.pct);

const deviationFrom = (size: number, sizeBB: number) => roundTo(Math.abs(sizeBB - size) / size, 4);
