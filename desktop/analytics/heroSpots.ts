import type { HeroDecisions } from './heroDecisions';
import type { AsyncRead } from './reads';

/** How the hero plays one spot or a family of spots. */
export function createHeroSpots(_hero: HeroDecisions) {
  const getHeroSpotSummary: AsyncRead<'getHeroSpotSummary'> = async () => null;
  const getHeroSpotCounts: AsyncRead<'getHeroSpotCounts'> = async () => [];
  const getHeroSpotRange: AsyncRead<'getHeroSpotRange'> = async () => [];
  const getHeroSpotBoardBreakdown: AsyncRead<'getHeroSpotBoardBreakdown'> = async () => [];
  const getHeroSpotAnalytics: AsyncRead<'getHeroSpotAnalytics'> = async () => null;
  const getHeroSpotHands: AsyncRead<'getHeroSpotHands'> = async () => ({ rows: [], spotFactTotal: 0, rowsTotal: 0 });

  return {
    getHeroSpotSummary,
    getHeroSpotCounts,
    getHeroSpotRange,
    getHeroSpotBoardBreakdown,
    getHeroSpotAnalytics,
    getHeroSpotHands,
  };
}
