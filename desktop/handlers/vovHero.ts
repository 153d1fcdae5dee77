/*
 * Ties each hero channel to the method of the `vov` service that has the same name. A request goes
 * through a query function made once per channel, which holds the method name, the answer for a
 * failure and the label for the log. Nothing is computed here, so a new read needs its method in
 * the service and an entry in this table.
 */
import type { Handlers } from '../../bridge/requests';
import { EMPTY_CONTEXT } from '../../insights/patternsContext';
import type { Services } from '../services';
import { queriesOf } from './answers';

/** How the hero plays. */
export function vovHeroHandlers(services: Services) {
  // The second argument of each query must have the shape the page expects from a good answer:
  // null for a single record, an empty list for rows, and zero totals beside empty `rows` for the
  // spot hands.
  const query = queriesOf(services, 'vov');
  // The third argument starts a log line with the time taken, such as "[VOV]
  // getHeroPatternsContext: 12ms".
  const timedQuery = queriesOf(services, 'vov', '[VOV]');

  return {
    'vov:getHeroPlayerStats': query('getHeroPlayerStats', null, '[VOV IPC] Error getting hero player stats:'),
    'vov:getHeroStatsSince': query('getHeroStatsSince', null, '[VOV IPC] Error getting hero stats of a period:'),
    'vov:getHeroStatsSummary': query('getHeroStatsSummary', {}, '[VOV IPC] Error getting hero stats summary:'),
    'vov:getHeroPatternsContext': timedQuery(
      'getHeroPatternsContext',
      EMPTY_CONTEXT,
      '[VOV IPC] Error getting hero patterns context:',
    ),
    'vov:getHeroInsights': timedQuery('getHeroInsights', [], '[VOV IPC] Error getting hero insights:'),
    'vov:getHeroLineInsights': timedQuery(
      'getHeroLineInsights',
      EMPTY_CONTEXT.lineData,
      '[VOV IPC] Error getting hero line insights:',
    ),
    'vov:getHeroSpotSummary': query('getHeroSpotSummary', null, '[VOV IPC] Error getting hero spot summary:'),
    'vov:getHeroSpotCounts': query('getHeroSpotCounts', [], '[VOV IPC] Error getting hero spot counts:'),
    'vov:getHeroSpotRange': query('getHeroSpotRange', [], '[VOV IPC] Error getting hero spot range:'),
    'vov:getHeroSpotBoardBreakdown': query(
      'getHeroSpotBoardBreakdown',
      [],
      '[VOV IPC] Error getting hero spot board breakdown:',
    ),
    'vov:getHeroSpotAnalytics': query('getHeroSpotAnalytics', null, '[VOV IPC] Error getting hero spot analytics:'),
    'vov:getHeroSpotHands': query(
      'getHeroSpotHands',
      { rows: [], spotFactTotal: 0, rowsTotal: 0 },
      '[VOV IPC] Error getting hero spot hands:',
    ),
  } satisfies Partial<Handlers>;
}
