import { request } from './request';

/** Analytics of spots, whoever plays them. */
export const vovSpotsRequests = {
  'vov:getExampleHandsForInsight': request<(options: unknown) => unknown>(),
  'vov:getSpotFrequencies': request<(options?: unknown) => unknown>(),
  'vov:getPositionMatrix': request<(options?: unknown) => unknown>(),
  'vov:getMatrixData': request<(options?: unknown) => unknown>(),
  'vov:getDrillDownData': request<(options?: unknown) => unknown>(),
  'vov:getSpotTypes': request<() => unknown>(),
  'vov:getAvailableSpots': request<(options?: unknown) => unknown>(),
  'vov:getHandClassDistribution': request<(options?: unknown) => unknown>(),
  'vov:getBoardClasses': request<() => unknown>(),
  'vov:getSpotInsights': request<(options?: unknown) => unknown>(),
  'vov:getTendencyReport': request<(options?: unknown) => unknown>(),
  'vov:scanExploits': request<(options?: unknown) => unknown>(),
  'vov:getDbStats': request<() => unknown>(),
  'vov:mineHotSpotLines': request<(cohort?: string) => unknown>(),
  'vov:getPopulationSpotProfile': request<(options?: unknown) => unknown>(),
  'vov:enrichInsights': request<(options: { keys: unknown[]; startDate?: string }) => unknown>(),
  'vov:getPopulationBaselines': request<(options?: unknown) => unknown>(),
  'vov:getActionConditionalStats': request<(options?: unknown) => unknown>(),
  'vov:getWinningPlayerBaselines': request<(options?: unknown) => unknown>(),
};
