import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import type { ClassWeights } from '../../../poker/rangeText';
import { handGridNames, liveCombosOfClass } from '../../../poker/startingHands';
import { allOf, capitalized, eitherOf } from '../../../words/forms';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { inBb } from '../../commentRules';
import { chartBetween, gameOf, type PlayedChart, playedChartAt } from '../../preflop/chartAtTable';
import { areUsualRaises } from '../../preflop/chartLimits';
import { playedMix } from '../../preflop/chartPlays';
import { CHART_FAMILIES, shareOfDeals } from '../../preflop/chartReading';
import { seatOf } from '../../preflop/chartSpot';
import { raisesBefore, raiseVerb } from '../../preflop/table';
import { neededEquity } from '../../price/potOdds';
import { theSeat } from '../../seatLabels';
import type { AskedDecision } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';
import { OPPONENT, PLAYER } from '../question/coachQuestion';
import { playedSo } from '../unsolved/likelyRange';
import { answersBehind, chartsAsked } from './preflopCharts';
import { foldedPercent, rangeWords, together } from './preflopRanges';

/** A decision before the flop, and what is asked about it. */
export type PreflopFacts = {
  hand: HandRecord;
  decision: AskedDecision;
  charts: PlayedChart;
  question: CoachQuestion;
  equities: Equities | null;
};
/** How often each starting hand beats each other one, in 169 rows. */
export type Equities = ArrayLike<number>;

type EquityFacts = Pick<PreflopFacts, 'hand' | 'decision' | 'equities'>;

/** Against the hands of the last raiser, or against any two cards while nobody has raised. */
function equityOf(facts: EquityFacts, handClass: string) {
  const { equities, decision } = facts;
  const raiser = lastRaise(facts);
  if (!equities || (!raiser && raisesBefore(facts.hand, decision.actionIndex).length > 0)) return null;
  const range = raiser?.weights ?? Object.fromEntries(handGridNames.map(name => [name, 1]));
  return { equities, raiser, range, equity: equitiesAgainst(range, equities)[handGridNames.indexOf(handClass)]! };
}

export function equityWords(facts: EquityFacts, handClass: string): string | null {
  const known = equityOf(facts, handClass);
  if (!known) return null;
  const { equities, raiser, range, equity } = known;
  const against = raiser
    ? `the hands with which ${theSeat(raiser.seat)} ${raiser.verb}`
    : 'any two cards, and nobody has raised yet';
  return `${handClass} has **${Math.round(equity * 100)}%** equity against ${against}.${raiser ? dominatedWords(range, handClass, equities) : ''}`;
}

/** "Is it a flip against QQ?" */
export function matchWords(own: string, other: string, equities: Equities): string {
  const equity = equities[handGridNames.indexOf(own) * handGridNames.length + handGridNames.indexOf(other)]!;
  return `${own} has **${Math.round(equity * 100)}%** equity against ${other}.`;
}

/** How much of a range are these hands, beside the player's own cards: "How often does he have aces?" */
export function shareHeld(range: ClassWeights, names: readonly string[], cards: readonly string[]): number {
  const waysOf = (hands: ClassWeights) =>
    sumOf(Object.entries(hands), ([name, weight]) => weight * liveCombosOfClass(name, cards).length);
  return waysOf(Object.fromEntries(names.map(name => [name, range[name] ?? 0]))) / waysOf(range);
}

/** "How often does he have aces when he 4-bets?" */
export function heldWords(
  { seat, verb, weights }: { seat: string; verb: string; weights: ClassWeights },
  asked: readonly string[],
  { preflopSummary }: HandRecord,
): string {
  const { card1, card2 } = preflopSummary.cards!;
  const share = shareHeld(weights, asked, [card1, card2]);
  const does = asked.map(one => `${one} ${Math.round((weights[one] ?? 0) * 100)}%`);
  return `**${roundTo(share * 100, 1)}%** of the hands with which ${theSeat(seat)} ${verb} are ${eitherOf(asked)}. By the charts he ${verb} ${allOf(does)} of the time.`;
}

