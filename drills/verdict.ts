import { roundTo } from '../figures/rounding';
import { leastLossBb } from '../study/grading';
import { slowPlayWords } from '../study/slowPlay';
import { solverActionLabel } from './actionTexts';
import { lossOfAnswer } from './answerPrice';
import type { DrillAnswer, DrillResult, DrillSpot, SizingResult, SpotAction } from './drillSpot';
import { frequencyOf, kindFrequencyOf, solverChoiceOf, spotActionsOf } from './grading';
import { isSamePlay, PLAYED_FROM_PCT, readAnswer } from './readAnswer';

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
  const bySize = sizeBB && sizingResult ? (SIZE_VERDICTS[sizingResult] ?? SIZE_VERDICTS.wrong) : null;
  const lossBb = lossOfAnswer(spot, answer);
  // A size that costs next to nothing is no matter.
  const isCheap = lossBb !== null && lossBb < leastLossBb('inaccuracy', spot.potBB ?? 0);
  const verdict = bySize ?? verdictOnPlay(spot, choice, isCheap ? { ...answer, sizeBB: null } : answer);

  // How near a size is decides, but nothing dear is right and nothing free is wrong.
  if (lossBb === null || !spot.potBB) return verdict;
  const isFree = roundTo(lossBb, 2) < NOTHING_BELOW_BB;
  if (verdict === SIZE_VERDICTS.close) return isFree ? { ...verdict, subtext: AS_GOOD } : verdict;
  const isRight = RESULTS[verdict.type] !== 'incorrect';
  if (isRight && lossBb >= leastLossBb('mistake', spot.potBB)) {
    return bySize ? SIZE_VERDICTS.off : notOptimal(spot, choice);
  }
  if (isRight || !isFree) return verdict;
  const isSlowPlay = spotActionsOf(spot).some(action => action.isSlowPlay && isSamePlay(spot, action, answer));
  const subtext = isSlowPlay ? slowPlayWords(answer.action.toLowerCase()) : AS_GOOD;
  return { type: 'acceptable', tone: 'warning', message: 'In the Mix', subtext };
}

/** What reads "0.0bb" is nothing. */
const NOTHING_BELOW_BB = 0.05;
const AS_GOOD = "As good as the solver's choice";

/** By how often the solver does the same. */
function verdictOnPlay(spot: DrillSpot, choice: SpotAction, answer: DrillAnswer): DrillVerdict {
  if (isSamePlay(spot, choice, answer)) {
    return { type: 'correct', tone: 'success', message: 'Correct!', subtext: 'Solver agrees with your play' };
  }
  const played = spotActionsOf(spot).find(
    action => frequencyOf(action) >= PLAYED_FROM_PCT && isSamePlay(spot, action, answer),
  );
  const mixFreq = played ? kindFrequencyOf(spot, played) : 0;
  if (mixFreq < mixThresholdPct(spot)) return notOptimal(spot, choice);
  const subtext = `Solver plays this ${mixFreq.toFixed(0)}% of the time`;
  return { type: 'acceptable', tone: 'warning', message: 'In the Mix', subtext, mixFreq };
}

const notOptimal = (spot: DrillSpot, choice: SpotAction): DrillVerdict => ({
  type: 'incorrect',
  tone: 'danger',
  message: 'Not Optimal',
  subtext: `Solver prefers ${solverActionLabel(choice.action, spot.bbSizeChips)}`,
});

/** How often an action must be played to be an answer, too. */
const mixThresholdPct = ({ street }: DrillSpot) => (street === 'PREFLOP' ? 10 : 15);
