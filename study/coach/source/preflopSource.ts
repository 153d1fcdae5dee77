/*
 * Tells in words where the figures of an answer before the flop come from. One hand is settled on
 * first, its entry in the all-in answer is read, and the first case that fits returns: a question
 * about ranges, an all-in, a call against one opponent, or else the charts with equity and price.
 * The sums are worded by the helpers that also serve the streets after the flop.
 */
import { roundTo } from '../../../figures/rounding';
import { handClassOfCombo, handGridNames } from '../../../poker/startingHands';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { neededEquity } from '../../price/potOdds';
import { equityWords, type PreflopFacts } from '../beforeFlop/preflopWorth';
import { percent, resultWords } from '../mix';
import type { AskedSubject } from '../question/coachQuestion';
import { equitySum, foldsSum } from './playSums';

/** How figures before the flop come about: an all-in has its price, and all else comes from the charts. */
export function preflopSource(
  { hand, decision, equities, question }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  // "And with K2o?" "How come?"
  const own = question.holdings.find(one => handGridNames.includes(one)) ?? handClassOfCombo(card1 + card2);
  // Without an all-in answer, or without an entry for this hand, these defaults let the all-in and
  // call cases fail, so the charts answer.
  const { evBb = null, unansweredPct = null, equityPcts = [] } = allIn?.hands[own] ?? {};
  const { potOdds } = decision.input;
  if (question.figures.length === 0 && question.explained && OF_RANGES.includes(question.explained))
    return allIn?.isOnlyChoice ? GAME : CHARTS;
  if (allIn?.play === 'all-in' && evBb !== null && unansweredPct !== null) {
    const equity =
      allIn.calledWith && equities && equitiesAgainst(allIn.calledWith, equities)[handGridNames.indexOf(own)]!;
    const called = equity ? `, where ${own} has ${percent(equity)} equity` : '';
    // foldsSum takes a share, not a percentage. With 60% folds, 2.5bb in the pot and a result of
    // 1bb, the folds win 1.5bb and the other times cost 0.5bb.
    return `Everybody else folds **${Math.round(unansweredPct)}%** of the time. ${foldsSum(unansweredPct / 100, potOdds.potBB, evBb)}${called}. So an all-in **${resultOf(evBb)}** more than a fold.`;
  }
  const [equityPct, strongPct] = equityPcts;
  if (allIn?.play === 'call' && equityPct !== undefined && allIn.opponents === 1 && potOdds.isFacingBet) {
    const [all, strong] = allIn.against;
    const { words, worthBb } = equitySum(potOdds, {
      name: own,
      equityPct: roundTo(equityPct, 1),
      against: all!.words,
    });
    // With a second, stronger range the equity is only known to lie between two figures, so no
    // single result of a call is told.
    return strong && strongPct !== undefined
      ? `${words}. Against ${strong.words} it has ${roundTo(strongPct, 1)}%, and the truth lies between the two.`
      : `${words}, so a call ${resultOf(worthBb)}.`;
  }
  const equity = equityWords({ hand, decision, equities }, own);
  return [CHARTS, equity, equity && neededEquity(potOdds)].filter(Boolean).join(' ');
}

/** These answers list hands. */
const OF_RANGES: readonly AskedSubject[] = [
  ...(['reply', 'replyHands', 'hisReason', 'opponentRange', 'standing', 'preflopRange', 'bettingRange'] as const),
];

const GAME =
  'With so few chips it is all-in or fold. Each side was given the hands for which that wins more than a fold, until neither could do better.';
const CHARTS =
  'That comes from charts for 100bb, which say how often each hand is played so where nobody makes a mistake.';

const resultOf = (evBb: number) => resultWords({ evBb, isRough: false });