/** "How many bluffs are in his 4-bets?" Those that are well behind the hands that go on. Null where nobody knows them. */
export function bluffsRaised(facts: Omit<PreflopFacts, 'charts' | 'question'>): string | null {
  const { hand, decision, equities } = facts;
  const raise = lastRaise(facts);
  const charts = playedChartAt(hand, decision.actionIndex);
  if (!raise || raise.verb === 'opens' || !charts || !equities) return null;
  const range = wantFolds(raise.weights, charts, equities);
  const { card1, card2 } = hand.preflopSummary.cards!;
  const share = shareHeld(raise.weights, Object.keys(range), [card1, card2]);
  const those = `of the hands with which ${theSeat(raise.seat)} ${raise.verb}`;
  if (Math.round(share * 100) === 0) return `**Hardly any** ${those} are bluffs.`;
  return `**Some ${Math.round(share * 100)}%** ${those} are bluffs: ${rangeWords(range)}. They are well behind what goes on against the raise, and want a fold.`;
}

/** Of hands that are raised, those that are well behind what goes on against it. */
export function wantFolds(raised: ClassWeights, { plays }: PlayedChart, equities: Equities): ClassWeights {
  const won = equitiesAgainst(together(plays.map(({ weights }) => weights)), equities);
  return Object.fromEntries(Object.entries(raised).filter(([name]) => won[handGridNames.indexOf(name)]! < BEHIND));
}
/** In equity. */
const BEHIND = 0.42;

/** "How many of those have me crushed?" An even match on the whole can be a bad one against the hands that pay most. */
function crushing(range: ClassWeights, handClass: string, equities: Equities) {
  const [own] = liveCombosOfClass(handClass, []);
  const cards = [own!.slice(0, 2), own!.slice(2)];
  const row = handGridNames.indexOf(handClass) * handGridNames.length;
  const waysOf = (hands: ClassWeights) =>
    sumOf(Object.entries(hands), ([name, weight]) => weight * liveCombosOfClass(name, cards).length);
  const beating = (from: number, to: number) =>
    Object.fromEntries(
      Object.entries(range).filter(([name]) => {
        const equity = equities[row + handGridNames.indexOf(name)]!;
        return equity >= from && equity < to;
      }),
    );
  const hands = beating(0, 1 / 3);
  return { hands, ahead: beating(1 / 3, 0.495), share: waysOf(hands) / waysOf(range) };
}

function dominatedWords(range: ClassWeights, handClass: string, equities: Equities): string {
  const { share } = crushing(range, handClass, equities);
  return share >= 0.05 ? ` Against ${Math.round(share * 100)}% of them it wins less than one time in three.` : '';
}

/** "What beats me?" Of `those`, the hands that have this one crushed. */
export function crushedWords(range: ClassWeights, those: string, handClass: string, equities: Equities): string {
  const { hands, ahead, share } = crushing(range, handClass, equities);
  const equityPct = Math.round(equitiesAgainst(range, equities)[handGridNames.indexOf(handClass)]! * 100);
  const told =
    share === 0
      ? `${handClass} wins more than one time in three against each of ${those}.`
      : `**${Math.round(share * 100)}%** of ${those} have ${handClass} crushed, so that it wins less than one time in three: ${rangeWords(hands)}.`;
  const others = shareOfDeals(ahead) > 0 ? ` Ahead of it, too, are ${rangeWords(ahead)}.` : '';
  return `${told}${others} Against all of them it has ${equityPct}% equity.`;
}

/** From here on a hand wants a larger pot. */
const AHEAD = 0.55;

/** The price of a call, where it speaks for what the charts do, and else what speaks against it. */
export function priceReason(facts: PreflopFacts, handClass: string): string | null {
  const { potOdds, stack_bb: stackBb, next_to_act: side } = facts.decision.input;
  const known = equityOf(facts, handClass);
  if (!known || !potOdds.isFacingBet) return null;
  const mix = playedMix(facts.charts, handClass);
  // "Why not just call?"
  const isCallWrong = facts.question.actions.includes('call') && !mix.some(({ play }) => play === 'call');
  const isFold = mix[0]!.play === 'fold' || isCallWrong;
  const isEnough = known.equity * 100 > potOdds.impliedOddsPercentage;
  if (isFold !== isEnough) return neededEquity(potOdds);
  // "Why not trap with aces?"
  if (isFold && known.equity > AHEAD)
    return `A call wins, too. But ${handClass} is ahead, with ${Math.round(known.equity * 100)}% equity, and a raise gets more into the pot while it is.`;
  // What a call wins without the price has as many reasons as hands.
  if (!isFold || stackBb === 0) return null;
  const place = side === 'oop' ? ', above all for who acts first' : '';
  return `${neededEquity(potOdds)} That would be enough if nothing more were bet. But with ${inBb(stackBb)} behind, later bets keep such a hand from winning its share${place}.`;
}

