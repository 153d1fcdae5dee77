import type { AsyncRead } from './reads';

const getHeroPlayerStats: AsyncRead<'getHeroPlayerStats'> = async () => null;
const getHeroStatsSummary: AsyncRead<'getHeroStatsSummary'> = async () => ({});
const getPlayerStats: AsyncRead<'getPlayerStats'> = async () => null;
const getAllPlayerStats: AsyncRead<'getAllPlayerStats'> = async () => [];
const getPopulationStats: AsyncRead<'getPopulationStats'> = async () => null;
const getPlayerIntelligence: AsyncRead<'getPlayerIntelligence'> = async () => null as never;
const getHeadToHeadResults: AsyncRead<'getHeadToHeadResults'> = async () => null;
const getNotableHands: AsyncRead<'getNotableHands'> = async () => [];
const getAvailableSpots: AsyncRead<'getAvailableSpots'> = async () => [];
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
  getPlayerStats,
  getAllPlayerStats,
  getPopulationStats,
  getPlayerIntelligence,
  getHeadToHeadResults,
  getNotableHands,
  getAvailableSpots,
  getSpotFrequencies,
  getPositionMatrix,
  getMatrixData,
  getHandClassDistribution,
  getDrillDownData,
  getTendencyReport,
  getSpotInsights,
  enrichInsights,
};
