import type { AsyncRead } from './reads';

const getDbStats: AsyncRead<'getDbStats'> = async () => null as never;
const enrichInsights = async (_keys: unknown[], _startDate: string) => ({});

export const toBuild = {
  getDbStats,
  enrichInsights,
};
