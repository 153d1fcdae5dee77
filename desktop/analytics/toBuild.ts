import type { AsyncRead } from './reads';

const getHeroPlayerStats: AsyncRead<'getHeroPlayerStats'> = async () => null;
const getHeroStatsSummary: AsyncRead<'getHeroStatsSummary'> = async () => ({});
const getHeroPatternsContext: AsyncRead<'getHeroPatternsContext'> = async () => null as never;
const getPlayerStats: AsyncRead<'getPlayerStats'> = async () => null;
const getAllPlayerStats: AsyncRead<'getAllPlayerStats'> = async () => [];
const getPopulationStats: AsyncRead<'getPopulationStats'> = async () => null;
const getPlayerIntelligence: AsyncRead<'getPlayerIntelligence'> = async () => null as never;
const getHeadToHeadResults: AsyncRead<'getHeadToHeadResults'> = async () => null;
const getNotableHands: AsyncRead<'getNotableHands'> = async () => [];
const getVillainPatternsContext: AsyncRead<'getVillainPatternsContext'> = async () => null as never;
const getVillainSpotBreakdown: AsyncRead<'getVillainSpotBreakdown'> = async () => [];
const getVillainPositionProfile: AsyncRead<'getVillainPositionProfile'> = async () => [];
const getVillainPositionRange: AsyncRead<'getVillainPositionRange'> = async () => [];
const getVillainStreetAggression: AsyncRead<'getVillainStreetAggression'> = async () => [];
const getVillainBoardBreakdown: AsyncRead<'getVillainBoardBreakdown'> = async () => [];
const getVillainLineBreakdown: AsyncRead<'getVillainLineBreakdown'> = async () => null as never;
const getVillainShowdownProfile: AsyncRead<'getVillainShowdownProfile'> = async () => [];
const getVillainShowdownByLine: AsyncRead<'getVillainShowdownByLine'> = async () => null as never;
const getAvailableSpots: AsyncRead<'getAvailableSpots'> = async () => [];
const getDbStats: AsyncRead<'getDbStats'> = async () => null as never;
const getSpotFrequencies: AsyncRead<'getSpotFrequencies'> = async () => [];
const getPositionMatrix: AsyncRead<'getPositionMatrix'> = async () => [];
const getMatrixData: AsyncRead<'getMatrixData'> = async () => [];
const getHandClassDistribution: AsyncRead<'getHandClassDistribution'> = async () => [];
const getDrillDownData: AsyncRead<'getDrillDownData'> = async () => null as never;
const getTendencyReport: AsyncRead<'getTendencyReport'> = async () => null;
const getSpotInsights: AsyncRead<'getSpotInsights'> = async () => null as never;
const enrichInsights = async (_keys: unknown[], _startDate: string) => ({});

export const toBuild = {
  getHeroPlayerStats,
  getHeroStatsSummary,
  getHeroPatternsContext,
  getPlayerStats,
  getAllPlayerStats,
  getPopulationStats,
  getPlayerIntelligence,
  getHeadToHeadResults,
  getNotableHands,
  getVillainPatternsContext,
  getVillainSpotBreakdown,
  getVillainPositionProfile,
  getVillainPositionRange,
  getVillainStreetAggression,
  getVillainBoardBreakdown,
  getVillainLineBreakdown,
  getVillainShowdownProfile,
  getVillainShowdownByLine,
  getAvailableSpots,
  getDbStats,
  getSpotFrequencies,
  getPositionMatrix,
  getMatrixData,
  getHandClassDistribution,
  getDrillDownData,
  getTendencyReport,
  getSpotInsights,
  enrichInsights,
};
