/*
 * Answers questions asked before the flop about a rank or a kind of hand: how often it turns up on
 * the flop, how often someone holds it, and which hands of that kind to play. The odds come from
 * counting the combos that the seen cards leave possible, weighted by a range where one is known.
 * Both question paths share one helper for the last raiser's range; it returns null without a
 * range, and only the question about a kind then falls back on the odds for random cards. That
 * question tries its sources in a fixed order, and the first that has an answer ends it.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { type Card, FULL_DECK } from '../../poker/cards';
import type { ClassWeights } from '../../poker/rangeText';
import { GRID_RANKS, handGridNames, liveCombosOfClass } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import { capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { SMALL_RAISE_FROM_BB } from '../preflop/advice';
import { gameOf, playedChartAt, whyUnchartedAt } from '../preflop/chartAtTable';
import { theSeat } from '../seatLabels';
import { chartsAsked } from './beforeFlop/preflopCharts';
import { classesAsked, ownClass } from './beforeFlop/preflopClasses';
import { lowestWords, rangesOf, rangeWords } from './beforeFlop/preflopRanges';
import { lastRaise, type PreflopFacts } from './beforeFlop/preflopWorth';
import { rangesBeyond } from './beyondRanges';
import { floppedWords } from './cards/bestFive';
import { dealtOn } from './cards/boardAlone';
import { chanceNamed, chanceToHit, flopChances, oneOfRank, rankChance } from './cards/flopChances';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { kindOfRank, type StartingKind } from './question/holdings';

/** "How likely is it that one of them has aces?" Nobody has raised yet, so all cards are as likely as any others. */
export function heldByAnyone(
  name: string,
  classes: readonly string[],
  hand: HandRecord,
  { actionIndex }: AskedDecision,
) {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const before = hand.actionScript.slice(0, actionIndex);
  const folded = before.filter(entry => !entry.isNewStreet && entry.action.type === 'fold').length;
  // Subtracts the player himself and whoever folded before this decision.
  const others = hand.playerChips.length - 1 - folded;
  const ways = sumOf(classes, one => liveCombosOfClass(one, [card1, card2]).length);
  // Treats the others' hands as independent of each other, which is a close estimate. With no ace
  // in the player's hand there are 6 ways to hold aces, so 8 others give 1 - (1 - 6/1225)^8, about
  // 3.9%.
  const chance = 1 - (1 - ways / DEALS) ** others;
  const who = others === 1 ? 'The other one' : `One of the ${others} others`;
  // When the player's own cards leave no such combo, the percentage is dropped and only the
  // general remark remains.
  const held = ways > 0 ? `${who} has ${name} **${roundTo(chance * 100, 1)}%** of the time. ` : '';
  return `${held}Nobody has raised yet, so whoever sits behind you can still hold everything.`;
}
/** Two cards of the 50 that a player doesn't see. */
const DEALS = (50 * 49) / 2;

/** "If an ace comes, am I done?" and "Which flops are good for me?" */
export function answerForFlop(
  { hand, decision, question }: Omit<PreflopFacts, 'charts' | 'equities'>,
  allIn: AllInAnswer | null,
) {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const rank = GRID_RANKS.find(rank => question.card?.startsWith(rank));
  // "If I call and an ace comes, what do I do?"
  const isOfPlan = question.condition !== null || question.actions.length > 0;
  const later = isOfPlan ? 'How to go on then, I can tell when the flop lies there.' : null;
  // "How often do you flop a set?"
  if (question.isOfCount && !rank) {
    // "How rare is it to flop that?"
    const flop = question.holdings.length === 0 ? dealtOn('flop', hand) : null;
    const flopped = flop && floppedWords(orderedCombo(card1 + card2), flop);
    // A kind named in the question comes first, then the first class asked about, and last the
    // player's own hand.
    const chance = chanceNamed(question.holdings) ?? chanceToHit(classesAsked(question, hand)[0] ?? ownClass(hand));
    return flopped ? `${flopped} ${chance}` : chance;
  }
  if (question.isOfCount && rank) return rankChance(rank, [card1, card2]);
  if (!rank) return [flopChances([card1, card2]), later].filter(Boolean).join(' ');
  // One card of the rank that the player doesn't hold stands for the one that comes on the flop.
  // It has to count as seen: if he holds no ace, an ace on the flop cuts the raiser's pairs of
  // aces from 6 combos to 3.
  const seen = [
    card1,
    card2,
    ...FULL_DECK.filter(card => card[0] === rank && card !== card1 && card !== card2).slice(0, 1),
  ];
  return [
    rankChance(rank, [card1, card2]),
    kindHeld({ hand, decision }, allIn, kindOfRank(rank, oneOfRank(rank)), seen),
    later,
  ]
    .filter(Boolean)
    .join(' ');
}

