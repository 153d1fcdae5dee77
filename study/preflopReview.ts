import type { HandRecord } from '../handHistory/handRecord';
import { handClassOfCombo } from '../poker/startingHands';
import type { HeroDecision } from './heroDecisions';
import { pastWords, playedWords } from './playWords';
import { playedChartAt } from './preflop/chartAtTable';
import { isPlayedSo, isPreflopMistake } from './preflop/mistake';
import { chartAdvice, preflopAdvice } from './preflopAdvice';

/** How the hero played before the flop. Nobody has a price for that, but what went wrong there is no praise either. */
export type PreflopReview = {
  /** He did what is advised, all the way. */
  isAdvised: boolean;
  mistakes: PreflopMistake[];
};

/** In one line, and what was to do in its place in a sentence. */
export type PreflopMistake = { headline: string; sentence: string };

export function reviewPreflop(hand: HandRecord, decisions: readonly HeroDecision[]): PreflopReview {
  const own = decisions.filter(({ street, isAutoPlayed }) => street === 'preflop' && !isAutoPlayed);
  const { cards } = hand.preflopSummary;
  const handClass = cards && handClassOfCombo(cards.card1 + cards.card2);
  return {
    isAdvised: own.every(({ actionIndex, action: { type } }) => {
      const charts = playedChartAt(hand, actionIndex);
      if (charts && handClass) return isPlayedSo(charts, handClass, type);
      // Where the charts don't know a decision, the verdict names each play that is right.
      const verdict = preflopAdvice(hand, actionIndex)?.verdict;
      return !verdict || verdict.toLowerCase().includes(type);
    }),
    mistakes: own.flatMap(({ actionIndex, action }) => {
      const charts = playedChartAt(hand, actionIndex);
      if (!charts || !handClass || !isPreflopMistake(charts, handClass, action.type)) return [];
      const { play, sentence } = chartAdvice(charts, handClass, []);
      const played = pastWords(playedWords(action));
      return { headline: `Before the flop the charts ${play} ${handClass}, and you ${played}`, sentence };
    }),
  };
}
