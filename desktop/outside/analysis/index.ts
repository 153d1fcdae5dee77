import { joinParts } from '../../joinParts';
import type { Services } from '../../services';
import { createContainers } from './containers';
import { createHandAnalyses } from './handAnalyses';
import { createHandRequests } from './handRequests';
import { createRealtime } from './realtime';
import { createServiceRequests } from './serviceRequests';
import { createSessionStudies } from './sessionStudies';
import { createStoredAnalyses } from './storedAnalyses';
import { createStudySync } from './studySync';
import { createUploads } from './uploads';
import { createVillainProfiles } from './villainProfiles';

export type AnalysisService = ReturnType<typeof createAnalysisService>;

/** Sends sessions, sittings and single hands to the service, and keeps what it says about them. */
export function createAnalysisService(services: Services) {
  const requests = createServiceRequests(services);
  const realtime = createRealtime(services);
  const containers = createContainers(services);
  const stored = createStoredAnalyses(services, containers);
  const profileVillains = createVillainProfiles(services);
  const uploads = createUploads({ services, requests, containers, profileVillains });
  const handRequests = createHandRequests({ requests, containers, profileVillains });
  const sync = createStudySync({ requests, containers, stored, uploads });

  return joinParts(
    stored,
    uploads,
    sync,
    createSessionStudies({ services, containers, realtime, stored, uploads, sync }),
    createHandAnalyses({ services, requests, realtime, stored, sync, handRequests }),
    { disconnect: realtime.disconnect },
  );
}
