import type { FoundPattern } from '../../bridge/service';
import { DAY_MS, dayOf, timeZoneOr } from '../drills/calendar';
import { type Endpoints, forUser } from '../ground/http';
import type { State } from '../ground/state';
import { findPatterns, type PricedMistake, withCosts } from './findPatterns';
import { handMistake, spotMistake } from './gradedMistake';
import { openPatternStorage } from './patternStorage';

/** How far the trend of a pattern looks back, today included. */
const TREND_DAYS = 30;

/** All graded mistakes of a user, and what he repeats among them. A habit is one, in whole hands of drills and in single spots. */
export type FoundMistakes = {
  mistakes: PricedMistake[];
  played: FoundPattern[];
  practised: FoundPattern[];
};

export function openMistakes(state: State) {
  const stored = openPatternStorage(state);
  return (userId: string): FoundMistakes => {
    const recentFrom = dayOf(Date.now() - (TREND_DAYS - 1) * DAY_MS, timeZoneOr(null));
    const mistakes = withCosts([
      ...stored.handMistakes(userId).flatMap(row => handMistake(row) ?? []),
      ...stored.spotMistakes(userId).flatMap(row => spotMistake(row) ?? []),
    ]);
    const isOwn = ({ source }: PricedMistake) => source === 'session';
    const drillDays = new Set([...stored.handDays(userId, true), ...stored.spotDays(userId)]);
    return {
      mistakes,
      played: findPatterns(mistakes.filter(isOwn), {
        name: 'played',
        days: stored.handDays(userId, false),
        recentFrom,
      }),
      practised: findPatterns(
        mistakes.filter(mistake => !isOwn(mistake)),
        { name: 'practised', days: [...drillDays].sort().reverse(), recentFrom },
      ),
    };
  };
}

/** The mistakes that a user repeats, in his own hands and in drills. */
export function patternEndpoints(state: State): Endpoints {
  const readMistakes = openMistakes(state);
  return {
    'GET /v1/leak-patterns': forUser(({ user }) => {
      const { played, practised } = readMistakes(user.id);
      return { status: 'success', data: { patterns: played, spotDrillPatterns: [], practicePatterns: practised } };
    }),
  };
}
