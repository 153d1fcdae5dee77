import { isSizedAggression } from '../../poker/actionCodes';
import type { AskedDecision } from './decisionSpot';
import type { CoachQuestion } from './question/coachQuestion';

/** "If I check the river and he bets?" Why no such bet can come: the player's own play ends the street before it. Null where it can. */
export function endedBefore(
  { condition, streets }: CoachQuestion,
  decisions: readonly AskedDecision[],
  inView: AskedDecision,
): string | null {
  const own = condition?.by === 'opponent' && isSizedAggression(condition.action) ? condition.after : null;
  const street = own?.street ?? (streets.length === 0 ? inView.street : null);
  // "If I check the turn and he bets the river?"
  if (!own || street === 'preflop' || condition!.isTold || (condition!.street ?? street) !== street) return null;
  const there = decisions.filter(decision => decision.street === street);
  const isEnd =
    own.action === 'check'
      ? there.some(({ input }) => !input.potOdds.isFacingBet && input.next_to_act === 'ip')
      : own.action === 'call' && street === 'river' && there.some(({ input }) => input.potOdds.isFacingBet);
  if (!isEnd) return null;
  const last = own.action === 'check' ? `You act last on the ${street}, so your check` : 'Your call';
  return street === 'river'
    ? `**No bet can come then.** ${last} ends the hand, and the cards are shown.`
    : `**He can't bet the ${street} then.** ${last} ends it, and he can bet only on the next street.`;
}
