import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { isSizedAggression } from '../../poker/actionCodes';
import { inBb } from '../commentRules';
import type { AskedDecision } from './decisionSpot';
import { allInBb, blindOf, stackIn } from './priceAnswers';
import type { CoachQuestion, Deed } from './question/coachQuestion';

/** "How much is left if I raise to 10bb and he calls?" Null where nobody calls, or the size is open. */
export function chipsAfterCall(
  decision: AskedDecision,
  { condition, subject }: CoachQuestion,
  hand: HandRecord,
): string | null {
  const own = condition?.by === 'player' ? condition : condition?.action === 'call' ? condition.after : null;
  if (!own) return null;
  const { potOdds, stack_bb: stackBb } = decision.input;
  const { isFacingBet, potBB: potBb, betAmountBB: callBb } = potOdds;
  const told = (potAfterBb: number, leftBb: number) => {
    const left = leftBb < 0.05 ? 'nothing is left to bet' : `the smaller stack has **${inBb(leftBb)}** left`;
    const neededPct = roundTo((leftBb / (potAfterBb + 2 * leftBb)) * 100, 0);
    const needed = subject === 'commitment' && leftBb >= 0.05 ? ` To call all of that takes ${neededPct}% equity.` : '';
    return `Then the pot is **${inBb(potAfterBb)}**, and ${left}.${needed}`;
  };
  if (own.action === 'call') return told(potBb + callBb, Math.min(stackIn(hand, decision) - callBb, stackBb));

  // What both have in front of them.
  const hisBb = isFacingBet ? (potOdds.raiseToBB ?? callBb) : decision.street === 'preflop' ? 1 : 0;
  const ownBb = isFacingBet ? hisBb - callBb : blindOf(hand, decision);
  const mostBb = allInBb(hand, decision);
  const toBb = own.action === 'all-in' ? ownBb + mostBb : sizeOf(own, decision, hisBb);
  if (toBb === null || toBb <= hisBb) return null;
  const paidBb = Math.min(mostBb, toBb - ownBb);
  return told(potBb + paidBb + (ownBb + paidBb - hisBb), mostBb - paidBb);
}

/** What he bets or raises to. Where he names none, it is the size that he has played. */
function sizeOf({ action, size }: Deed, { input, row, action: played }: AskedDecision, hisBb: number): number | null {
  if (!size) return row.played !== '' && isSizedAggression(action) && played.type === action ? played.amountBB : null;
  if ('than' in size) return null;
  const { potBB, betAmountBB } = input.potOdds;
  return 'bb' in size ? size.bb : hisBb + size.potShare * (potBB + betAmountBB);
}