/** How often the last raiser has such a hand, beside the cards that are seen. Null where nobody has raised. */
function kindHeld(
  { hand, decision }: Pick<PreflopFacts, 'hand' | 'decision'>,
  allIn: AllInAnswer | null,
  { name, has }: StartingKind,
  seen: readonly Card[],
): string | null {
  // The range from the all-in answer goes before that of the last raise.
  const range = allIn?.against[0]?.range ?? lastRaise({ hand, decision })?.weights;
  if (!range) return null;
  const waysOf = (hands: ClassWeights) =>
    sumOf(Object.entries(hands), ([name, weight]) => weight * liveCombosOfClass(name, seen).length);
  const held = Object.fromEntries(Object.entries(range).filter(([handClass]) => has(handClass)));
  // Both sums leave out the same seen cards, or the share would be skewed. With AA always and KK
  // half the time, and none of these cards seen, that is 6 of 6 + 3 combos, or 67%.
  const share = Math.round((waysOf(held) / waysOf(range)) * 100);
  return `${capitalized(theSeat(opponentIn(decision.input)))} has ${name} **${share}%** of the time, by the hands with which he gets here: ${rangeWords(held)}.`;
}

/** "How often has he an ace?" and "Which kings do I shove?" */
export function answerForKind(
  { hand, decision, question }: Omit<PreflopFacts, 'charts' | 'equities'>,
  allIn: AllInAnswer | null,
  kind: StartingKind,
): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  // "Which aces does he call with?"
  const isOfCall = question.isAboutOpponent && question.actions.includes('call');
  if (isOfCall && allIn?.calledWith) {
    // Hands that call 5% of the time or less are left out of the list.
    const calls = Object.entries(allIn.calledWith).filter(([name, share]) => kind.isCalledSo(name) && share > 0.05);
    const most = Object.fromEntries(calls.map(([name, share]) => [name, Math.min(1, share)]));
    return `You get called by ${rangeWords(most)}.`;
  }
  // "Am I behind a pair?"
  const isOfHis = question.isAboutOpponent || question.subject === 'equity' || question.subject === 'standing';
  // No flop card is supposed here, so only the player's own two cards are taken out of the range.
  if (isOfHis)
    return (
      kindHeld({ hand, decision }, allIn, kind, [card1, card2]) ??
      heldByAnyone(kind.name, handGridNames.filter(kind.has), hand, decision)
    );
  const ofKind = (range: ClassWeights) =>
    Object.fromEntries(Object.entries(range).filter(([handClass]) => kind.isCalledSo(handClass)));
  // Holds only for the player's own spot, where all-in is the sole choice and the question names
  // no other seat. A missing share counts as 0.
  if (allIn?.isOnlyChoice && allIn.play === 'all-in' && !allIn.versus && !question.preflop?.seat) {
    const shares = Object.fromEntries(Object.entries(allIn.hands).map(([name, { share }]) => [name, share ?? 0]));
    const lowest = question.isOfWeakest ? lowestWords(ofKind(shares)) : '';
    return `${lowest}From ${theSeat(allIn.seat)} you go all-in with ${rangeWords(ofKind(shares))}.`;
  }
  // "With 18 blinds, which aces must I open?" They are enough for a small raise.
  const isOpen = allIn?.play === 'all-in' && allIn.opens && !question.actions.includes('all-in');
  // Up to this stack size the answer comes from the sources below instead.
  if (isOpen && gameOf(hand, decision.actionIndex).stackBb > SMALL_RAISE_FROM_BB) {
    const lowest = question.isOfWeakest ? lowestWords(ofKind(allIn.opens!)) : '';
    return `${lowest}From ${theSeat(allIn.seat)} the charts raise, of these hands: **${rangeWords(ofKind(allIn.opens!))}**. An all-in wins more than a fold with ${rangeWords(ofKind(allIn.jams!))}.`;
  }
  const againstAllIn =
    allIn && !question.preflop?.seat && rangesBeyond(hand, decision, allIn, question, kind.isCalledSo);
  if (againstAllIn) return againstAllIn;
  const asked = chartsAsked(question, hand, decision);
  const played = asked === null && playedChartAt(hand, decision.actionIndex);
  // A second try, now also without an all-in answer or with a seat named, but only if neither the
  // question nor the table leads to a chart.
  const beyond = asked === null && !played && rangesBeyond(hand, decision, allIn, question, kind.isCalledSo);
  if (beyond) return beyond;
  const charts = asked ?? [played].flat();
  // A string is already a finished answer, not a list of charts.
  if (typeof charts === 'string') return charts;
  const told = charts.flatMap(chart => (chart ? rangesOf(chart, question, kind.isCalledSo) : []));
  // Charts without hands of this kind can leave the text empty, so `||` also catches that and goes
  // on to the reason why no chart fits.
  return told.join('\n\n') || (whyUnchartedAt(hand, decision.actionIndex) ?? 'No chart has that decision.');
}
