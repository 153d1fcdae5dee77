import type { HeroDecisions } from './heroDecisions';
import type { AsyncRead } from './reads';

/** What the hero did in a session, or over a period. */
export function createSessionSummaries(_hero: HeroDecisions) {
  const getSessionInsights: AsyncRead<'getSessionInsights'> = async () => [];
  const getSessionSpotSummary: AsyncRead<'getSessionSpotSummary'> = async () => [];
  const getHandIdsForSpot: AsyncRead<'getHandIdsForSpot'> = async () => [];
  const getCrossSessionSpotSummary: AsyncRead<'getCrossSessionSpotSummary'> = async () => [];
  const getCrossSessionSpotDetails: AsyncRead<'getCrossSessionSpotDetails'> = async () => [];
  const getDashboardHeadlines: AsyncRead<'getDashboardHeadlines'> = async () => ({
    ...{ totalHands: 0, totalSessions: 0, biggestWin: null, mostCommonSpot: null },
  });
  const getHeroLineInsights: AsyncRead<'getHeroLineInsights'> = async () => ({ lines: [], lineBoardCross: [] });
  const getActionConditionalStats: AsyncRead<'getActionConditionalStats'> = async () => ({
    ...{ byActionBoard: [], byActionSize: [], byActionPosition: [] },
  });

  return {
    getSessionInsights,
    getSessionSpotSummary,
    getHandIdsForSpot,
    getCrossSessionSpotSummary,
    getCrossSessionSpotDetails,
    getDashboardHeadlines,
    getHeroLineInsights,
    getActionConditionalStats,
  };
}
