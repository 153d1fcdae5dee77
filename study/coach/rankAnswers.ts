/*
 * Puts into words what a rank means before the flop: how often it comes, how often the last raiser
 * holds it, and which of the player's own hands with it are played. Both exported functions share
 * one count of the raiser's hands, which leaves out combos that the seen cards make impossible.
 * They differ in what counts as seen: a flop question adds one card of the rank to the player's
 * two.
 */
import { sumOf } from '../../figures/sums';
import { type Card, FULL_DECK } from '../../poker/cards';
import type { ClassWeights } from '../../poker/rangeText';
import { GRID_RANKS, liveCombosOfClass } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { playedChartAt, whyUnchartedAt } from '../preflop/chartAtTable';
import { theSeat } from '../seatLabels';
import { opponentIn } from './decisionSpot';
import { flopChances, oneOfRank, rankChance } from './flopChances';
import { chartsAsked } from './preflopCharts';
import { rangesOf, rangeWords } from './preflopRanges';
import { lastRaise, type PreflopFacts } from './preflopWorth';

export const NOBODY_RAISED = 'Nobody has raised yet, so whoever sits behind you can still hold everything.';

/** "If an ace comes, am I done?" and "Which flops are good for me?" */
export function answerForFlop(
  { hand, decision, question }: Omit<PreflopFacts, 'charts' | 'equities'>,
  allIn: AllInAnswer | null,
) {
  const { card1, card2 } = hand.preflopSummary.cards!;
  // Only the rank counts, so a suit after it is ignored. Without a card the answer is about flops
  // in general.
  const rank = GRID_RANKS.find(rank => question.card?.startsWith(rank));
  if (!rank) return flopChances([card1, card2]);
  // The card that comes is taken from his hands too. With one ace in hand and another on the flop
  // two are left, so AA has one combo instead of six.
  const seen = [
    card1,
    card2,
    ...FULL_DECK.filter(card => card[0] === rank && card !== card1 && card !== card2).slice(0, 1),
  ];
  return [rankChance(rank, [card1, card2]), rankHeld({ hand, decision }, allIn, rank, seen)].filter(Boolean).join(' ');
}

/** How often the last raiser has a card of a rank, beside the cards that are seen. Null where nobody has raised. */
function rankHeld(
  { hand, decision }: Pick<PreflopFacts, 'hand' | 'decision'>,
  allIn: AllInAnswer | null,
  rank: string,
  seen: readonly Card[],
): string | null {
  // The all-in answer's range goes first; the last raise stands in where there is none.
  const range = allIn?.against[0]?.range ?? lastRaise({ hand, decision })?.weights;
  if (!range) return null;
  // A class played half the time with six live combos counts as three.
  const waysOf = (hands: ClassWeights) =>
    sumOf(Object.entries(hands), ([name, weight]) => weight * liveCombosOfClass(name, seen).length);
  // The rank may stand second here: AK counts for a king.
  const held = Object.fromEntries(Object.entries(range).filter(([name]) => name.includes(rank)));
  const share = Math.round((waysOf(held) / waysOf(range)) * 100);
  return `${capitalized(theSeat(opponentIn(decision.input)))} has ${oneOfRank(rank)} **${share}%** of the time, by the hands with which he gets here: ${rangeWords(held)}.`;
}

/** "How often has he an ace?" and "Which kings do I shove?" */
export function answerForRank(
  { hand, decision, question }: Omit<PreflopFacts, 'charts' | 'equities'>,
  allIn: AllInAnswer | null,
  rank: string,
): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  if (question.isAboutOpponent) return rankHeld({ hand, decision }, allIn, rank, [card1, card2]) ?? NOBODY_RAISED;
  // Unlike the raiser's count, this takes only classes that begin with the rank, so AK is no king
  // here.
  const ofRank = (range: ClassWeights) =>
    Object.fromEntries(Object.entries(range).filter(([name]) => name.startsWith(rank)));
  // A seat named in the question asks for that seat's chart instead.
  if (allIn?.isOnlyChoice && !question.preflop?.seat) {
    const shares = Object.fromEntries(Object.entries(allIn.hands).map(([name, { share }]) => [name, share ?? 0]));
    return `From ${theSeat(allIn.seat)} you ${allIn.play === 'call' ? 'call' : 'go all-in'} with ${rangeWords(ofRank(shares))}.`;
  }
  const charts = chartsAsked(question, hand, decision) ?? [playedChartAt(hand, decision.actionIndex)].flat();
  // A string is already the whole answer.
  if (typeof charts === 'string') return charts;
  // Missing charts drop out, and if no text remains, the reason is told instead.
  return (
    charts
      .flatMap(chart =>
        chart ? { ...chart, plays: chart.plays.map(play => ({ ...play, weights: ofRank(play.weights) })) } : [],
      )
      .map(chart => rangesOf(chart, question))
      .join('\n\n') ||
    (whyUnchartedAt(hand, decision.actionIndex) ?? 'No chart has that decision.')
  );
}