/** What a raise wins at once is why hands are raised that are seldom ahead. */
export function foldsToRaise({ hand, decision, charts, question }: PreflopFacts, handClass: string): string | null {
  const [{ play } = { play: 'fold' }] = playedMix(charts, handClass);
  if (play === 'call' || play === 'fold') return null;
  const answers = answersToRaise(question, hand, decision);
  if (charts.versus !== null) {
    return (
      answers && `${capitalized(theSeat(charts.versus))} folds ${foldedPercent(answers)}% of his hands to a raise.`
    );
  }
  return allFoldWords(hand, decision);
}

/** "How often do the blinds fold?" Null where somebody has raised, or a chart is missing. */
export function allFoldWords(hand: HandRecord, decision: AskedDecision): string | null {
  const behind = answersBehind(hand, decision);
  const allFold = allFoldShare(hand, decision);
  const each = behind.map(one => `${theSeat(one.seat)} ${foldedPercent(one)}%`);
  const apart = behind.length > 1 ? ` Alone, ${allOf(each)}.` : '';
  return allFold === null
    ? null
    : `Everybody behind you folds to a raise **${Math.round(allFold * 100)}%** of the time.${apart}`;
}

/** From 0 to 1. Null where a chart is missing, or nobody sits behind. */
export function allFoldShare(hand: HandRecord, decision: AskedDecision): number | null {
  const behind = answersBehind(hand, decision);
  return behind.length > 0 ? behind.reduce((chance, one) => chance * (foldedPercent(one) / 100), 1) : null;
}

/** "I'm ahead, so why not 4-bet?" What goes on against a raise is stronger than what was raised. */
export function whyNotRaise(facts: PreflopFacts, handClass: string): string | null {
  const { hand, decision, question, charts, equities } = facts;
  const answers = charts.versus === null ? null : answersToRaise(question, hand, decision);
  if (!answers || !equities) return null;
  const going = together(answers.plays.map(({ weights }) => weights));
  const equity = Math.round(equitiesAgainst(going, equities)[handGridNames.indexOf(handClass)]! * 100);
  return `${capitalized(theSeat(charts.versus!))} folds ${foldedPercent(answers)}% of his hands to a raise, and against those that go on ${handClass} has **${equity}%** equity.`;
}

/** What the other one does when the player raises now. */
export function answersToRaise(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): PlayedChart | null {
  const raises = raisesBefore(hand, decision.actionIndex).length + 1;
  const preflop = { raises, seat: OPPONENT, versus: PLAYER, isRaised: true, isCalled: false, isStreetNamed: true };
  const found = chartsAsked({ ...question, preflop }, hand, decision);
  return typeof found === 'string' ? null : (found?.[0] ?? null);
}

/** The hands with which the last raiser has raised. Where no chart tells, it is what most good players have who raise there. */
export function lastRaise({ hand, decision }: Pick<PreflopFacts, 'hand' | 'decision'>) {
  const raises = raisesBefore(hand, decision.actionIndex);
  const last = raises.at(-1);
  if (!last) return null;
  const verb = raiseVerb(raises.length - 1);
  const charts = playedChartAt(hand, last.index);
  const raise = charts?.plays.find(({ play }) => play !== 'call');
  if (charts && raise) return { seat: charts.seat, verb, weights: raise.weights, isCharted: true };
  const entry = hand.actionScript[last.index] as ScriptAction;
  const seat = seatName(hand.playerChips[last.playerIndex]!.pos);
  // Between two players the charts of larger tables are the nearest.
  const other = raises.at(-2);
  const isUsual = !entry.action.allin && areUsualRaises(raises.map(({ toBb }) => toBb));
  const near =
    other && isUsual && hand.playerChips.length === 2
      ? chartBetween(
          CHART_FAMILIES[raises.length - 1]!,
          seatOf(hand, last.playerIndex),
          seatOf(hand, other.playerIndex),
          gameOf(hand, last.index),
        )
      : null;
  const nearRaise = near?.plays.find(({ play }) => play !== 'call');
  if (nearRaise) return { seat, verb, weights: nearRaise.weights, isCharted: false };
  const likely = entry.action.allin ? [] : playedSo(hand, entry, last.index);
  const weights: ClassWeights = Object.fromEntries(likely.map(name => [name, 1]));
  return likely.length > 0 ? { seat, verb, weights, isCharted: false } : null;
}
