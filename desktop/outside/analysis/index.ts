import { joinParts } from '../../joinParts';
import type { Services } from '../../services';
import { createContainers } from './containers';
import { createHandAnalyses } from './handAnalyses';
import { createHandRequests } from './handRequests';
import { createJudgedAnew } from './judgedAnew';
import { createOldProfiles } from './oldProfiles';
import { createRealtime } from './realtime';
import { createRounds } from './rounds';
import { isSignedOut } from './serviceError';
import { createServiceRequests } from './serviceRequests';
import { createSessionStudies } from './sessionStudies';
import { createStoredAnalyses } from './storedAnalyses';
import { createStudyEvents } from './studyEvents';
import { createStudySync } from './studySync';
import { createUploads } from './uploads';
import { createVillainProfiles } from './villainProfiles';

export type AnalysisService = ReturnType<typeof createAnalysisService>;

/** Sends sessions, sittings and single hands to the service, and keeps what it says about them. */
export function createAnalysisService(services: Services) {
  const containers = createContainers(services);
  const requests = createServiceRequests(services, containers.isOurs, leaveService);
  const realtime = createRealtime(services);
  const stored = createStoredAnalyses(services, containers);
  const profileVillains = createVillainProfiles(services);
  const uploads = createUploads({ services, requests, containers, profileVillains });
  const handRequests = createHandRequests({ requests, containers, profileVillains });
  const sync = createStudySync({ requests, containers, stored, uploads });
  const events = createStudyEvents({ services, containers, realtime, stored, uploads, sync });
  const studies = createSessionStudies({ requests, containers, realtime, uploads, sync, events });
  const sendOldProfiles = createOldProfiles({ requests, containers, uploads, handRequests });
  const judgedAnew = createJudgedAnew({ services, requests, containers, stored, sync, uploads });
  const handAnalyses = createHandAnalyses({ services, requests, containers, realtime, stored, sync, handRequests });

  /** Its ids mean something else from now on. */
  function leaveService() {
    realtime.disconnect();
    studies.leaveStudies();
    handAnalyses.leaveHands();
  }

  /** A round that fails is done again later: the service may start slowly, or refuse for a while. */
  const arrivals = createRounds(async () => {
    try {
      await requests.source.learn();
    } catch (error) {
      if (isSignedOut(error)) return requests.isSignedIn();
      throw error;
    }
    await handAnalyses.followDueAnalyses();
    void studies.lookAfterStudies();
    await requests.source.confirmIds(studies.lookAfterStudies);
    await sendOldProfiles();
    void judgedAnew.begin();
    return false;
  });

  return joinParts(stored, uploads, sync, studies, handAnalyses, {
    knowSource: requests.source.know,
    /** For the start of the application: what the service has done meanwhile, and what it still does. */
    takeDueResults: arrivals.begin,
    /** The same for who has just signed in. */
    welcomeUser() {
      requests.source.forget();
      return arrivals.begin();
    },
    disconnect() {
      arrivals.end();
      studies.endRounds();
      judgedAnew.end();
      handAnalyses.stopFollowingHands();
      realtime.disconnect();
    },
  });
}
