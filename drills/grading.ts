import { choiceOf } from '../study/bestPlay';
import { INACCURACY_FROM_PCT } from '../study/grading';
import { roundTo } from '../study/rounding';
import { actionAmountBB, DRILL_CHIPS_PER_BB, drillActionKind, isAggressiveAction } from './actionTexts';
import type { DrillAnswer, DrillSpot, SizingResult, SpotAction } from './drillSpot';

/** Everything that the solver does here, most frequent first. */
export const spotActionsOf = ({ comboStrategy, optimalStrategy }: DrillSpot): SpotAction[] =>
  comboStrategy?.topActions ?? optimalStrategy?.actionFrequencies ?? [];

/** What the solver does most. */
export const solverChoiceOf = (spot: DrillSpot): SpotAction | undefined =>
  choiceOf(spotActionsOf(spot), frequencyOf, action => ['bet', 'raise'].includes(drillActionKind(action) ?? '')) ??
  spot.optimalStrategy?.recommendedAction;

/** In percent. */
export const frequencyOf = ({ freq, frequency }: SpotAction) => freq || frequency || 0;

/** The same of an action in whatever size, since the sizes of a bet are one play. */
export const kindFrequencyOf = (spot: DrillSpot, action: SpotAction) =>
  spotActionsOf(spot)
    .filter(one => drillActionKind(one) === drillActionKind(action))
    .reduce((sum, one) => sum + frequencyOf(one), 0);

/** How often an action must be played to be an answer, too. */
export const mixThresholdPct = ({ street }: DrillSpot) => (street === 'PREFLOP' ? 10 : 15);

/** A size this near the stack is meant as all of it. */
const ALL_IN_SHARE = 0.95;

const SAME_SIZE_WITHIN = 0.15;
// The first row that holds decides, so the order matters.
const SIZE_GRADES: { upToDeviation: number; fromPct: number; result: SizingResult }[] = [
  { upToDeviation: SAME_SIZE_WITHIN, fromPct: 30, result: 'correct' },
  { upToDeviation: SAME_SIZE_WITHIN, fromPct: 10, result: 'mix' },
  { upToDeviation: 0.3, fromPct: 30, result: 'close' },
  { upToDeviation: 0.3, fromPct: 10, result: 'mix' },
  { upToDeviation: 0.5, fromPct: 0, result: 'off' },
];

/** What is answered with the text of a button, and with its size where it has one. */
export function readAnswer(spot: DrillSpot, text: string, sizeBB: number | null): DrillAnswer {
  const kind = answerKindOf(text);
  const isSized = sizeBB !== null && (kind === 'bet' || kind === 'raise');
  const isAllIn = isSized && sizeBB >= ALL_IN_SHARE * stackOf(spot);
  const size = isSized ? gradeSize(spot, sizeBB, isAllIn) : null;
  return { action: text, sizeBB, sizingResult: null, sizingDeviation: null, ...size, isAllIn };
}

const answerKindOf = (text: string) => text.split(' ')[0]!.toLowerCase();

/** Whether an action of the solver is the answered one, in whatever size. */
export function matchesAnswer(
  action: SpotAction | undefined,
  answer: Pick<DrillAnswer, 'action' | 'isAllIn'>,
): boolean {
  const kind = drillActionKind(action);
  return kind === 'allin' ? answer.isAllIn : kind === answerKindOf(answer.action);
}

const stackOf = ({ stackBB, effectiveStackBB }: DrillSpot) => stackBB ?? effectiveStackBB ?? 100;

function sizeOf(action: SpotAction, spot: DrillSpot): number {
  if (drillActionKind(action) === 'allin') return stackOf(spot);
  return action.sizing?.bb || actionAmountBB(action.action, spot.bbSizeChips ?? DRILL_CHIPS_PER_BB);
}

