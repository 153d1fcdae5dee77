import { roundTo } from '../../../figures/rounding';
import { isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { inBb } from '../../commentRules';
import { codeWords, nounWords } from '../../playWords';
import type { PotOdds } from '../../price/potOdds';
import { chancesOf, missingWhenHit, outsOf, outsWords } from '../cards/outs';
import type { DecisionSpot } from '../decisionSpot';
import { type Play, percent } from '../mix';
import { shareBeaten } from '../shareBeaten';
import { answerTo, foldsTo, heldBy, playSum, priceSum } from './playSums';

/** A figure that the coach tells of a decision, and how it comes about. */
type KnownFigure = { value: number; words: () => string | null };

/** How the first of these figures comes about that he has told: "Where does that 25% come from?" Null where he has told none of them. */
export function namedFigure(spot: DecisionSpot, mix: readonly Play[], named: readonly string[]): string | null {
  const known =
    named.length > 0 ? [...ofPrice(spot), ...ofBets(spot, mix), ...ofDraw(spot), ...ofPlays(spot, mix)] : [];
  for (const figure of named) {
    const step = 10 ** (figure.split('.')[1]?.length ?? 0);
    const shown = Math.round(Number(figure) * step);
    // 51.5bb are "the 51" to some, and "the 52" to others.
    const isMeant = ({ value }: KnownFigure) =>
      [Math.round, Math.trunc].some(cut => cut(roundTo(Math.abs(value), 1) * step) === shown);
    const words = known.find(isMeant)?.words();
    if (words) return words;
  }
  return null;
}

function ofPrice(spot: DecisionSpot): KnownFigure[] {
  const { block, decision } = spot;
  const { potOdds } = decision.input;
  const equity = block().handFeatures?.equityVsRange;
  const price = [
    { value: potOdds.isFacingBet ? potOdds.impliedOddsPercentage : -1, words: () => priceSum(potOdds) },
    { value: potOdds.potBB, words: () => potSum(potOdds) },
    { value: potOdds.potBB + potOdds.betAmountBB, words: () => potSum(potOdds) },
  ];
  return equity == null ? price : [...price, { value: equity, words: () => equityWords(spot, equity) }];
}

/** What equity is counted from. "48%, with only ace high?" Before the river it is in the cards to come, too. */
export function equityWords(spot: DecisionSpot, equityPct: number): string {
  const { combo, node } = spot;
  const all = `${combo} has **${equityPct}%** equity against ${heldBy(spot)}. That is how much of the pot it wins on average if nobody bets any more.`;
  return node.board.length < 5
    ? `${all} Now it beats **${percent(shareBeaten(spot))}** of them. ${outsWords(combo, node.board, [])}`
    : all;
}

/** "Add up the 51bb for me." */
function potSum({ isFacingBet, ...odds }: PotOdds): string {
  if (!isFacingBet || !('potBeforeBetBB' in odds)) return `${inBb(odds.potBB)} lie in the pot.`;
  const { potBeforeBetBB: beforeBb, potBB: potBb, betAmountBB: callBb } = odds;
  return `${inBb(beforeBb)} lay there, ${inBb(potBb - beforeBb)} came with the ${odds.isFacingRaise ? 'raise' : 'bet'}, and your call adds ${inBb(callBb)}: **${inBb(potBb + callBb)}**.`;
}

/** How often a bet must work, and how often it does. */
function ofBets(spot: DecisionSpot, mix: readonly Play[]): KnownFigure[] {
  const { potBB: potBb } = spot.decision.input.potOdds;
  return mix
    .filter(({ code }) => isSizedAggression(code))
    .flatMap((play): KnownFigure[] => {
      const after = spot.nodeAfter(play.code);
      if (!after?.menu.includes('F')) return [];
      const riskBb = chipsToBb(after.pot - spot.node.pot);
      const needed = { value: (riskBb / (riskBb + potBb)) * 100, words: () => foldsNeededSum(spot, play) };
      if (!answerTo(spot, play)) return [needed];
      const [all, left] = foldsTo(after, spot.combo);
      const name = nounWords(codeWords(play.code));
      return [
        needed,
        {
          value: all * 100,
          words: () => {
            const counted = `That is how much of all his hands there ${spot.opponent} folds to ${name}, each counted as often as he gets there with it.`;
            return percent(all) === percent(left)
              ? counted
              : `${counted} Your own cards aren't counted in that: of the hands that they leave him he folds **${percent(left)}**.`;
          },
        },
      ];
    });
}

/** "43% folds, why isn't that enough?" What a bet needs, beside what it gets. Null where he has nothing to answer. */
export function foldsNeededSum(
  { node, nodeAfter, combo, opponent, decision }: DecisionSpot,
  play: Play,
): string | null {
  const after = nodeAfter(play.code, node);
  if (!after?.menu.includes('F')) return null;
  const needed = neededSum(chipsToBb(after.pot - node.pot), decision.input.potOdds.potBB);
  const folds = percent(foldsTo(after, combo)[1]);
  return `${needed} ${opponent} folds ${play.isRough ? 'roughly ' : ''}**${folds}** of the hands that your own cards leave him.`;
}

/** "You risk 18bb for a pot of 24bb: 18 of 42 is 42.9%." */
export const neededSum = (riskBb: number, potBb: number) =>
  `You risk ${inBb(riskBb)} to win the ${inBb(potBb)} that lie there. ${inBb(riskBb)} of ${inBb(riskBb + potBb)} is **${roundTo((riskBb / (riskBb + potBb)) * 100, 1)}%**: so often it has to work to pay for itself.`;

function ofDraw({ combo, node, decision: { input } }: DecisionSpot): KnownFigure[] {
  const { board } = node;
  if (board.length === 5) return [];
  const outs = outsOf(combo, board).made.length;
  const { next, byRiver } = chancesOf(outs, board);
  const missing = missingWhenHit(combo, board, input.potOdds, input.stack_bb);
  return [
    { value: next * 100, words: () => chanceSum(outs, board.length) },
    { value: byRiver * 100, words: () => chanceSum(outs, board.length) },
    ...(missing ? [{ value: missing.missingBb, words: () => missingSum(missing, input.potOdds) }] : []),
  ];
}

/** "9 of the 47 cards that you can't see are 19%." */
export function chanceSum(outs: number, lying: number): string {
  const left = 50 - lying;
  const next = `**${outs}** of the ${left} cards that you can't see help you, which is **${percent(outs / left)}**.`;
  if (lying === 4) return next;
  const missed = (1 - outs / left) * (1 - outs / (left - 1));
  return `${next} Both turn and river miss you ${percent(missed)} of the time, so one of them comes **${percent(1 - missed)}**.`;
}

/** What a draw must still win when it gets there. */
export function missingSum(
  { missingBb, chance }: { missingBb: number; chance: number },
  { betAmountBB: callBb, potBB: potBb }: { betAmountBB: number; potBB: number },
): string | null {
  if (missingBb < 0.05) return null;
  const misses = (1 - chance) / chance;
  return `You hit **${percent(chance)}** of the time, so for each hit you miss ${roundTo(misses, 1)} times and lose the ${inBb(callBb)} that you call: ${inBb(misses * callBb)}. A hit wins the ${inBb(potBb)} that lie there, so **${inBb(missingBb)}** are missing.`;
}

const ofPlays = (spot: DecisionSpot, mix: readonly Play[]): KnownFigure[] =>
  mix.flatMap(play => (play.evBb ? { value: play.evBb, words: () => playSum(spot, play) } : []));
