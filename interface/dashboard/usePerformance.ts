/*
 * Holds the filters of the performance card and derives its chart, totals and recent results from
 * the sessions. The charted sessions are worked out first, and both the chart and the totals build
 * on them; the recent results go back to the full list and follow only the game filter.
 */
import { useCallback, useMemo, useState } from 'react';
import type { SessionPerformanceRow, SessionSittingLink } from '../../bridge/requests';
import { accountCreatedAt } from '../account/accountAge';
import { useAuthStore } from '../account/authStore';
import { useLoaded } from '../kit/latest';
import { type DateRange, type GameTypeFilter, inferGameTypeFilter } from '../sessions/filterOptions';
import { chartedSessions, performanceChart, performanceTotals, recentResults } from './performance.view';

export type Performance = ReturnType<typeof usePerformance>;

/** What the performance card shows, and its filters. */
export function usePerformance(sessions: SessionPerformanceRow[], links: SessionSittingLink[]) {
  const [range, setRange] = useState<DateRange>('all');
  const [chosenGame, setGameType] = useState<GameTypeFilter>();
  // Until the player chooses a game, the filter follows the sessions and can change as they load.
  // A choice then overrides the guess.
  const gameType = chosenGame ?? inferGameTypeFilter(sessions);
  const accountCreatedMs = useAccountCreatedMs();

  // The clock is read inside the memo. As a dependency it would change on each render and force
  // the chart to be drawn anew; this way the period moves on only when an input changes.
  const charted = useMemo(() => chartedSessions(sessions, range, gameType, Date.now()), [sessions, range, gameType]);
  const chart = useMemo(() => performanceChart(charted, accountCreatedMs), [charted, accountCreatedMs]);
  return {
    range,
    setRange,
    gameType,
    setGameType,
    /** The same record until it has to be drawn anew. Null when the filters leave nothing. */
    chart,
    ...useMemo(
      () =>
        performanceTotals(
          charted.filter(({ isCounted }) => isCounted),
          links,
          gameType === 'all' ? sessions : charted,
        ),
      [charted, links, gameType, sessions],
    ),
    recent: useMemo(() => recentResults(sessions, links, gameType, Date.now()), [sessions, links, gameType]),
  };
}

function useAccountCreatedMs(): number | null {
  const userId = useAuthStore(state => state.user?.sub);
  // The callback stays the same function until the user id changes, so a render alone doesn't hand
  // over a new loader.
  return useLoaded(useCallback(() => accountCreatedAt(userId), [userId])).data;
}
