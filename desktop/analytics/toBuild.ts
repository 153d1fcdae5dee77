import type { AsyncRead } from './reads';

const getDbStats: AsyncRead<'getDbStats'> = async () => null as never;

export const toBuild = {
  getDbStats,
};
