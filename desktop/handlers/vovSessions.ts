/*
 * Passes the reads about single sessions, and about several together, to the `vov` methods of the
 * same names. Each channel has its own answer for a failure and its own label for the log.
 */
import type { Handlers } from '../../bridge/requests';
import type { Services } from '../services';
import { queriesOf } from './answers';

/** What the decisions tell of a session, and of all sessions since a day. */
export function vovSessionsHandlers(services: Services) {
  // If one of these fails, the page gets the empty list given with it and sees no error.
  const query = queriesOf(services, 'vov');
  // For the headlines and the details across sessions, whose duration is logged too. The headlines
  // fall back to zero totals and null for what can't be named.
  const timedQuery = queriesOf(services, 'vov', '[VOV]');

  return {
    'vov:getDashboardHeadlines': timedQuery(
      'getDashboardHeadlines',
      { totalHands: 0, totalSessions: 0, biggestWin: null, mostCommonSpot: null },
      '[VOV IPC] Error getting dashboard headlines:',
    ),
    'vov:getSessionInsights': query('getSessionInsights', [], '[VOV IPC] Error getting session insights:'),
    'vov:getSessionSpotSummary': query('getSessionSpotSummary', [], '[VOV IPC] Error getting session spot summary:'),
    'vov:getHandIdsForSpot': query('getHandIdsForSpot', [], '[VOV IPC] Error getting hand IDs for spot:'),
    'vov:getCrossSessionSpotSummary': query(
      'getCrossSessionSpotSummary',
      [],
      '[VOV IPC] Error getting cross-session spot summary:',
    ),
    'vov:getCrossSessionSpotDetails': timedQuery(
      'getCrossSessionSpotDetails',
      [],
      '[VOV IPC] Error getting cross-session spot details:',
    ),
  } satisfies Partial<Handlers>;
}