/** Null where the solver doesn't want to bet: then the action itself is the mistake. */
function gradeSize(
  spot: DrillSpot,
  sizeBB: number,
  isAllIn: boolean,
): { sizingResult: SizingResult; sizingDeviation: number } | null {
  const stack = stackOf(spot);
  const sizes = spotActionsOf(spot)
    .filter(isAggressiveAction)
    .map(action => ({ pct: frequencyOf(action), size: sizeOf(action, spot) }))
    .sort((a, b) => b.pct - a.pct);
  const [top] = sizes;
  if (!isAggressiveAction(solverChoiceOf(spot)) || !top || top.pct < 15) return null;

  const distanceTo = (size: number) => roundTo(Math.abs(sizeBB - size) / size, 4);
  // As in a whole hand, what costs next to nothing is right.
  const lossBb = sizeLossBb(spot, sizeBB, isAllIn);
  if (lossBb !== null && (lossBb === 0 || lossBb < (INACCURACY_FROM_PCT / 100) * (spot.potBB ?? 0))) {
    return { sizingResult: 'correct', sizingDeviation: Math.min(...sizes.map(({ size }) => distanceTo(size))) };
  }
  const isNearSmallerSize = sizes.some(
    ({ pct, size }) => pct >= 10 && size > 0 && size < ALL_IN_SHARE * stack && distanceTo(size) <= 0.3,
  );
  if (top.size >= 0.9 * stack && !isAllIn && !isNearSmallerSize) {
    return { sizingResult: 'wrong', sizingDeviation: distanceTo(top.size) };
  }

  const [closest] = sizes
    .filter(({ pct, size }) => pct >= 5 && size > 0)
    .map(({ pct, size }) => ({ pct, deviation: isAllIn && size >= ALL_IN_SHARE * stack ? 0 : distanceTo(size) }))
    .sort((a, b) => a.deviation - b.deviation);
  if (!closest) return null;
  const { deviation, pct } = closest;
  const grade = SIZE_GRADES.find(({ upToDeviation, fromPct }) => deviation <= upToDeviation && pct >= fromPct);
  return { sizingResult: grade?.result ?? 'wrong', sizingDeviation: deviation };
}

/** Whether the solve can't tell an answer from its own choice, however seldom it gives it. */
export function isAsGood(spot: DrillSpot, answer: DrillAnswer): boolean {
  const kind = answerKindOf(answer.action);
  if (answer.sizeBB !== null && (kind === 'bet' || kind === 'raise')) {
    return sizeLossBb(spot, answer.sizeBB, answer.isAllIn) === 0;
  }
  return spotActionsOf(spot).some(action => matchesAnswer(action, answer) && action.lossBb === 0);
}

/**
 * What a size gives up. Between two sizes of the solve it is between theirs; beyond them one has to be nearly the same, and an
 * all-in is no neighbour. Null where nobody knows.
 */
function sizeLossBb(spot: DrillSpot, sizeBB: number, isAllIn: boolean): number | null {
  const sizes = spotActionsOf(spot)
    .filter(action => isAggressiveAction(action) && (drillActionKind(action) === 'allin') === isAllIn)
    .flatMap(action => (action.lossBb === undefined ? [] : { size: sizeOf(action, spot), lossBb: action.lossBb }))
    .sort((a, b) => a.size - b.size);
  const [below, above] = [sizes.findLast(({ size }) => size <= sizeBB), sizes.find(({ size }) => size >= sizeBB)];
  if (below && above) {
    const share = above.size === below.size ? 0 : (sizeBB - below.size) / (above.size - below.size);
    return below.lossBb + share * (above.lossBb - below.lossBb);
  }
  const nearest = below ?? above;
  const isSame = nearest && (isAllIn || Math.abs(sizeBB / nearest.size - 1) <= SAME_SIZE_WITHIN);
  return isSame ? nearest.lossBb : null;
}

/** What keeps an answered board, or an answered hand before the flop, from being dealt again. */
export function boardKeyOf(spot: DrillSpot): string {
  const { street, concept = '', heroCards = '', heroPosition = '', villainPosition, board = [], boardSig } = spot;
  if (street === 'PREFLOP') return ['preflop', heroCards, heroPosition, villainPosition ?? '', concept].join(':');
  return boardSig || board.join('');
}
