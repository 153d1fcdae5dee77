import type { Handlers } from '../../bridge/requests';
import { EMPTY_VOV_STATUS } from '../analytics/vovGate';
import { runWithQueryWorker } from '../processes/runWithQueryWorker';
import { writeWithImportWorker } from '../processes/writeWithImportWorker';
import type { Services } from '../services';
import { queriesOf } from './answers';
import { answering } from './missing';

const none = answering([]);
const nothing = answering(null);
const noLines = answering({ lines: [], lineBoardCross: [] });
const NO_DATABASE = 'Database not initialized';
const NO_ANALYTICS = 'Analysis service not initialized. Try restarting the app.';

const HERO_CONTEXT = {
  spots: [],
  boardSlices: [],
  sizeSlices: [],
  stackSlices: [],
  potFamilySlices: [],
  lineData: { lines: [], lineBoardCross: [] },
  showdownProfile: [],
  showdownByLine: { aggregated: [], examples: [] },
};
const VILLAIN_CONTEXT = { ...HERO_CONTEXT, streetAggression: [], positionProfile: [] };

export function vovHandlers(services: Services) {
  const query = queriesOf(services, 'vov');
  const status = () => services.gate?.getVovStatus() ?? EMPTY_VOV_STATUS;

  return {
    'vov:getHeroPlayerStats': nothing,
    'vov:getVillainProfileSummary': query(
      'getVillainProfileSummary',
      null,
      '[VOV IPC] Error getting villain profile summary:',
    ),
    'vov:getDashboardHeadlines': answering({ totalHands: 0, totalSessions: 0, biggestWin: null, mostCommonSpot: null }),
    'vov:getHeroPatternsContext': answering(HERO_CONTEXT),
    'vov:getExampleHandsForInsight': none,
    'vov:getVillainPositionRange': none,
    'vov:getHeroSpotRange': none,
    'vov:getHeroSpotBoardBreakdown': none,
    'vov:getHeroSpotCounts': none,
    'vov:getHeroSpotAnalytics': nothing,
    'vov:getHeroSpotHands': answering({ rows: [], spotFactTotal: 0, rowsTotal: 0 }),
    'vov:getVillainPatternsContext': answering(VILLAIN_CONTEXT),
    'vov:getAllPlayerStats': none,
    'vov:getPopulationStats': nothing,
    'vov:getPlayerStatsBatch': async (names, roomId) =>
      services.vov ? runWithQueryWorker(services, 'vov', 'getPlayerStatsBatch', names, roomId) : [],
    'vov:getHeadToHeadResults': nothing,
    'vov:getPlayerIntelligence': answering({ topAdversaries: [], topDonators: [], mostEncountered: [] }),
    'vov:getGateStatus': async () => status(),
    'vov:isVovEnabled': async () => status().enabled,
    'vov:getClassificationStatus': async () => {
      const { total, classified, pending } = status();
      return { total, classified, pending };
    },
    'vov:rebuildMaterializedStats': async () => {
      const { gate, vov } = services;
      if (!gate) return { success: false, error: NO_DATABASE };
      if (!vov) return { success: false, error: NO_ANALYTICS };
      try {
        const rebuilt = await writeWithImportWorker(services, 'rebuildMaterializedStats', vov.rebuildMaterializedStats);
        gate.invalidateVovCaches();
        return { success: true, ...rebuilt };
      } catch (error) {
        console.error('[VOV IPC] Error rebuilding materialized stats:', error);
        return { success: false, error: String(error) };
      }
    },
    'vov:enableVov': async () => {
      const { gate, vov } = services;
      if (!gate) return { processed: 0, total: 0, error: NO_DATABASE };
      try {
        gate.setVovEnabled(true);
        if (vov) return await gate.startBulkClassification();
        console.error('[VOV IPC] enableVov: vovService is null — classification skipped');
        return { processed: 0, total: 0, error: NO_ANALYTICS };
      } catch (error) {
        console.error('[VOV IPC] Error enabling VOV:', error);
        return { processed: 0, total: 0, error: String(error) };
      }
    },
    'vov:disableVov': async () => {
      try {
        services.gate?.setVovEnabled(false);
      } catch (error) {
        console.error('[VOV IPC] Error disabling VOV:', error);
      }
    },
    'vov:getSpotFrequencies': none,
    'vov:getPositionMatrix': none,
    'vov:getMatrixData': none,
    'vov:getDrillDownData': answering({
      actionBreakdown: [],
      sizingDistribution: [],
      resultSummary: { avgResult: 0, avgResultWhenBet: 0, avgResultWhenCheck: 0 },
      sampleHands: [],
    }),
    'vov:getHeroStatsSummary': answering({}),
    'vov:getSpotTypes': none,
    'vov:getAvailableSpots': none,
    'vov:getPlayerStats': nothing,
    'vov:getHandClassDistribution': none,
    'vov:getBoardClasses': none,
    'vov:getSpotInsights': answering({
      positionBreakdown: [],
      stackBreakdown: [],
      boardTierBreakdown: null,
      actionBreakdown: [],
    }),
    'vov:getTendencyReport': nothing,
    'vov:scanExploits': none,
    'vov:getDbStats': answering({ totalSpotFacts: 0, totalHands: 0, hasLinePrefix: false }),
    'vov:mineHotSpotLines': none,
    'vov:getSessionInsights': none,
    'vov:getSessionSpotSummary': none,
    'vov:getCrossSessionSpotSummary': none,
    'vov:getHandIdsForSpot': none,
    'vov:getPopulationSpotProfile': nothing,
    'vov:getCrossSessionSpotDetails': none,
    'vov:getHeroLineInsights': noLines,
    'vov:enrichInsights': answering({}),
    'vov:getPopulationBaselines': none,
    'vov:getActionConditionalStats': answering({ byActionBoard: [], byActionSize: [], byActionPosition: [] }),
    'vov:getWinningPlayerBaselines': none,
    'vov:getVillainSpotBreakdown': none,
    'vov:getVillainPositionProfile': none,
    'vov:getHeroSpotSummary': nothing,
    'vov:getVillainStreetAggression': none,
    'vov:getVillainBoardBreakdown': none,
    'vov:getVillainShowdownProfile': none,
    'vov:getVillainLineBreakdown': noLines,
    'vov:getVillainShowdownByLine': answering({ aggregated: [], examples: [] }),
    'vov:getNotableHands': none,
    'vov:analyzeVillain': answering({ exploits: [], lines: [] }),
  } satisfies Partial<Handlers>;
}
