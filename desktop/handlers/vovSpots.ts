import type { Handlers } from '../../bridge/requests';
import { answering, none, nothing } from './missing';

/** What is done in each spot, by the hero or by everybody, and where that is a mistake. */
export const vovSpotsHandlers = {
  'vov:getSpotTypes': none,
  'vov:getAvailableSpots': none,
  'vov:getBoardClasses': none,
  'vov:getDbStats': answering({ totalSpotFacts: 0, totalHands: 0, hasLinePrefix: false }),

  'vov:getSpotFrequencies': none,
  'vov:getPositionMatrix': none,
  'vov:getMatrixData': none,
  'vov:getHandClassDistribution': none,
  'vov:getDrillDownData': answering({
    actionBreakdown: [],
    sizingDistribution: [],
    resultSummary: { avgResult: 0, avgResultWhenBet: 0, avgResultWhenCheck: 0 },
    sampleHands: [],
  }),

  'vov:getPopulationSpotProfile': nothing,
  'vov:getPopulationBaselines': none,
  'vov:getWinningPlayerBaselines': none,
  'vov:getActionConditionalStats': answering({ byActionBoard: [], byActionSize: [], byActionPosition: [] }),

  'vov:getTendencyReport': nothing,
  'vov:getSpotInsights': answering({
    positionBreakdown: [],
    stackBreakdown: [],
    boardTierBreakdown: null,
    actionBreakdown: [],
  }),
  'vov:enrichInsights': answering({}),
  'vov:getExampleHandsForInsight': none,
  'vov:scanExploits': none,
  'vov:mineHotSpotLines': none,
} satisfies Partial<Handlers>;
