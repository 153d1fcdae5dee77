/*
 * Compares the player's decision before the flop with and without the antes, by taking them out of
 * the pot and working out the same price twice. Facing no bet, he gets the folds that a raise
 * needs; facing one, the equity that a call needs. His hand is then held against both prices,
 * where its equity or its worth as a call is known.
 */
import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { inBb } from '../../commentRules';
import { callPriceAt } from '../../preflop/callPrice';
import { callWorthOf } from '../../preflop/callWorth';
import type { AskedDecision } from '../decisionSpot';
import { percent } from '../mix';
import { blindOf } from '../ownBet';
import { antesIn } from '../paidBefore';
import { ownClass } from './preflopClasses';

/** "Does the ante make that much difference?" What they change at the player's decision before the flop. Null where nobody has paid any. */
export function antesWords(hand: HandRecord, decision: AskedDecision, allIn: AllInAnswer | null): string | null {
  const antesBb = antesIn(hand);
  if (antesBb <= 0) return null;
  const { potBB: potBb, betAmountBB: callBb, isFacingBet } = decision.input.potOdds;
  const part = `They are ${inBb(antesBb)} of the ${inBb(potBb)} in the pot.`;
  if (!isFacingBet) {
    // An amount of 0 also falls back to the usual open. What he has posted as a blind is no new
    // risk, so it comes off.
    const riskBb = (decision.action.amountBB || USUAL_OPEN_BB) - blindOf(hand, decision);
    // A raise breaks even at risk / (risk + pot). Risking 2.2 into 4.5, of which 1 is antes, needs
    // folds about 33% of the time, and about 39% without them.
    const [now, without] = [potBb, potBb - antesBb].map(bb => percent(riskBb / (riskBb + bb)));
    return `**They make a raise much cheaper.** ${part} If you risk ${inBb(riskBb)}, everybody has to fold ${now} of the time with them, and ${without} without, for the raise to pay at once. So you can open more hands.`;
  }
  // The pot counts the bet that he faces but not his call: calling 1.2 into 4.7 needs 1.2 / 5.9 =
  // 20.3%, and without antes of 1 it is 1.2 / 4.9 = 24.5%.
  const [now, without] = [potBb, potBb - antesBb].map(bb => callBb / (bb + callBb)) as [number, number];
  const handClass = ownClass(hand);
  const lead = `**With them a call needs ${percentOf(now)} equity, and without ${percentOf(without)}.** ${part}`;
  const [equityPct, other] = allIn?.play === 'call' ? (allIn.hands[handClass]?.equityPcts ?? []) : [];
  // A second equity means more than one case to answer, and then no single figure could settle it.
  if (equityPct !== undefined && other === undefined)
    return `${lead} ${handClass} has ${roundTo(equityPct, 1)}%, so ${changeWords(equityPct / 100, now, without)}`;
  const price = callPriceAt(hand, decision.actionIndex);
  if (allIn?.play === 'call' || !price) return lead;
  // The price asked without antes is scaled by the ratio of the two needed equities, so 0.50 would
  // become about 0.60 with the figures 20.3% and 24.5%.
  const change = changeWords(callWorthOf(handClass), price.asked, (price.asked * without) / now);
  return `${lead} With ${handClass} ${change} It is the weakest hands that they bring in.`;
}

const USUAL_OPEN_BB = 2.2;
const percentOf = (share: number) => `${roundTo(share * 100, 1)}%`;

/**
 * Relies on without being at least now, which holds as antes only add to the pot. At 20.3% and
 * 24.5%, a worth of 22% is a call by the antes alone.
 */
const changeWords = (worth: number, now: number, without: number) =>
  worth >= without
    ? 'it is a call either way.'
    : worth >= now
      ? 'only the antes make it a call.'
      : 'it is a fold either way.';
