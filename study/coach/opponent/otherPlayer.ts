/*
 * Answers what to do against an opponent who strays from the solver, sending questions about his
 * folding to againstFolds and those about a bet of his to againstBet. The latter splits his
 * betting hands into strong hands and bluffs, and measures the combo's equity against them by the
 * price of a call. Its branches run from special to general, and the first that fits returns:
 * named hands, prizes, a close price, a changed number of bluffs, then what is known of his
 * habits. Later branches rely on the earlier ones having returned.
 */
import { roundTo } from '../../../figures/rounding';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { allOf } from '../../../words/forms';
import { reachOf } from '../../nodePolicy';
import { bluffsWantedIn } from '../../price/openCall';
import { isDear, rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import type { DecisionSpot } from '../decisionSpot';
import { beside, NO_RANGES, type WeighedHand, weigh } from '../makeUp';
import { mixOfCombo, mostPlayed, percent } from '../mix';
import type { CoachQuestion } from '../question/coachQuestion';
import { isHolding } from '../question/holdings';
import { bluffsWanted } from '../rareAnswers';
import { isRareSpot } from '../rareSpot';
import { bluffsIn } from './bluffsIn';
import { againstFolds, UNKNOWN_PLAYER } from './otherFolds';

/** What to do against somebody who plays otherwise than the solver: "He never bluffs. Fold?", "And if he never folds a king?" */
export const otherPlayerWords = (spot: DecisionSpot, question: CoachQuestion): string =>
  spot.decision.input.potOdds.isFacingBet && !(question.condition && question.hisWay?.folds != null)
    ? againstBet(spot, question)
    : againstFolds(spot, question);

/**
 * One decimal is kept, because the answers set this figure beside the price, where whole percents
 * could hide a close difference: 0.3333 becomes 33.3%.
 */
export const exact = (equity: number) => `${roundTo(equity * 100, 1)}%`;

/** Then a bet is answered by its price, and not by the solve's hands. */
const BY_PRICE: readonly DecisionSpot['decision']['noGrade'][] = ['allIn', 'line', 'question'];

/** In equity. */
const NEARLY = 0.01;

/** So much more than its price a call wants in equity, where a bust costs more than the chips say. */
export const FOR_PRIZES = 0.1;

function againstBet(spot: DecisionSpot, { holdings, hisWay, isOfPrizes }: CoachQuestion): string {
  const { node, combo, opponent, decision } = spot;
  const { potOdds, stack_bb: leftBb } = decision.input;
  if (!potOdds.isFacingBet) return NO_RANGES;
  const equityAgainst = (hands: readonly WeighedHand[]) => comboEquityVsRange(combo, hands, node.board)?.equity;
  const price = `a call needs ${potOdds.impliedOddsPercentage}%`;
  // Strictly more than the price is wanted, so equity that just meets it doesn't count as enough.
  const isEnough = (equity: number) => equity > potOdds.requiredEquity;
  // "Sets and two pair plus"
  const least = holdings.filter(holding => holding.endsWith(' or better'));
  // One open-ended holding pushes out the plain ones: of "sets" and "two pair or better" only the
  // second is used.
  const named = least.length > 0 ? least : holdings;
  if (named.length > 0) {
    // The named hands come from rangeBefore and not from the solver's betting hands below, so a
    // hand that the solver wouldn't bet can still be asked about.
    const only = rangeBefore(node, otherSide(node.actor)).filter(one =>
      named.some(holding => isHolding(holding, one.combo, node.board)),
    );
    const equity = equityAgainst(only);
    if (equity === undefined) return `${opponent} never gets here with ${allOf(named)}.`;
    return `**${isEnough(equity) ? 'Call' : 'Fold'}.** Against ${allOf(named)} alone ${combo} has **${exact(equity)}** equity, and ${price}.`;
  }
  // Of a bet that the solver doesn't make, only its strong hands are known.
  const isOfPrice = isRareSpot(spot) || BY_PRICE.includes(decision.noGrade) || isDear(decision.input);
  // Where only the price counts there are no solver bets to weigh, and the list stays empty. The
  // branches below that need his bets check for that.
  const bets = isOfPrice ? [] : beside(combo, reachOf(node, otherSide(node.actor)));
  const { bluffs } = bluffsIn(bets, node.board);
  // Compared by object and not by combo, so bluffs must hold the very entries of bets. A copied
  // entry would pass for a strong hand.
  const isBluff = (one: WeighedHand) => bluffs.includes(one);
  // This is the equity in the worst case, a bettor without bluffs. Much of what follows compares
  // it with the price.
  const strong = equityAgainst(isOfPrice ? strongHandsOf(node, combo, potOdds) : bets.filter(one => !isBluff(one)));
  if (strong === undefined) return NO_RANGES;
  const ifStrong = `If he never bluffs, ${combo} has **${exact(strong)}** equity, and ${price}`;
  const known = equityAgainst(bets);
  const solved = known === undefined ? null : `Against all that the solver bets here it has ${exact(known)}`;
  const best = mostPlayed(mixOfCombo(node, combo) ?? [])?.type;
  // Before the river later bets count, which the solver has reckoned with.
  const isLast = node.board.length === 5 || leftBb === 0;
  // With cards and chips still to come, the solver's fold outweighs a price that looks good. 30%
  // equity where 25% is needed then still doesn't make a call.
  const isFold = !isOfPrice && !isLast && best === 'fold';
  const wantedShare = bluffsWantedIn(strong, potOdds.requiredEquity, equityAgainst(bluffs));
  // A threshold is told only on the last bet and only strictly between 0 and 1. Outside that no
  // mix of strong hands and bluffs is the turning point, and wanted becomes false.
  const isOfBluffs = isLast && wantedShare > 0 && wantedShare < 1;
  const wanted = isOfPrice
    ? bluffsWanted(spot)
    : isOfBluffs &&
      `It pays as soon as **${percent(wantedShare)}** of his bets are bluffs, and the solver has ${percent(weigh(bluffs) / weigh(bets))}.`;

  // Parts that are false, null or empty fall out, so callers can pass a sentence with its
  // condition.
  const told = (lead: string, ...reasons: (string | false | null)[]) => [lead, ...reasons].filter(Boolean).join(' ');
  if (isOfPrizes) {
    // The margin is set against the equity without bluffs: a price of 30% wants 40% even if he
    // never bluffs. Between the two bars the answer is a fold that knowledge of his bluffing can
    // overturn.
    const least = potOdds.requiredEquity + FOR_PRIZES;
    const isClear = !isFold && strong >= least;
    const lead = isClear
      ? '**Call all the same.**'
      : isFold || !isEnough(known ?? strong)
        ? '**Fold.**'
        : '**Rather fold**, unless you know that he bluffs a lot.';
    const reason = `Near the prizes a bust costs more than the chips say, ${isClear ? "but this isn't close" : 'so fold what is close'}.`;
    return told(lead, `${ifStrong}.`, solved && `${solved}.`, reason);
  }
  // Within one point of the price the choice is worth little: 33.5% where 33% is needed. Only on
  // the last bet, since later betting could still shift the result.
  if (isLast && Math.abs(strong - potOdds.requiredEquity) < NEARLY)
    return `**It hardly matters**, call or fold. ${ifStrong}.`;
  if (typeof hisWay?.bets === 'number' && bets.length > 0) {
    const times = hisWay.bets;
    // Only the bluffs change in weight. Strong hands of 6 and bluffs of 2, bluffed twice as often,
    // become 6 and 4, and the bluffs rise from 25% to 40% of his bets.
    const equity = equityAgainst(bets.map(one => (isBluff(one) ? { ...one, weight: one.weight * times } : one)))!;
    const isNear = Math.abs(equity - potOdds.requiredEquity) < NEARLY;
    const lead = isNear ? 'That is close' : isEnough(equity) && !isFold ? 'Call' : 'Fold';
    return `**${lead}.** If he bluffs ${times < 1 ? 'half' : 'twice'} as often as the solver, ${combo} has **${exact(equity)}** equity, and ${price}.`;
  }
  // If the call pays even against the bets without bluffs, his habits needn't be known, so this
  // comes before them.
  if (isEnough(strong) && !isFold) return `**Call**, whoever he is. ${ifStrong}.`;
  // Past the line above, the strong hands alone don't pay or the solver folds, so a bettor who
  // hardly bluffs is folded to.
  if (hisWay?.bets === 'hardly ever as a bluff') return told('**Fold.**', `${ifStrong}.`, wanted);
  // This asks whether the solver's own mix of bets already pays the call. If so, somebody who
  // bluffs more only adds to it.
  const isPaid = known !== undefined && isEnough(known) && !isFold;
  if (hisWay?.bets === 'often as a bluff')
    return isPaid
      ? `**Call.** ${solved}, and ${price}. The more he bluffs, the better.`
      : told('**Call only if he really bluffs a lot.**', solved && `${solved}, and ${price}.`, wanted);
  // Reached when none of his betting habits settled the matter, so the answer names both kinds of
  // opponent, or folds by default where the solver does.
  const lead = isFold
    ? '**Fold**, unless you know that he bluffs a lot.'
    : '**Call against who bluffs, and fold against who never does.**';
  return told(UNKNOWN_PLAYER, lead, `${ifStrong}.`, solved && `${solved}.`, wanted);
}
