import type { SpotType } from '../../bridge/requests';
import type { Players } from './queries/groups';

/** The players that a question means. "winning" is a second word for the winners, which only some questions know. */
export function playersOf(
  scope: { cohort?: string | null; actorIsHero?: 0 | 1 | boolean | null } | null | undefined,
  winners = ['winning_players'],
): Players {
  const { cohort, actorIsHero } = scope ?? {};
  const isHero = typeof actorIsHero === 'number' ? actorIsHero === 1 : actorIsHero;
  if (cohort === 'hero') return { isHero: true };
  return { isHero, ...(winners.includes(cohort ?? '') && { areWinners: true }) };
}

const FACING = /_FACING_|_FACE_|BLIND_DEFENSE/;

/** Whether a bet is faced in a spot, or one may be made. */
export const kindOf = ({ label, street }: SpotType) => {
  const isFacingSpot = FACING.test(label);
  return { isFacingSpot, isOpportunitySpot: !isFacingSpot, isPostflop: street !== 'PREFLOP' };
};
