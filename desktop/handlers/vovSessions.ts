import type { Handlers } from '../../bridge/requests';
import { answering, none } from './missing';

/** What the decisions tell of a session, and of all sessions since a day. */
export const vovSessionsHandlers = {
  'vov:getDashboardHeadlines': answering({ totalHands: 0, totalSessions: 0, biggestWin: null, mostCommonSpot: null }),
  'vov:getSessionInsights': none,
  'vov:getSessionSpotSummary': none,
  'vov:getHandIdsForSpot': none,
  'vov:getCrossSessionSpotSummary': none,
  'vov:getCrossSessionSpotDetails': none,
} satisfies Partial<Handlers>;
