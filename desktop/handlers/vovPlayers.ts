/*
 * Serves the reads about other players, most of them by passing the request to the `vov` method of
 * the same name. Three kinds of query functions are made from the same service, and they differ in
 * what the page and the log hear of a failure. `analyzeVillain` is the one read put together here,
 * from two queries. `orAnswer` stands around it, so a failure in either of them gives two empty
 * lists.
 */
import type { Handlers } from '../../bridge/requests';
import { EMPTY_CONTEXT } from '../../insights/patternsContext';
import { readWithQueryWorker } from '../processes/runWithQueryWorker';
import type { Services } from '../services';
import { failingQueriesOf, orAnswer, queriesOf } from './answers';

/** How the others play, and what the hero wins from them. */
export function vovPlayersHandlers(services: Services) {
  // A failure is logged under the given label and the page gets the empty answer. It can't tell
  // this from a player without data.
  const query = queriesOf(services, 'vov');
  // Answers like `query`, and logs how long the read took.
  const timedQuery = queriesOf(services, 'vov', '[VOV]');
  // Here the page must know about a failure: the error reaches it as a rejection with the
  // database's own message, and `console.error` is not called. Moving a channel between this and
  // `query` changes what the page has to handle.
  const failingQuery = failingQueriesOf(services, 'vov');

  /** Where he folds too much, and after which lines. */
  async function analyzeVillain(name: string) {
    // Without the analytics service this is an ordinary empty answer, and nothing is logged.
    if (!services.vov) return { exploits: [], lines: [] };
    // The cohort stays at all players, and `actorName` is what narrows the scan to one of them.
    // `as const` keeps the literal types, which would otherwise widen to string and number.
    const scope = { cohort: 'all_players', actorName: name, actorIsHero: 0 } as const;
    const options = { minTrials: 5, labelPrefix: name };
    // The second query starts once the first has answered, and if the first fails it isn't started
    // at all. For the name "abc" the first gets "abc" as `actorName` and as `labelPrefix`, the
    // second gets 'all_players' and "abc" as plain arguments.
    return {
      exploits: await readWithQueryWorker(services, 'vov', 'scanExploits', scope, options),
      lines: await readWithQueryWorker(services, 'vov', 'mineHotSpotLines', 'all_players', name),
    };
  }

  // Each fallback has the shape of its real answer. The patterns context of a villain is the
  // shared empty context plus two lists of its own, `streetAggression` and `positionProfile`.
  return {
    'vov:getPlayerStatsBatch': failingQuery('getPlayerStatsBatch', []),
    'vov:getAllPlayerStats': failingQuery('getAllPlayerStats', []),
    'vov:getPlayerRooms': failingQuery('getPlayerRooms', []),
    'vov:getHeadToHeadResults': failingQuery('getHeadToHeadResults', null),
    'vov:getNotableHands': failingQuery('getNotableHands', []),
    'vov:getPlayerIntelligence': failingQuery('getPlayerIntelligence', {
      topAdversaries: [],
      topDonators: [],
      mostEncountered: [],
    }),
    'vov:getPlayerStats': query('getPlayerStats', null, '[VOV IPC] Error getting player stats:'),
    'vov:getPopulationStats': query('getPopulationStats', null, '[VOV IPC] Error getting population stats:'),

    // Without an answer his file says that they are missing.
    'vov:getVillainInsights': failingQuery('getVillainInsights', []),
    'vov:getVillainProfileSummary': query(
      'getVillainProfileSummary',
      null,
      '[VOV IPC] Error getting villain profile summary:',
    ),
    'vov:getVillainPatternsContext': timedQuery(
      'getVillainPatternsContext',
      { ...EMPTY_CONTEXT, streetAggression: [], positionProfile: [] },
      '[VOV IPC] Error getting villain patterns context:',
    ),
    'vov:getVillainSpotBreakdown': query(
      'getVillainSpotBreakdown',
      [],
      '[VOV IPC] Error getting villain spot breakdown:',
    ),
    'vov:getVillainPositionProfile': query(
      'getVillainPositionProfile',
      [],
      '[VOV IPC] Error getting villain position profile:',
    ),
    'vov:getVillainPositionRange': query(
      'getVillainPositionRange',
      [],
      '[VOV IPC] Error getting villain position range:',
    ),
    'vov:getVillainStreetAggression': query(
      'getVillainStreetAggression',
      [],
      '[VOV IPC] Error getting villain street aggression:',
    ),
    'vov:getVillainBoardBreakdown': query(
      'getVillainBoardBreakdown',
      [],
      '[VOV IPC] Error getting villain board breakdown:',
    ),
    'vov:getVillainLineBreakdown': query(
      'getVillainLineBreakdown',
      EMPTY_CONTEXT.lineData,
      '[VOV IPC] villain line breakdown:',
    ),
    'vov:getVillainShowdownProfile': query(
      'getVillainShowdownProfile',
      [],
      '[VOV IPC] Error getting villain showdown profile:',
    ),
    'vov:getVillainShowdownByLine': query(
      'getVillainShowdownByLine',
      { aggregated: [], examples: [] },
      '[VOV IPC] villain showdown by line:',
    ),
    'vov:analyzeVillain': orAnswer(
      analyzeVillain,
      () => ({ exploits: [], lines: [] }),
      '[VOV IPC] Error analyzing villain:',
    ),
  } satisfies Partial<Handlers>;
}
