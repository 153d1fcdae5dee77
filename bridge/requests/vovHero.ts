import { request } from './request';

/** Analytics of the hero's own play. */
export const vovHeroRequests = {
  'vov:getHeroPlayerStats': request<() => unknown>(),
  'vov:getHeroPatternsContext': request<(startDate?: string) => unknown>(),
  'vov:getHeroSpotRange': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotBoardBreakdown': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotCounts': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotAnalytics': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroSpotHands': request<(...filters: unknown[]) => unknown>(),
  'vov:getHeroStatsSummary': request<(options?: unknown) => unknown>(),
  'vov:getHeroLineInsights': request<(options?: unknown) => unknown>(),
  'vov:getHeroSpotSummary': request<(...filters: unknown[]) => unknown>(),
};
