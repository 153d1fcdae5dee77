/*
 * Serves the reads about spots: the lists to choose from, the frequencies and matrices, the
 * baselines to compare with, and the insights drawn from them. Nearly every channel is a query
 * function used as it is, which passes the page's arguments on in their order.
 * `vov:enrichInsights` alone rearranges them first. A failed read is logged and answered with an
 * empty value of the expected shape, so the page can draw it without a special case.
 */
import type { Handlers } from '../../bridge/requests';
import type { Services } from '../services';
import { queriesOf } from './answers';

/** What is done in each spot, by the hero or by everybody, and where that is a mistake. */
export function vovSpotsHandlers(services: Services) {
  // The method name is given apart from the channel because the two can differ: `vov:getSpotTypes`
  // asks for `getSpotTypeRegistry`.
  const query = queriesOf(services, 'vov');
  // Used for the two baselines and the action conditional stats, whose duration goes to the log.
  const timedQuery = queriesOf(services, 'vov', '[VOV]');

  // Made here and not in the table because its channel gets one object while the method takes two
  // arguments. A request with `{ keys: [k], startDate: '2000-01-01' }` becomes the call
  // `enrichInsights([k], '2000-01-01')`.
  const enrichInsights = query('enrichInsights', {}, '[VOV IPC] Error enriching insights:');

  // Nested fallbacks are written out in full, so that code reading `resultSummary.avgResult` finds
  // a zero after a failure. `boardTierBreakdown` is null where its neighbours are empty lists, and
  // the page has to expect both.
  return {
    'vov:getSpotTypes': query('getSpotTypeRegistry', [], '[VOV IPC] Error getting spot types:'),
    'vov:getAvailableSpots': query('getAvailableSpots', [], '[VOV IPC] Error getting available spots:'),
    'vov:getBoardClasses': query('getBoardClasses', [], '[VOV IPC] Error getting board classes:'),
    'vov:getDbStats': query(
      'getDbStats',
      { totalSpotFacts: 0, totalHands: 0, hasLinePrefix: false },
      '[VOV IPC] Error getting DB stats:',
    ),

    'vov:getSpotFrequencies': query('getSpotFrequencies', [], '[VOV IPC] Error getting spot frequencies:'),
    'vov:getPositionMatrix': query('getPositionMatrix', [], '[VOV IPC] Error getting position matrix:'),
    'vov:getMatrixData': query('getMatrixData', [], '[VOV IPC] Error getting matrix data:'),
    'vov:getHandClassDistribution': query(
      'getHandClassDistribution',
      [],
      '[VOV IPC] Error getting hand class distribution:',
    ),
    'vov:getDrillDownData': query(
      'getDrillDownData',
      {
        actionBreakdown: [],
        sizingDistribution: [],
        resultSummary: { avgResult: 0, avgResultWhenBet: 0, avgResultWhenCheck: 0 },
        sampleHands: [],
      },
      '[VOV IPC] Error getting drill-down data:',
    ),

    'vov:getPopulationSpotProfile': query(
      'getPopulationSpotProfile',
      null,
      '[VOV IPC] Error getting population spot profile:',
    ),
    'vov:getPopulationBaselines': timedQuery(
      'getPopulationBaselines',
      [],
      '[VOV IPC] Error getting population baselines:',
    ),
    'vov:getWinningPlayerBaselines': timedQuery(
      'getWinningPlayerBaselines',
      [],
      '[VOV IPC] Error getting winning player baselines:',
    ),
    'vov:getActionConditionalStats': timedQuery(
      'getActionConditionalStats',
      { byActionBoard: [], byActionSize: [], byActionPosition: [] },
      '[VOV IPC] Error getting action conditional stats:',
    ),

    'vov:getTendencyReport': query('getTendencyReport', null, '[VOV IPC] Error getting tendency report:'),
    'vov:getSpotInsights': query(
      'getSpotInsights',
      { positionBreakdown: [], stackBreakdown: [], boardTierBreakdown: null, actionBreakdown: [] },
      '[VOV IPC] Error getting spot insights:',
    ),
    'vov:enrichInsights': async ({ keys, startDate }) => enrichInsights(keys, startDate),
    'vov:getExampleHandsForInsight': query(
      'getExampleHandsForInsight',
      [],
      '[VOV IPC] Error getting example hands for insight:',
    ),
    'vov:scanExploits': query('scanExploits', [], '[VOV IPC] Error scanning exploits:'),
    'vov:mineHotSpotLines': query('mineHotSpotLines', [], '[VOV IPC] Error mining hot spot lines:'),
  } satisfies Partial<Handlers>;
}
