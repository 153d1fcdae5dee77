import type { Handlers } from '../../bridge/requests';
import { answering, none, nothing } from './missing';

export const EMPTY_CONTEXT = {
  spots: [],
  boardSlices: [],
  sizeSlices: [],
  stackSlices: [],
  potFamilySlices: [],
  lineData: { lines: [], lineBoardCross: [] },
  showdownProfile: [],
  showdownByLine: { aggregated: [], examples: [] },
};

/** How the hero plays. */
export const vovHeroHandlers = {
  'vov:getHeroPlayerStats': nothing,
  'vov:getHeroStatsSummary': answering({}),
  'vov:getHeroPatternsContext': answering(EMPTY_CONTEXT),
  'vov:getHeroLineInsights': answering(EMPTY_CONTEXT.lineData),
  'vov:getHeroSpotSummary': nothing,
  'vov:getHeroSpotCounts': none,
  'vov:getHeroSpotRange': none,
  'vov:getHeroSpotBoardBreakdown': none,
  'vov:getHeroSpotAnalytics': nothing,
  'vov:getHeroSpotHands': answering({ rows: [], spotFactTotal: 0, rowsTotal: 0 }),
} satisfies Partial<Handlers>;
