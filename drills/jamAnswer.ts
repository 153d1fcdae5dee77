/*
 * Puts a solved short-stack tournament decision into words: how often the solver goes all-in, and
 * what that is worth against a fold. The sign of the value picks the wording, so 0.5 "earns" and
 * -0.5 "costs", both told as positive figures.
 */
import { inBb } from '../study/commentRules';
import type { DrillSpot } from './drillSpot';
import { spotActionsOf } from './grading';

/** What there is to say about a hand that can only go all-in or fold. Null for all others. */
export function jamAnswer(spot: DrillSpot): string | null {
  const { street, gameType, handFeatures, heroPosition, villainPosition, effectiveStackBB } = spot;
  // Gives false when street or game don't fit and undefined when no all-in is on offer; the check
  // below catches both.
  const jam =
    street === 'PREFLOP' && gameType === 'mtt' && spotActionsOf(spot).find(({ action }) => action === 'all-in');
  if (!jam) return null;
  const hand = `${handFeatures?.handNotation} from the ${heroPosition}`;
  const against = villainPosition ? ` over the ${villainPosition}'s open` : '';
  const worth = jam.ev ?? 0;
  const value = worth >= 0 ? `earns ${inBb(worth)} more` : `costs ${inBb(-worth)} more`;
  return [
    `With ${effectiveStackBB} big blinds this is a choice between all-in and fold. The solver goes all-in${against} with ${hand} **${Math.round(jam.freq ?? 0)}%** of the time.`,
    `Going all-in ${value} than folding.`,
    'It counts what everybody behind you calls with, and how often you win then.',
  ].join(' ');
}
