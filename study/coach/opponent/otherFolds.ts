/*
 * Reckons in big blinds what the bets and raises in a combo's mix win against somebody who folds
 * in his own way, and puts the verdict into words. Sized actions become outcomes, holding the
 * share that folds, the equity when called and the profit. Where the question tells a folding
 * share, or names the hands he goes on with, the chosen outcome is compared with checking, calling
 * or folding. Where it tells only "less", "more" or nothing, standing advice is picked by whether
 * the bet is for value or a bluff, and the solver's own figures back it.
 */
import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import { isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { allOf, capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { labelOf } from '../../grading';
import { reachOf } from '../../nodePolicy';
import { codeWords, infinitiveWords, nounWords, yourWords } from '../../playWords';
import { answerTo } from '../betReason';
import type { DecisionSpot } from '../decisionSpot';
import { withExamples } from '../examples';
import { weigh } from '../makeUp';
import { mixOfCombo, mostPlayed, type Play, percent, resultWords } from '../mix';
import { codeFor } from '../otherLines';
import type { CoachQuestion } from '../question/coachQuestion';
import { isHolding } from '../question/holdings';
import { FAULTS } from '../verdicts';

export const UNKNOWN_PLAYER = 'I know only an opponent who plays as well as the solver.';

/** What a bet wins if he folds so many of his hands, by the equity of the hand alone. */
type Outcome = { play: Play; riskBb: number; folds: number; equity: number; wonBb: number };

/** "He never folds a king. Can I bluff?" */
export function againstFolds(spot: DecisionSpot, { holdings, hisWay, condition }: CoachQuestion): string {
  const { node, combo, opponent, nodeAfter, decision } = spot;
  const { potBB: potBb, betAmountBB: callBb, isFacingBet } = decision.input.potOdds;
  const mix = mixOfCombo(node, combo) ?? [];
  const folds = hisWay?.folds ?? null;
  const outcomes = mix
    .filter(({ code }) => isSizedAggression(code))
    .flatMap((play): Outcome[] => {
      const answer = answerTo(spot, play.code);
      const after = nodeAfter(play.code, node);
      // A size without an answer or a following node drops out here, so the outcomes can be fewer
      // than the bets in the mix, or none.
      if (!answer || !after) return [];
      // With no holdings named every hand counts as named, so "he never folds" keeps his whole
      // range in.
      const isNamed = (one: string) =>
        holdings.length === 0 || holdings.some(holding => isHolding(holding, one, node.board));
      const hands = answer.hands.map(({ combo, folded, going }) => {
        const all = folded + going;
        // Here the named hands go on with their whole weight and all others fold with theirs. A
        // named hand that the solver folds with 0.3 and continues with 0.5 goes on with 0.8.
        if (folds === 'the rest')
          return isNamed(combo) ? { combo, folded: 0, weight: all } : { combo, folded: all, weight: 0 };
        // Never folding moves only the named hands. The others keep the solver's split, as do all
        // hands where folds is a share, "less", "more" or null.
        return folds === 0 && isNamed(combo) ? { combo, folded: 0, weight: all } : { combo, folded, weight: going };
      });
      const folded = sumOf(hands, one => one.folded);
      // A share told in the question overrules the one counted from the hands. The hands then
      // still decide the equity when called, so that stays the equity against the solver's
      // callers.
      const share = typeof folds === 'number' && folds > 0 ? folds : folded / (folded + weigh(hands));
      // Where no equity can be reckoned, as when nobody goes on, 0 stands in.
      const equity = comboEquityVsRange(combo, hands, node.board)?.equity ?? 0;
      const riskBb = chipsToBb(after.pot - node.pot);
      // A fold wins the pot. A call wins the equity's part of the final pot, less the risk. He
      // adds the risk less what was already to call, hence twice the risk minus callBb. With a pot
      // of 10, a bet of 5, 40% folds and 20% equity: 0.4 * 10 + 0.6 * (0.2 * 20 - 5) = 3.4.
      const wonBb = share * potBb + (1 - share) * (equity * (potBb + 2 * riskBb - callBb) - riskBb);
      return [{ play, riskBb, folds: share, equity, wonBb }];
    });
  // This is the equity against his whole range before he answers, used as the worth of a check and
  // in the words about who never folds.
  const all = comboEquityVsRange(combo, reachOf(node, otherSide(node.actor)), node.board)?.equity;
  if (outcomes.length === 0 || all === undefined)
    return withExamples(`${UNKNOWN_PLAYER} So I can't answer that.`, decision);
  const usual = mostPlayed(outcomes.map(({ play }) => play));
  // A size in the question comes before the action that was played. If neither is among the
  // outcomes, the bet most played by this combo is taken.
  const named = condition?.size ? codeFor(node, condition.action, condition.size) : decision.row.playedActionId;
  const advised = outcomes.find(({ play }) => play.code === named) ?? outcomes.find(({ play }) => play === usual)!;
  const nameOf = ({ play }: Outcome) => nounWords(codeWords(play.code));
  // Break-even for a bluff without equity: 5 into 10 must work 5 / 15, a third of the time.
  const mustWork = ({ riskBb }: Outcome) => percent(riskBb / (riskBb + potBb));
  if (typeof folds === 'number' || folds === 'the rest') {
    // Who tells how often he folds speaks of one size, and who never folds can be bet at in any.
    const isOfShare = typeof folds === 'number' && folds > 0;
    // "Triple barrelled into a guy who never folds top pair, punt or standard?" That bet is judged, and no better one.
    const { row } = decision;
    const done = condition ? undefined : outcomes.find(({ play }) => play.code === row.playedActionId);
    // The played bet is judged as it is. Otherwise a told share stays with the advised size, as it
    // needn't hold for others, and only named hands or never folding let the most profitable size
    // win.
    const best = done ?? (isOfShare ? advised : outcomes.toSorted((a, b) => b.wonBb - a.wonBb)[0]!);
    // A call that loses, or isn't in the mix, counts as 0, which is what a fold is worth.
    const callEvBb = Math.max(0, mix.find(({ type }) => type === 'call')?.evBb ?? 0);
    // A check is worth its equity's part of the pot, so 40% equity in a pot of 10 makes 4.
    const otherBb = isFacingBet ? callEvBb : all * potBb;
    const other = isFacingBet ? (callEvBb > 0 ? 'call' : 'fold') : 'check';
    const isBet = best.wonBb > otherBb;
    // If no bet beats the alternative, the words still need a size to speak of, and that is the
    // advised one and not the best.
    const told = isBet || done ? best : advised;
    const lostBb = Math.max(0, otherBb - best.wonBb);
    const label = labelOf(lostBb, potBb);
    // A small loss can still be graded correct. Then it reads "no mistake", as the other choice
    // did win a little more.
    const lead = done
      ? `Against him ${yourWords(row.played).replace('Y', 'y')} was ${lostBb > 0 && label === 'correct' ? 'no mistake' : FAULTS[label]}`
      : isBet
        ? capitalized(infinitiveWords(codeWords(told.play.code)))
        : capitalized(other);
    // Under 5% equity the sentence is left out, which also covers the 0 of a bet that nobody
    // calls.
    const called = told.equity >= 0.05 ? ` Called, ${combo} has ${percent(told.equity)} equity.` : '';
    const supposed = isOfShare
      ? `${capitalized(nameOf(told))} must work ${mustWork(told)} of the time as a bluff, and you reckon with ${percent(folds)}.${called}`
      : holdings.length > 0
        ? `${folds === 0 ? `Without folding ${allOf(holdings)} ${opponent} still` : `If he only goes on with ${allOf(holdings)}, ${opponent}`} folds ${percent(told.folds)} to ${nameOf(told)}${told.equity > 0.5 ? '' : `, which must work ${mustWork(told)} of the time as a bluff`}.${called}`
        : `Who never folds can't be bluffed, but pays with all that is worse. ${combo} has ${percent(all)} equity against everything.`;
    const [bet, instead] = [told.wonBb, otherBb].map(evBb => resultWords({ evBb, isRough: false }));
    // The sums stop at this street, so before the fifth board card the answer says so.
    const later = node.board.length < 5 ? ' Later bets are not counted in that.' : '';
    // The played bet is also measured against the solver. A loss that rounds to 0.0 is told as
    // nothing given up.
    const solved =
      done && row.label
        ? ` Against who folds as he should it gave ${roundTo(row.evLossBb ?? 0, 1) > 0 ? `up ${inBb(row.evLossBb!)}` : 'nothing up'}.`
        : '';
    return `**${lead}.** ${supposed} So ${nameOf(told)} ${bet}, and a ${other} ${instead}.${later}${solved}`;
  }
  // From here folds is "less", "more" or null, so the outcome still has the solver's fold share
  // and callers. Over half the equity against those callers makes the bet one for value.
  const isValue = advised.equity > 0.5;
  const needed = isValue
    ? `${combo} wins against ${percent(advised.equity)} of the hands with which the solver calls ${nameOf(advised)}.`
    : `As a bluff ${nameOf(advised)} must work ${mustWork(advised)} of the time, and the solver folds ${percent(advised.folds)}.`;
  const advice = ADVICE[isValue ? 'value' : 'bluff'][folds ?? 'unknown'];
  // Only when nothing was told of his folding does the answer open by saying which opponent is
  // known.
  return [folds === null && UNKNOWN_PLAYER, advice, needed].filter(Boolean).join(' ');
}

const ADVICE: Record<'value' | 'bluff', Record<'less' | 'more' | 'unknown', string>> = {
  value: {
    less: '**Bet, and rather more than usual.** Who folds too little pays you with more worse hands.',
    more: '**Bet smaller.** Who folds too much keeps only his better hands against a large bet.',
    unknown: '**Bet more against who calls too much, and less against who folds too much.**',
  },
  bluff: {
    less: "**Don't bluff** who folds too little.",
    more: '**Bluff** who folds too much.',
    unknown: '**Bluff who folds too much, and never who calls too much.**',
  },
};
