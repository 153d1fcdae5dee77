import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import { isSizedAggression } from '../../../poker/actionCodes';
import type { StreetNode } from '../../../solver/street';
import { inBb } from '../../commentRules';
import { codeWords, nounWords } from '../../playWords';
import type { PotOdds } from '../../price/potOdds';
import { isRareLine } from '../../rareLine';
import type { DecisionSpot } from '../decisionSpot';
import { beside } from '../makeUp';
import { mixOf, type Play, percent, resultWords, shareOfType } from '../mix';

/** What a play wins, taken apart. Null where the solve has no value for it. */
export const playSum = (spot: DecisionSpot, play: Play): string | null =>
  isSizedAggression(play.code) ? betSum(spot, play) : passiveSum(spot, play);

/** As it is printed, so that the parts make the whole. */
const shown = (bb: number) => roundTo(bb, 1);
const resultOf = (evBb: number) => resultWords({ evBb, isRough: false });

/** What a call or check wins by equity alone, and what later bets make of it. */
function passiveSum(spot: DecisionSpot, play: Play): string | null {
  const { node, combo, opponent, decision, block, slowPlay, before } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  const equityPct = block().handFeatures?.equityVsRange;
  if (equityPct == null) return null;
  const { words, worthBb } = equitySum(potOdds, { name: combo, equityPct, against: heldBy(spot) });
  // Who checks the river behind sees the cards.
  const isShown = node.board.length === 5 && !potOdds.isFacingBet && decision.input.next_to_act === 'ip';
  const isUnknown = isShown || play.evBb === null || play.code === slowPlay();
  const laterBb = isUnknown ? 0 : shown(play.evBb!) - worthBb;
  const isAll = Math.abs(laterBb) < 0.05;
  const called = potOdds.isFacingBet ? `, so ${isAll ? '' : 'by that alone '}a call ${resultOf(worthBb)}` : '';
  if (isAll) return `${words}${called}.`;
  const result = `${nounWords(codeWords(play.code))} ${resultWords(play)}`;
  // Nothing comes after a call on the river, or of an all-in.
  const isLast = potOdds.isFacingBet && (node.board.length === 5 || leftBb === 0);
  return isLast && before
    ? `${words}${called}. The solve has ${nounWords(codeWords(before.code))} in place of ${opponent}'s, against which a call needs ${solvedPricePct(node)}%, and says that ${result}.`
    : `${words}${called}. The bets still to come ${laterBb > 0 ? 'bring' : 'cost'} it ${inBb(Math.abs(laterBb))}, so ${result}.`;
}

/** What a call needs against the bet that the solve reckons with. */
export function solvedPricePct({ pot, stack_oop, stack_ip }: StreetNode): number {
  const toCall = Math.abs(stack_oop - stack_ip);
  return roundTo((toCall / (pot + toCall)) * 100, 1);
}

/** "25% of 67bb is 16.9bb", and what that leaves of a call. */
export function equitySum(
  potOdds: PotOdds,
  { name, equityPct, against }: { name: string; equityPct: number; against: string },
): { words: string; worthBb: number } {
  const totalBb = potOdds.potBB + potOdds.betAmountBB;
  const partBb = shown((equityPct / 100) * totalBb);
  const own = `${name} has **${equityPct}%** equity, its share of the pot on average, against ${against}.`;
  const sum = `${equityPct}% of ${inBb(totalBb)} is ${inBb(partBb)}`;
  const price = priceSum(potOdds);
  return { words: [price, own, sum].filter(Boolean).join(' '), worthBb: partBb - shown(potOdds.betAmountBB) };
}

/** "20bb of 67bb": what a call puts in. Null without a bet. */
export function priceSum({ isFacingBet, potBB, betAmountBB, ...odds }: PotOdds): string | null {
  if (!isFacingBet || !('impliedOddsPercentage' in odds)) return null;
  return `A call puts ${inBb(betAmountBB)} into a pot that is ${inBb(potBB + betAmountBB)} then, which is **${odds.impliedOddsPercentage}%** of it.`;
}

/** What folds win, and what the rest does. Null where nobody has learned to answer the bet. */
function betSum(spot: DecisionSpot, play: Play): string | null {
  const { combo, opponent, decision } = spot;
  const his = answerTo(spot, play);
  if (!his || play.evBb === null || play.isRough) return null;
  const [all, folds] = foldsTo(his, combo);
  const ofAll = percent(all);
  const name = nounWords(codeWords(play.code));
  const who =
    ofAll === percent(folds)
      ? `${opponent} folds **${ofAll}** of his hands to ${name}.`
      : `${opponent} folds ${ofAll} of his hands to ${name}, and **${percent(folds)}** of those that your own cards leave him.`;
  return `${who} ${foldsSum(folds, decision.input.potOdds.potBB, play.evBb)}, so ${name} **${resultWords(play)}**.`;
}

/** How much of his range the other one folds, and how much of what the player's own cards leave of it. */
export function foldsTo(his: StreetNode, combo: string): [all: number, left: number] {
  const fold = his.menu.indexOf('F');
  const hands = beside(combo, Object.values(his.combos).flat());
  const folded = sumOf(hands, one => one.input_weight * one.frequencies[fold]!);
  return [shareOfType(mixOf(his)!, 'fold')!, folded / sumOf(hands, one => one.input_weight)];
}

/** Where the other one answers a bet. Null where nobody has learned to. */
export function answerTo({ node, nodeAfter }: DecisionSpot, { code }: Pick<Play, 'code'>) {
  const his = nodeAfter(code, node);
  return his?.menu.includes('F') && !isRareLine(his) ? his : null;
}

/** What the folds win of a pot, and what the calls have to do with the rest. */
export function foldsSum(folds: number, potBb: number, evBb: number): string {
  const wonBb = shown(folds * potBb);
  const restBb = shown(evBb) - wonBb;
  return `That often it wins the ${inBb(potBb)} in the pot: ${inBb(wonBb)} on average. The other times ${restBb < 0 ? 'cost' : 'bring'} ${inBb(Math.abs(restBb))}`;
}

/** "all hands with which BB gets here and bets, each as often as he does so" */
export function heldBy({ opponent, decision: { input } }: DecisionSpot): string {
  const { potOdds } = input;
  const deed = potOdds.isFacingBet ? ` and ${potOdds.isFacingRaise ? 'raises' : 'bets'}` : '';
  return `all hands with which ${opponent} gets here${deed}, each as often as he does so`;
}
