import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { isSizedAggression } from '../../poker/actionCodes';
import { inBb } from '../commentRules';
import type { AskedDecision } from './decisionSpot';
import { allInBb, ownBetAt, stackIn } from './ownBet';
import type { CoachQuestion, Condition } from './question/coachQuestion';

/**
 * "How much is left if I raise to 10bb and he calls?", "What do I have left if I fold?" Null where nobody calls, or the size is open.
 */
export function chipsAfterCall(
  decision: AskedDecision,
  { condition, subject }: CoachQuestion,
  hand: HandRecord,
): string | null {
  const isLater = subject === 'commitment' && isLaterBet(decision, condition);
  const own =
    condition?.by === 'player'
      ? condition
      : condition?.action === 'call' || isLater
        ? (condition?.after ?? null)
        : null;
  if (!own && !isLater) return null;
  const stackBb = stackIn(hand, decision);
  if (own?.action === 'fold') return subject === 'commitment' ? afterFold(hand, stackBb) : null;
  const { potBB: potBb, betAmountBB: callBb } = decision.input.potOdds;
  const told = (potAfterBb: number, leftBb: number, ownLeftBb: number) => {
    if (leftBb < 0.05) {
      const rest = ownLeftBb < 0.05 ? 'your stack is gone' : `you still have **${inBb(ownLeftBb)}**`;
      const won = `if you win, you have **${inBb(ownLeftBb + potAfterBb)}**`;
      return `Then the pot is **${inBb(potAfterBb)}**, and nothing is left to bet. If you lose, ${rest}, and ${won}.`;
    }
    const neededPct = roundTo((leftBb / (potAfterBb + 2 * leftBb)) * 100, 0);
    // After a call on the river nothing more is bet.
    const isBound = subject === 'commitment' && decision.street !== 'river';
    const needed = isBound ? ` To call all of that takes ${neededPct}% equity${boundWords(neededPct)}.` : '';
    const rest = ownLeftBb - leftBb < 0.05 ? '' : ` You have ${inBb(ownLeftBb)} yourself.`;
    return `Then the pot is **${inBb(potAfterBb)}**, and the smaller stack has **${inBb(leftBb)}** left.${rest}${needed}`;
  };
  const ofCall = () =>
    told(
      potBb + callBb,
      Math.max(0, Math.min(stackBb - callBb, decision.input.stack_bb)),
      Math.max(0, stackBb - callBb),
    );
  if (!own || isLater) return ofCall().replace('Then', 'After your call');
  // After a call on the river the cards decide.
  if (own.action === 'call' && decision.street === 'river') {
    const ownLeftBb = Math.max(0, stackBb - callBb);
    const lost = ownLeftBb < 0.05 ? 'your stack is gone' : `you have **${inBb(ownLeftBb)}** left`;
    return `Then the pot is **${inBb(potBb + callBb)}**. If you lose, ${lost}, and if you win, you have **${inBb(ownLeftBb + potBb + callBb)}**.`;
  }
  // Over an all-in the player can only call.
  if (own.action === 'call' || (own.action === 'all-in' && isFacingAllIn(decision))) return ofCall();
  const bet = ownBetAt(decision, own, hand);
  return bet && told(bet.potBb + bet.toCallBb, allInBb(hand, decision) - bet.paidBb, Math.max(0, stackBb - bet.paidBb));
}

/**
 * "If I call and he bombs the turn, am I committed?" "How much would be left behind for that jam?" Where the player faces a bet, the next
 * one comes after his call.
 */
function isLaterBet({ input, street }: AskedDecision, condition: Condition | null): boolean {
  const isBet = condition?.by === 'opponent' && isSizedAggression(condition.action) && !condition.isInstead;
  const isCalled = !condition?.after || condition.after.action === 'call';
  return isBet && isCalled && input.potOdds.isFacingBet && input.stack_bb > 0 && street !== 'river';
}

export const boundWords = (neededPct: number): string =>
  neededPct <= BOUND_PCT
    ? ', so you will hardly ever have a good fold'
    : neededPct >= FREE_PCT
      ? ', so you can still fold'
      : ', so only a weak hand can still fold';
/** Up to half a pot behind, nearly every hand that came so far goes on. */
const BOUND_PCT = 20;
const FREE_PCT = 30;

const isFacingAllIn = ({ input }: AskedDecision) => input.potOdds.isFacingBet && input.stack_bb === 0;

function afterFold({ playerChips, info, header }: HandRecord, stackBb: number): string {
  const paidBb = playerChips[info.heroSeatIndex]!.chips / header.bb - stackBb;
  return `After a fold you keep **${inBb(stackBb)}**. You have put **${inBb(paidBb)}** into this pot so far.`;
}
