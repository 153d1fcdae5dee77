import type { Handlers } from '../../bridge/requests';
import { runWithQueryWorker } from '../processes/runWithQueryWorker';
import type { Services } from '../services';
import { queriesOf } from './answers';
import { answering, none, nothing } from './missing';
import { EMPTY_CONTEXT } from './vovHero';

/** How the others play, and what the hero wins from them. */
export function vovPlayersHandlers(services: Services) {
  const query = queriesOf(services, 'vov');

  return {
    'vov:getPlayerStats': nothing,
    'vov:getPlayerStatsBatch': async (names, roomId) =>
      services.vov ? runWithQueryWorker(services, 'vov', 'getPlayerStatsBatch', names, roomId) : [],
    'vov:getAllPlayerStats': none,
    'vov:getPopulationStats': nothing,
    'vov:getPlayerIntelligence': answering({ topAdversaries: [], topDonators: [], mostEncountered: [] }),
    'vov:getHeadToHeadResults': nothing,
    'vov:getNotableHands': none,

    'vov:getVillainProfileSummary': query(
      'getVillainProfileSummary',
      null,
      '[VOV IPC] Error getting villain profile summary:',
    ),
    'vov:getVillainPatternsContext': answering({ ...EMPTY_CONTEXT, streetAggression: [], positionProfile: [] }),
    'vov:getVillainSpotBreakdown': none,
    'vov:getVillainPositionProfile': none,
    'vov:getVillainPositionRange': none,
    'vov:getVillainStreetAggression': none,
    'vov:getVillainBoardBreakdown': none,
    'vov:getVillainLineBreakdown': answering(EMPTY_CONTEXT.lineData),
    'vov:getVillainShowdownProfile': none,
    'vov:getVillainShowdownByLine': answering(EMPTY_CONTEXT.showdownByLine),
    'vov:analyzeVillain': answering({ exploits: [], lines: [] }),
  } satisfies Partial<Handlers>;
}
