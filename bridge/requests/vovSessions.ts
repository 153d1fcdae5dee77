import { request } from './request';

/** Analytics of sessions. */
export const vovSessionsRequests = {
  'vov:getDashboardHeadlines': request<(startDate?: string) => unknown>(),
  'vov:getSessionInsights': request<(options?: unknown) => unknown>(),
  'vov:getSessionSpotSummary': request<(options?: unknown) => unknown>(),
  'vov:getCrossSessionSpotSummary': request<(options?: unknown) => unknown>(),
  'vov:getHandIdsForSpot': request<(...filters: unknown[]) => unknown>(),
  'vov:getCrossSessionSpotDetails': request<(options?: unknown) => unknown>(),
};
