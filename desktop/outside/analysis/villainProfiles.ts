import type { Villain } from '../../../handHistory/villains';

/** What the opponents did in these sessions counts as well, but for a single hand only what came before it. */
export type VillainScope = { sessionIds: number[]; beforeHandId?: number };

/** Makes the profiles that the service gets of opponents, by their names. Null when there are none. */
export type VillainProfiles = (villains: Villain[], scope: VillainScope) => Promise<Record<string, unknown> | null>;

/** While nobody makes any, none are sent. */
export const noVillainProfiles: VillainProfiles = async () => null;
