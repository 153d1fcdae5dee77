import type { FoundPattern } from '../../bridge/service';
import type { MistakeSource } from '../../drills/trainingPlan';
import { DAY_MS, dayOf, timeZoneOr } from '../drills/calendar';
import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { findPatterns } from './findPatterns';
import { type GradedMistake, handMistake, spotMistake } from './gradedMistake';
import { openPatternStorage } from './patternStorage';

/** How far the trend of a pattern looks back, today included. */
const TREND_DAYS = 30;

/** All graded mistakes of a user, and what he repeats among them. */
export type FoundMistakes = Record<MistakeSource, { mistakes: GradedMistake[]; patterns: FoundPattern[] }>;

export function openMistakes(state: State) {
  const stored = openPatternStorage(state);
  return (userId: string): FoundMistakes => {
    const rows = stored.handMistakes(userId);
    const recentFrom = dayOf(Date.now() - (TREND_DAYS - 1) * DAY_MS, timeZoneOr(null));
    const found = (name: string, mistakes: GradedMistake[], days: string[]) => ({
      mistakes,
      patterns: findPatterns(mistakes, { name, days, recentFrom }),
    });
    const inHands = (isDrilled: boolean) =>
      rows.flatMap(row => (Boolean(row.is_drilled) === isDrilled && handMistake(row)) || []);
    const inSpots = stored.spotMistakes(userId).flatMap(row => spotMistake(row) ?? []);
    return {
      session: found('played', inHands(false), stored.handDays(userId, false)),
      drill: found('drilled', inHands(true), stored.handDays(userId, true)),
      'spot-drill': found('spots', inSpots, stored.spotDays(userId)),
    };
  };
}

/** The mistakes that a user repeats, in his own hands and in drills. */
export function patternEndpoints(state: State): Endpoints {
  const readMistakes = openMistakes(state);
  return {
    'GET /v1/leak-patterns': forUser(({ user }) => {
      const { session, drill, 'spot-drill': spots } = readMistakes(user.id);
      const data = {
        patterns: session.patterns,
        spotDrillPatterns: spots.patterns,
        practicePatterns: drill.patterns,
      };
      return { status: 'success', data };
    }),
  };
}
