import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { handClassOfCombo, handGridNames } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { equitiesAgainst } from '../allIn/jamOrFold';
import { inBb } from '../commentRules';
import { NO_GRADE_REASONS } from '../noGrade';
import { codeWords, nounWords } from '../playWords';
import { neededEquity, type PotOdds } from '../price/potOdds';
import { isRareLine } from '../rareLine';
import type { DecisionSpot } from './decisionSpot';
import { beside } from './makeUp';
import { mixOfCombo, mostPlayed, type Play, percent, resultWords } from './mix';
import { codesMeant } from './otherLines';
import { missingWhenHit, outsWords } from './outs';
import type { PreflopFacts } from './preflopWorth';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { bluffsWanted } from './rareAnswers';

/** These answers count hands, and price none. */
const OF_HANDS: readonly AskedSubject[] = [
  ...(['opponentRange', 'standing', 'reply', 'replyHands', 'hisReason', 'bluffs', 'valueBets'] as const),
  ...(['rangeDuel', 'rangeAdvantage', 'board', 'blockers', 'bettingRange', 'defence'] as const),
];

const HOW_SOLVED =
  'The solver lets both sides play against each other until neither could win more by playing otherwise.';

/** How the figures of the answer before come about: "Where does that 25% come from?" */
export function sourceWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { explained } = question;
  const { node, combo, opponent, decision } = spot;
  if (explained && OF_HANDS.includes(explained)) return `${HOW_SOLVED} ${heldWords(spot)}`;
  if (explained === 'nextCards' && node.board.length < 5)
    return `${outsWords(combo, node.board, [])} The equity behind a card is your share of the pot once it lies there, against all that ${opponent} can hold here.`;
  const ofDraw = explained === 'impliedOdds' && missingSum(spot);
  if (ofDraw) return ofDraw;
  const mix = mixOfCombo(node, combo);
  if (!mix) return `${HOW_SOLVED} ${heldWords(spot)}`;
  const play = playMeant(spot, question, mix);
  const sum = isSizedAggression(play.code) ? betSum(spot, play) : passiveSum(spot, play);
  const told = sum ?? [neededEquity(decision.input.potOdds), HOW_SOLVED].filter(Boolean).join(' ');
  return [told, mixedWords(mix, play)].filter(Boolean).join(' ');
}

/** The play that was asked about, or else the one that was made, or would be. A fold is measured by the call. */
function playMeant(
  { node, decision: { row } }: DecisionSpot,
  { actions, condition }: CoachQuestion,
  mix: Play[],
): Play {
  const asked = condition?.by === 'player' ? [condition.action] : actions;
  const codes = asked.flatMap(type => codesMeant(node.menu, type));
  const meant = mix.filter(({ code }) => codes.includes(code));
  const played = mix.find(({ code }) => code === row.playedActionId);
  const play =
    meant.find(one => one === played) ?? (meant.length > 0 ? mostPlayed(meant) : (played ?? mostPlayed(mix)));
  return play.type === 'fold' ? mix.find(({ type }) => type === 'call')! : play;
}

/** What a call or check wins by equity alone, and what later bets make of it. */
function passiveSum(spot: DecisionSpot, play: Play): string | null {
  const { node, combo, opponent, decision, block, slowPlay, before } = spot;
  const { potOdds } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  if (equityPct == null) return null;
  const { words, worthBb } = equitySum(potOdds, { name: combo, equityPct, against: heldBy(spot) });
  const laterBb = play.evBb === null || play.code === slowPlay() ? 0 : play.evBb - worthBb;
  const isAll = Math.abs(laterBb) < 0.05;
  const called = potOdds.isFacingBet ? `, so ${isAll ? '' : 'by that alone '}a call ${resultOf(worthBb)}` : '';
  if (isAll) return `${words}${called}.`;
  const result = `${nounWords(codeWords(play.code))} ${resultWords(play)}`;
  // Nothing comes after a call on the river.
  return node.board.length === 5 && potOdds.isFacingBet && before
    ? `${words}${called}. The solve has ${nounWords(codeWords(before.code))} in place of ${opponent}'s, and says that ${result}.`
    : `${words}${called}. The bets still to come ${laterBb > 0 ? 'bring' : 'cost'} it ${inBb(Math.abs(laterBb))}, so ${result}.`;
}

/** "25% of 67bb is 16.9bb", and what that leaves of a call. */
function equitySum(
  potOdds: PotOdds,
  { name, equityPct, against }: { name: string; equityPct: number; against: string },
): { words: string; worthBb: number } {
  const { potBB, betAmountBB: callBb } = potOdds;
  const totalBb = potBB + callBb;
  const partBb = (equityPct / 100) * totalBb;
  const own = `${name} has **${equityPct}%** equity, its share of the pot on average, against ${against}.`;
  const sum = `${equityPct}% of ${inBb(totalBb)} is ${inBb(partBb)}`;
  const worthBb = partBb - callBb;
  if (!potOdds.isFacingBet) return { words: `${own} ${sum}`, worthBb };
  const price = `A call puts ${inBb(callBb)} into a pot of ${inBb(totalBb)} then, which is **${potOdds.impliedOddsPercentage}%** of it.`;
  return { words: `${price} ${own} ${sum}`, worthBb };
}

const resultOf = (evBb: number) => resultWords({ evBb, isRough: false });

