import type { HeroPlayerStats } from '../../../bridge/requests';
import { useLoaded } from '../../kit/latest';

export type HeroFile = { stats: HeroPlayerStats; hasCashOuts: boolean };

/** The hero's own figures. Null until they are known, and for somebody who never played. */
export const useHeroFile = () => useLoaded(loadHeroFile).data;

async function loadHeroFile(): Promise<HeroFile | null> {
  const { vov, db } = window.ostelvan;
  const [stats, cashOutNames] = await Promise.all([
    vov.getHeroPlayerStats(),
    db.getCashoutHeroes().catch((): string[] => []),
  ]);
  if (!stats) return null;
  return { stats, hasCashOuts: stats.screen_names.some(name => cashOutNames.includes(name)) };
}
