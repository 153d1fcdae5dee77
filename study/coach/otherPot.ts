import { inBb } from '../commentRules';
import { type AskedDecision, opponentIn } from './decisionSpot';
import type { CoachQuestion } from './question/coachQuestion';

/** "If I just flat, what's the plan on that flop?" Where he has raised before it, a call makes another pot. Null for any other question. */
export function otherPot({ condition, streets }: CoachQuestion, decisions: readonly AskedDecision[]): string | null {
  const isOfCall = condition?.by === 'player' && condition.action === 'call' && !condition.isTold;
  // "If I call the 20, which rivers do I like?" speaks of a bet that lies there now.
  const isFacing = decisions.at(-1)?.input.potOdds.isFacingBet;
  if (!isOfCall || isFacing || streets.join() !== 'flop' || condition.street === 'flop') return null;
  const opening = decisions.findLast(one => one.street === 'preflop');
  const there = decisions.filter(one => one.street === 'flop');
  const hasRaised = opening?.action.type === 'raise' && !opening.action.allin && opening.input.potOdds.isFacingBet;
  if (!hasRaised || there.length === 0 || there.some(({ input }) => input.potOdds.isFacingBet)) return null;
  const { potBB, betAmountBB } = opening.input.potOdds;
  return `**I can't tell from this hand.** With a call before the flop the pot is ${inBb(potBB + betAmountBB)} and not ${inBb(there[0]!.input.potOdds.potBB)}, and ${opponentIn(opening.input)} comes with all that he raised, and not only with what goes on against a raise of yours. Tell me the hand with that call in it, and I'll work it out.`;
}