/** What a draw must still win when it gets there. Null where nothing is missing. */
function missingSum({ combo, node, decision: { input } }: DecisionSpot): string | null {
  const { potOdds, stack_bb: leftBb } = input;
  const missing = missingWhenHit(combo, node.board, potOdds, leftBb);
  if (!missing || missing.missingBb < 0.05) return null;
  const { missingBb, chance } = missing;
  const misses = (1 - chance) / chance;
  const lostBb = misses * potOdds.betAmountBB;
  return `You hit **${percent(chance)}** of the time, so for each hit you miss ${roundTo(misses, 1)} times and lose the ${inBb(potOdds.betAmountBB)} that you call: ${inBb(lostBb)}. A hit wins the ${inBb(potOdds.potBB)} that lie there, so **${inBb(missingBb)}** are missing.`;
}

/** What folds win, and what the rest does. Null where nobody has learned to answer the bet. */
function betSum({ node, combo, opponent, nodeAfter }: DecisionSpot, play: Play): string | null {
  const his = nodeAfter(play.code, node);
  const fold = his?.menu.indexOf('F') ?? -1;
  if (!his || fold < 0 || play.evBb === null || play.isRough || isRareLine(his)) return null;
  const hands = beside(combo, Object.values(his.combos).flat());
  const folds = sumOf(hands, one => one.input_weight * one.frequencies[fold]!) / sumOf(hands, one => one.input_weight);
  const who = `Beside your own cards, ${opponent} folds **${percent(folds)}** of his hands to ${nounWords(codeWords(play.code))}.`;
  return `${who} ${foldsSum(folds, chipsToBb(node.pot), play.evBb)} Together it **${resultWords(play)}**.`;
}

/** What the folds win of a pot, and what the calls have to do with the rest. */
function foldsSum(folds: number, potBb: number, evBb: number): string {
  const restBb = evBb - folds * potBb;
  return `That often it wins the ${inBb(potBb)} in the pot: ${inBb(folds * potBb)} on average. The other times ${restBb < 0 ? 'cost' : 'bring'} ${inBb(Math.abs(restBb))}.`;
}

/** Where the solver practically never bets so, what he holds is anybody's guess between two cases. */
export function rareSource(spot: DecisionSpot): string {
  const { opponent, decision } = spot;
  const price = neededEquity(decision.input.potOdds);
  if (!price) return NO_GRADE_REASONS.rare;
  const cases = `The solver practically never bets so, and can't tell what ${opponent} does it with. So there are two figures: one against all hands with which he came here, and one against the strong ones alone, as if he never bluffed.`;
  return [price, cases, bluffsWanted(spot)].filter(Boolean).join(' ');
}

/** The same before the flop, where an all-in has its price and all else comes from the charts. */
export function preflopSource(
  { hand, decision, equities }: Omit<PreflopFacts, 'charts' | 'question'>,
  allIn: AllInAnswer | null,
): string {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const own = handClassOfCombo(card1 + card2);
  const { evBb = null, unansweredPct = null, equityPcts = [] } = allIn?.hands[own] ?? {};
  const { potOdds } = decision.input;
  if (allIn?.play === 'all-in' && evBb !== null && unansweredPct !== null) {
    const equity =
      allIn.calledWith && equities && equitiesAgainst(allIn.calledWith, equities)[handGridNames.indexOf(own)]!;
    const called = equity ? ` Called, ${own} has ${percent(equity)} equity.` : '';
    return `Everybody else folds **${Math.round(unansweredPct)}%** of the time. ${foldsSum(unansweredPct / 100, potOdds.potBB, evBb)}${called} Together an all-in **${resultOf(evBb)}** more than a fold.`;
  }
  const [equityPct] = equityPcts;
  if (allIn?.play === 'call' && equityPct !== undefined && allIn.opponents === 1 && potOdds.isFacingBet) {
    const [all, strong] = allIn.against;
    const facts = { name: own, equityPct: roundTo(equityPct, 1), against: all!.words };
    const { words, worthBb } = equitySum(potOdds, facts);
    const [, strongPct] = equityPcts;
    return strong && strongPct !== undefined
      ? `${words}. Against ${strong.words} it has ${roundTo(strongPct, 1)}%, and the truth lies between the two.`
      : `${words}, so a call ${resultOf(worthBb)}.`;
  }
  return CHARTS;
}
const CHARTS =
  'That comes from charts for 100bb. They say how often each hand is played so from each seat where nobody makes a mistake.';

/** "Can't it make up its mind?" */
function mixedWords(mix: readonly Play[], asked: Play): string | null {
  const [most, next] = mix.toSorted((a, b) => b.share - a.share);
  const isMixed = next && next.share >= 0.1 && Math.abs((most!.evBb ?? 0) - (next.evBb ?? 1)) < 0.05;
  return isMixed && (asked === most || asked === next)
    ? `${capitalized(nounWords(codeWords(most!.code)))} and ${nounWords(codeWords(next.code))} are worth the same, so the solver does both: nobody can read your hand from it.`
    : null;
}

const heldBy = ({ opponent, decision: { input } }: DecisionSpot) =>
  `all hands with which ${opponent} gets here${input.potOdds.isFacingBet ? ' and bets' : ''}, each as often as he does so`;

const heldWords = (spot: DecisionSpot) =>
  `What is counted are ${heldBy(spot)}. What your own cards rule out is left out.`;
