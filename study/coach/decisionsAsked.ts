import type { BettingStreet } from '../../handHistory/handRecord';
import type { HeroDecision } from '../heroDecisions';
import type { CoachQuestion } from './question/readQuestions';

/** What a card of a street changes was decided on the one before. */
const BEFORE: Partial<Record<BettingStreet, BettingStreet>> = { turn: 'flop', river: 'turn' };

/**
 * The decisions that a question is about: those of the streets it names, or else the one that the player looks at. A street on
 * which he had nothing to decide is missing.
 */
export function decisionsAsked<Decision extends HeroDecision>(
  { subject, streets, actions, condition }: CoachQuestion,
  decisions: readonly Decision[],
  focusIndex: number | null,
): Decision[] {
  const focused = decisions[focusIndex ?? -1] ?? decisions.at(-1);
  if (!focused) return [];
  if (subject === 'preflopRange') return decisions.filter(({ street }) => street === 'preflop').slice(-1);
  const wanted = subject === 'nextCards' ? streets.map(street => BEFORE[street] ?? street) : streets;
  if (wanted.length === 0) return [focused];
  const named = condition?.by === 'player' ? [...actions, condition.action] : actions;
  const found = wanted.flatMap(street => {
    if (street === focused.street) return [focused];
    const there = decisions.filter(decision => decision.street === street);
    const fitting = there.filter(({ input }) => named.some(type => isOffered(type, input.potOdds.isFacingBet)));
    return fitting.length > 0 ? fitting : there;
  });
  // What the river can bring is asked on the flop, too.
  return found.length === 0 && subject === 'nextCards' && focused.street === 'flop' ? [focused] : found;
}

const isOffered = (type: CoachQuestion['actions'][number], isFacingBet: boolean) =>
  isFacingBet ? type !== 'check' && type !== 'bet' : type !== 'call' && type !== 'fold' && type !== 'raise';
