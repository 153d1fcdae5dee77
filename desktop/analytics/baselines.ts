import type { Connection } from '../database/connection';
import type { AsyncRead } from './reads';

/** How everybody plays each spot, to be set beside the hero. */
export function createBaselines(_db: Connection) {
  const getPopulationSpotProfile: AsyncRead<'getPopulationSpotProfile'> = async () => null;
  const getPopulationBaselines: AsyncRead<'getPopulationBaselines'> = async () => [];
  const getWinningPlayerBaselines: AsyncRead<'getWinningPlayerBaselines'> = async () => [];
  const getExampleHandsForInsight: AsyncRead<'getExampleHandsForInsight'> = async () => [];

  return { getPopulationSpotProfile, getPopulationBaselines, getWinningPlayerBaselines, getExampleHandsForInsight };
}
