import { DAY_MS, dayOf, timeZoneOr } from '../drills/calendar';
import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { findPatterns } from './findPatterns';
import { handMistake, spotMistake } from './gradedMistake';
import { openPatternStorage } from './patternStorage';

/** How far the trend of a pattern looks back, today included. */
const TREND_DAYS = 30;

/** The mistakes that a user repeats, in his own hands and in drills. */
export function patternEndpoints(state: State): Endpoints {
  const stored = openPatternStorage(state);
  return {
    'GET /v1/leak-patterns': forUser(({ user }) => {
      const rows = stored.handMistakes(user.id);
      const recentFrom = dayOf(Date.now() - (TREND_DAYS - 1) * DAY_MS, timeZoneOr(null));
      const patternsOf = (isDrilled: boolean) =>
        findPatterns(
          rows.flatMap(row => (Boolean(row.is_drilled) === isDrilled && handMistake(row)) || []),
          { name: isDrilled ? 'drilled' : 'played', days: stored.handDays(user.id, isDrilled), recentFrom },
        );
      const spotDrillPatterns = findPatterns(
        stored.spotMistakes(user.id).flatMap(row => spotMistake(row) ?? []),
        { name: 'spots', days: stored.spotDays(user.id), recentFrom },
      );
      const data = { patterns: patternsOf(false), spotDrillPatterns, practicePatterns: patternsOf(true) };
      return { status: 'success', data };
    }),
  };
}
