import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { findPatterns } from './findPatterns';
import { openPatternStorage } from './patternStorage';

/** How far the trend of a pattern looks back, today included. */
const TREND_DAYS = 30;

/** The mistakes that a user repeats, in his own hands and in those of drills. */
export function patternEndpoints(state: State): Endpoints {
  const stored = openPatternStorage(state);
  return {
    'GET /v1/leak-patterns': forUser(({ user }) => {
      const mistakes = stored.mistakes(user.id);
      const recentFrom = dayBefore(TREND_DAYS - 1);
      const patternsOf = (isDrilled: boolean) =>
        findPatterns(
          mistakes.filter(({ is_drilled }) => Boolean(is_drilled) === isDrilled),
          { days: stored.days(user.id, isDrilled), recentFrom },
        );
      const data = { patterns: patternsOf(false), spotDrillPatterns: [], practicePatterns: patternsOf(true) };
      return { status: 'success', data };
    }),
  };
}

/** "2026-12-24" by the calendar of this computer. */
function dayBefore(days: number): string {
  const date = new Date();
  date.setDate(date.getDate() - days);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-');
}
