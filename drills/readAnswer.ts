import { roundTo } from '../figures/rounding';
import { drillActionKind, isAggressiveAction } from './actionTexts';
import {
  answerKindOf,
  isPlayed,
  isSamePlay,
  isSmallerBet,
  lossOfAnswer,
  playedLike,
  priceClassOf,
} from './answerPrice';
import type { DrillAnswer, DrillSpot, SizingResult } from './drillSpot';
import { frequencyOf, sizeOf, solverChoiceOf, spotActionsOf, stackOf } from './grading';

/** A size this near the stack is meant as all of it. */
const ALL_IN_SHARE = 0.95;

/** What is answered with the text of a button, and with its size where it has one. */
export function readAnswer(spot: DrillSpot, text: string, sizeBB: number | null): DrillAnswer {
  const kind = answerKindOf({ action: text });
  const isSized = sizeBB !== null && (kind === 'bet' || kind === 'raise');
  const isAllIn = isSized && sizeBB >= ALL_IN_SHARE * stackOf(spot);
  const answer = { action: text, sizeBB, ...UNGRADED, isAllIn };
  // Where the solver doesn't want to bet, the action itself is the mistake.
  if (!isSized || !isAggressiveAction(solverChoiceOf(spot))) return answer;
  return { ...answer, ...(gradeByPrice(spot, answer) ?? gradeByDistance(spot, sizeBB, isAllIn)) };
}

type SizeGrade = Pick<DrillAnswer, 'sizingResult' | 'sizingDeviation'>;

/** From what a size costs, like everything else. Null where nobody has priced it. */
function gradeByPrice(spot: DrillSpot, answer: DrillAnswer): SizeGrade | null {
  const lossBb = lossOfAnswer(spot, answer);
  if (lossBb === null) return null;
  const price = priceClassOf(spot, lossBb);
  const played = playedLike(spot, answer);
  const isUsual = played && frequencyOf(played) >= USUAL_FROM_PCT;
  const isSmaller = isSmallerBet(spot, answer);
  // A size that nobody has solved may cost nothing, but it isn't the right one.
  if (price === 'nothing' && !played && !isAmongSizes(spot, answer)) return UNGRADED;
  return {
    sizingResult: {
      nothing: 'correct' as const,
      some: isUsual || isSmaller ? ('close' as const) : played ? ('mix' as const) : ('off' as const),
      much: isSmaller ? ('off' as const) : ('wrong' as const),
    }[price],
    sizingDeviation: Math.min(...sizesOf(spot).map(({ size }) => deviationFrom(size, answer.sizeBB!))),
  };
}

const UNGRADED: SizeGrade = { sizingResult: null, sizingDeviation: null };

/** Whether the solver has such a bet, or a smaller and a larger one. An all-in counts where he plays it. */
function isAmongSizes(spot: DrillSpot, answer: DrillAnswer): boolean {
  const sized = spotActionsOf(spot).filter(
    action => isAggressiveAction(action) && (drillActionKind(action) !== 'allin' || isPlayed(action)),
  );
  const isLarger = sized.map(action => sizeOf(action, spot) > answer.sizeBB!);
  return new Set(isLarger).size === 2 || sized.some(action => isSamePlay(spot, action, answer));
}

const USUAL_FROM_PCT = 30;
// The first row that holds decides, so the order matters.
const SIZE_GRADES: { upToDeviation: number; fromPct: number; result: SizingResult }[] = [
  { upToDeviation: 0.15, fromPct: USUAL_FROM_PCT, result: 'correct' },
  { upToDeviation: 0.15, fromPct: 10, result: 'mix' },
  { upToDeviation: 0.3, fromPct: USUAL_FROM_PCT, result: 'close' },
  { upToDeviation: 0.3, fromPct: 10, result: 'mix' },
  { upToDeviation: 0.5, fromPct: 0, result: 'off' },
];

/** By how near a size is to one that the solver bets. */
function gradeByDistance(spot: DrillSpot, sizeBB: number, isAllIn: boolean): SizeGrade | null {
  const stack = stackOf(spot);
  const sizes = sizesOf(spot);
  const [top] = sizes;
  if (!top || top.pct < 15) return null;
  const isNearSmallerSize = sizes.some(
    ({ pct, size }) => pct >= 10 && size < ALL_IN_SHARE * stack && deviationFrom(size, sizeBB) <= 0.3,
  );
  if (top.size >= 0.9 * stack && !isAllIn && !isNearSmallerSize) {
    return { sizingResult: 'wrong', sizingDeviation: deviationFrom(top.size, sizeBB) };
  }
  const [closest] = sizes
    .filter(({ pct }) => pct >= 5)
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
