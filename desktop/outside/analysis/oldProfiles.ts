import type { OldProfiles } from '../../../bridge/service';
import type { Containers } from './containers';
import type { HandRequests } from './handRequests';
import { mayWorkLater } from './serviceError';
import type { ServiceRequests } from './serviceRequests';
import type { Uploads } from './uploads';

type Parts = { requests: ServiceRequests; containers: Containers; uploads: Uploads; handRequests: HandRequests };

/**
 * Sends profiles of opponents again that came from an older version, before the service judges their hands anew: by the old ones it
 * could say nothing of the opponent any more.
 */
export function createOldProfiles({ requests, containers: { db }, uploads, handRequests }: Parts) {
  async function sendAgain({ kind, id }: OldProfiles) {
    if (kind === 'session') {
      for (const container of db().findRemoteContainers(id)) await uploads.sendProfilesAgain(container, id);
    } else {
      for (const hand of db().findRemoteHands(id)) await handRequests.sendProfilesAgain(hand.id, id);
    }
  }

  return async () => {
    const { data } = await requests.ask('GET /v1/old-profiles', {}).catch(error => {
      if (mayWorkLater(error)) throw error;
      return { data: [] }; // it judges nothing anew
    });
    for (const old of data) {
      try {
        await sendAgain(old);
      } catch (error) {
        if (mayWorkLater(error)) throw error;
        console.warn(`[AnalysisService] The profiles of ${old.kind} ${old.id} stay old:`, (error as Error).message);
      }
    }
  };
}
