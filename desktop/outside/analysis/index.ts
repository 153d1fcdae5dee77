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
import { noVillainProfiles, type VillainProfiles } from './villainProfiles';

export type AnalysisService = ReturnType<typeof createAnalysisService>;

/** Sends sessions, sittings and single hands to the service, and keeps what it says about them. */
export function createAnalysisService(services: Services, villainProfiles: VillainProfiles = noVillainProfiles) {
  const requests = createServiceRequests(services);
  const realtime = createRealtime(services);
  const containers = createContainers(services);
  const stored = createStoredAnalyses(services, containers);
  const uploads = createUploads({ services, requests, containers, villainProfiles });
  const handRequests = createHandRequests({ requests, containers, villainProfiles });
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
