import { sumOf } from '../../figures/sums';
import type { ClassWeights } from '../../poker/rangeText';
import { handGridNames } from '../../poker/startingHands';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { equitiesAgainst } from '../allIn/jamOrFold';
import { preflopAdvice } from '../preflop/advice';
import { shareOfDeals } from '../preflop/chartReading';
import { raisesBefore } from '../preflop/table';
import { answersBehind } from './preflopCharts';
import { percentOfDeals, rangeWords } from './preflopRanges';
import { answersToRaise, type PreflopFacts } from './preflopWorth';

/** "If somebody calls, am I toast?" Null for any other question, and where nobody knows who calls. */
export function answerWhenCalled(
  facts: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
  asked: readonly string[],
): string | null {
  const { question, equities } = facts;
  const { subject, condition, actions } = question;
  const isCalled =
    condition?.by === 'opponent' && condition.action === 'call' && (condition.after || !condition.isInstead);
  const isOfOtherSeat = question.preflop?.seat && !question.isAboutOpponent;
  const isOwnAllIn = allIn?.play === 'all-in' && allIn.isOnlyChoice && !isOfOtherSeat;
  // "Why not just limp?"
  const isWhy = subject === 'comparison' && !actions.includes('call');
  const isOfHand = (subject === 'equity' && (isCalled || isOwnAllIn)) || (isWhy && isOwnAllIn);
  const isOfCallers =
    (isCalled && (subject === 'opponentRange' || subject === 'standing')) ||
    (isOwnAllIn && actions.includes('call') && (subject === 'replyHands' || subject === 'standing'));
  if (!isOfHand && !isOfCallers) return null;
  const range = callingHands(facts, allIn);
  if (!range || shareOfDeals(range) === 0) return isCalled ? 'There is no chart for the hands that call that.' : null;
  const most = Object.fromEntries(Object.entries(range).map(([name, share]) => [name, Math.min(1, share)]));
  if (isOfCallers) return `You get called by **${percentOfDeals(most)}%** of all hands: ${rangeWords(most)}.`;
  if (!equities) return null;
  const won = equitiesAgainst(range, equities);
  return asked
    .map(handClass => {
      const equityPct = Math.round(won[handGridNames.indexOf(handClass)]! * 100);
      const advice = allIn?.isOnlyChoice
        ? preflopAdvice(facts.hand, facts.decision.actionIndex, allIn, handClass)
        : null;
      const told = [`${handClass} has **${equityPct}%** equity against the hands that call.`, advice?.sentence];
      return (subject === 'equity' ? told : told.toReversed()).filter(Boolean).join(' ');
    })
    .join('\n\n');
}

/** With what the player's raise or all-in is called: each hand counts for as many as would. Null where nobody knows. */
function callingHands(
  facts: Omit<PreflopFacts, 'equities' | 'charts'>,
  allIn: AllInAnswer | null,
): ClassWeights | null {
  const { hand, decision, question } = facts;
  const { condition, actions } = question;
  const isAllIn = [...actions, condition?.after?.action ?? condition?.action].includes('all-in');
  if (isAllIn || allIn?.isOnlyChoice) return allIn?.calledWith ?? null;
  const isRaised = raisesBefore(hand, decision.actionIndex).length > 0;
  const answers = isRaised ? [answersToRaise(question, hand, decision)] : answersBehind(hand, decision);
  const calls = answers.flatMap(answer => answer?.plays.filter(({ play }) => play === 'call') ?? []);
  return Object.fromEntries(handGridNames.map(name => [name, sumOf(calls, ({ weights }) => weights[name] ?? 0)]));
}
