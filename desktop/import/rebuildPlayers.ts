import type { VovService } from '../analytics/vovService';
import type { MainProcess } from './mainProcess';
import { pause } from './pacing';

const PLAYERS_PER_STEP = 100;

/** Makes the statistics of these players anew from the facts, some at a time. */
export async function rebuildPlayers(vov: VovService, names: string[], { isInteractive }: MainProcess) {
  for (let done = 0; done < names.length; done += PLAYERS_PER_STEP) {
    const step = names.slice(done, done + PLAYERS_PER_STEP);
    vov.rebuildPlayerStats(step);
    vov.rebuildHeroVillainStats(step);
    await pause(isInteractive());
  }
}
