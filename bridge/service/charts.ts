import type { ChartDecision, ChartDecisionRequest } from '../../study/preflop/chartDecision';

/** The charts for play before the flop. */
export type ChartsService = {
  'GET /v1/drill/preflop-decision': { query: ChartDecisionRequest; answer: ChartDecision };
};
