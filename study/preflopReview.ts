import type { HandRecord } from '../handHistory/handRecord';
import type { AllInAnswer } from './allIn/allInAnswer';
import type { HeroDecision } from './heroDecisions';
import { pastWords, playedKind, playedWords } from './playWords';
import { chartAdvice, judgePreflop, preflopAdvice } from './preflopAdvice';

/** How the hero played before the flop. Nobody has a price for that, but what went wrong there is no praise either. */
export type PreflopReview = {
  /** He did what is advised, all the way. */
  isAdvised: boolean;
  mistakes: PreflopMistake[];
};

/** In one line, and what was to do in its place in a sentence. */
export type PreflopMistake = { headline: string; sentence: string };

export function reviewPreflop(
  hand: HandRecord,
  decisions: readonly HeroDecision[],
  allIns: readonly (AllInAnswer | null)[] = [],
): PreflopReview {
  const own = decisions.flatMap(({ street, isAutoPlayed, actionIndex, snapshotIndex, action }) => {
    const advice = street === 'preflop' && !isAutoPlayed && preflopAdvice(hand, actionIndex, allIns[snapshotIndex]);
    return advice ? { advice, action, verdict: judgePreflop(advice, playedKind(action)) } : [];
  });
  return {
    isAdvised: own.every(({ verdict }) => verdict === 'right' || verdict === 'seldom'),
    mistakes: own.flatMap(({ advice: { charts, handClass, play }, action, verdict }) => {
      if (!charts || verdict !== 'mistake') return [];
      const played = pastWords(playedWords(action));
      const { sentence } = chartAdvice(charts, handClass, []);
      return { headline: `Before the flop the charts ${play} ${handClass}, and you ${played}`, sentence };
    }),
  };
}
