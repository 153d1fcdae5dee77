import { inBb, isSizeFree } from '../study/commentRules';
import { slowPlayWords } from '../study/slowPlay';
import { drillActionKind, isAggressiveAction, solverActionLabel } from './actionTexts';
import {
  isBeyondPrices,
  isNearSize,
  isSamePlay,
  isSmallerBet,
  lossOfAnswer,
  playedLike,
  priceClassOf,
} from './answerPrice';
import type { DrillAnswer, DrillResult, DrillSpot, SizingResult } from './drillSpot';
import { kindFrequencyOf, sizeOf, solverChoiceOf, spotActionsOf } from './grading';
import { readAnswer } from './readAnswer';

/** An answer with what it counts as. */
export type SpotGrade = DrillAnswer & { result: DrillResult; isCorrect: boolean; isAcceptable: boolean };

/**
 * Grades the text of a button, with its size where it has one. It follows from what the player reads, so nothing that counts his
 * answers can say something else.
 */
export function gradeSpotAnswer(spot: DrillSpot, text: string, sizeBB: number | null): SpotGrade {
  const answer = readAnswer(spot, text, sizeBB);
  const result = RESULTS[drillVerdict(spot, answer)?.type ?? 'unknown'];
  return { ...answer, result, isCorrect: result === 'correct', isAcceptable: result !== 'incorrect' };
}

/** What the player reads about his answer. */
export type DrillVerdict = {
  type: 'correct' | 'acceptable' | 'off' | 'incorrect' | 'unknown';
  tone: 'success' | 'warning' | 'danger' | 'neutral';
  message: string;
  subtext: string;
  /** How often the solver plays it, in percent. */
  mixFreq?: number;
};

const RESULTS: Record<DrillVerdict['type'], DrillResult> = {
  correct: 'correct',
  acceptable: 'acceptable',
  off: 'incorrect',
  incorrect: 'incorrect',
  unknown: 'incorrect',
};

const SIZE_VERDICTS: Record<SizingResult, DrillVerdict> = {
  correct: { type: 'correct', tone: 'success', message: 'Correct!', subtext: 'Right action, right size' },
  mix: {
    type: 'acceptable',
    tone: 'warning',
    message: 'In the Mix',
    subtext: 'Solver uses this size some of the time',
  },
  close: { type: 'acceptable', tone: 'success', message: 'Right Idea', subtext: 'Right action — sizing a bit off' },
  off: {
    type: 'off',
    tone: 'warning',
    message: 'Check your sizing',
    subtext: 'Right play, but the size needs some work',
  },
  wrong: {
    type: 'incorrect',
    tone: 'danger',
    message: 'Way off on sizing',
    subtext: 'You had the right idea but the size really matters here',
  },
};

const NO_SIZE: DrillAnswer = { action: '', sizeBB: null, sizingResult: null, sizingDeviation: null, isAllIn: false };

/** Null without an answer. */
export function drillVerdict(spot: DrillSpot | null, given: DrillAnswer | string | null): DrillVerdict | null {
  const answer = { ...NO_SIZE, ...(typeof given === 'string' ? { action: given } : given) };
  if (!spot || !answer.action) return null;
  const choice = solverChoiceOf(spot);
  if (!choice) return { type: 'unknown', tone: 'neutral', message: 'No solver data', subtext: '' };
  const { sizeBB, sizingResult } = answer;
  if (sizeBB && sizingResult) {
    const verdict = SIZE_VERDICTS[sizingResult] ?? SIZE_VERDICTS.wrong;
    if (verdict === SIZE_VERDICTS.correct && !isNearSize(spot, choice, sizeBB)) {
      return { ...verdict, subtext: 'Right action, and this size is as good' };
    }
    const subtext = verdict === SIZE_VERDICTS.wrong && beyondAllSizes(spot, answer);
    return subtext ? { ...verdict, subtext } : verdict;
  }

  if (isSamePlay(spot, choice, answer)) {
    return { type: 'correct', tone: 'success', message: 'Correct!', subtext: 'Solver agrees with your play' };
  }
  const played = playedLike(spot, answer);
  const lossBb = lossOfAnswer(spot, answer);
  const price = lossBb === null ? null : priceClassOf(spot, lossBb);
  const mixFreq = played && price !== 'much' ? kindFrequencyOf(spot, played) : 0;
  if (mixFreq >= mixThresholdPct(spot)) {
    const plays = !sizeBB || answer.isAllIn ? 'plays this' : answer.action.startsWith('Raise') ? 'raises' : 'bets';
    const subtext = `Solver ${plays} ${mixFreq.toFixed(0)}% of the time`;
    return { type: 'acceptable', tone: 'warning', message: 'In the Mix', subtext, mixFreq };
  }
  // The right play in too small a size is judged one step milder, as in a whole hand.
  if (price === 'nothing' || (price === 'some' && isSmallerBet(spot, answer))) {
    const isSlowPlay = spotActionsOf(spot).some(action => action.isSlowPlay && isSamePlay(spot, action, answer));
    const subtext = isSlowPlay
      ? slowPlayWords(answer.action.toLowerCase())
      : lossBb! < 0.05
        ? "As good as the solver's choice"
        : `Gives up only ${inBb(lossBb!)}`;
    return { type: 'acceptable', tone: 'warning', message: 'In the Mix', subtext };
  }
  const subtext = `Solver prefers ${solverActionLabel(choice.action, spot.bbSizeChips)}`;
  return { type: 'incorrect', tone: 'danger', message: 'Not Optimal', subtext };
}

/** For a size far from the solver's, where it doesn't matter which of his own is bet. Null where it does. */
function beyondAllSizes(spot: DrillSpot, answer: DrillAnswer): string | null {
  if (isBeyondPrices(spot, answer)) return 'Right action, but far larger than any size of the solver';
  const lossBb = lossOfAnswer(spot, answer);
  const usual = new Set(spot.optimalStrategy?.actionFrequencies?.map(({ action }) => action));
  const sizes = spotActionsOf(spot).filter(
    action => isAggressiveAction(action) && drillActionKind(action) !== 'allin' && usual.has(action.action),
  );
  const losses = sizes.map(({ lossBb = Number.NaN }) => lossBb);
  if (lossBb === null || !isSizeFree(losses, spot.potBB ?? 0)) return null;
  const isLarge = sizes.every(action => sizeOf(action, spot) < answer.sizeBB!);
  return `Right action, but far too ${isLarge ? 'large' : 'small'}: it gives up ${inBb(lossBb)}`;
}

/** How often an action must be played to be an answer, too. */
const mixThresholdPct = ({ street }: DrillSpot) => (street === 'PREFLOP' ? 10 : 15);
