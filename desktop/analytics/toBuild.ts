import type { AsyncRead } from './reads';

const getHeroStatsSummary: AsyncRead<'getHeroStatsSummary'> = async () => ({});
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
  getHeroStatsSummary,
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
