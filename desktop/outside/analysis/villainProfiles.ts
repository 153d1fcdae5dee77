import type { VillainProfiles } from '../../../bridge/service';
import type { Villain } from '../../../handHistory/villains';
import { readWithQueryWorker } from '../../processes/runWithQueryWorker';
import type { Services } from '../../services';

/** What the opponents did in these sessions counts as well, but for a single hand only what came before it. */
export type VillainScope = { sessionIds: number[]; beforeHandId?: number };

/** Makes the profiles that the service gets of opponents. Null when nobody among them is known well enough. */
export type ProfileVillains = (villains: Villain[], scope: VillainScope) => Promise<VillainProfiles | null>;

export const createVillainProfiles =
  (services: Services): ProfileVillains =>
  async (villains, scope) => {
    if (villains.length === 0 || !services.vov) return null;
    const names = villains.map(({ name }) => name);
    const positions = Object.fromEntries(villains.map(({ name, position }) => [name, position ?? '']));
    const profiles = await readWithQueryWorker(services, 'vov', 'buildVillainProfiles', names, positions, null, scope);
    return Object.keys(profiles).length > 0 ? profiles : null;
  };
