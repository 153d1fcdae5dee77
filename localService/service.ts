/*
 * Builds the local service in one pass. The state is opened first, then each part is started with
 * the state, the channels and the methods of earlier parts that it needs, mostly spread into its
 * options, so the order of the starts follows their needs. The endpoints of the parts are merged
 * into one table for a single HTTP server, which also carries the realtime connection. The caller
 * gets the url and a stop function that ends the server before the parts and closes the state
 * last.
 */
import type { AddressInfo } from 'node:net';
import type { LocalServiceStart } from '../bridge/outside';
import { JUDGEMENT_VERSION } from '../study/judgeMove';
import { accountEndpoints } from './account';
import { startCoach } from './coach';
import { startDrillPlay } from './drillPlay';
import { startDrills } from './drills';
import { askedPath } from './ground/access';
import { createChannels, eventLogEndpoints } from './ground/channels';
import { Answer, createHttpServer, type OwnEndpoints } from './ground/http';
import { createIdentity, newSecret } from './ground/identity';
import { leapToNewIds } from './ground/newIds';
import { serveRealtime } from './ground/realtime';
import { openState } from './ground/state';
import { startStorage } from './ground/storage';
import { createTestSwitches } from './ground/testSwitches';
import { startHands } from './hands';
import { startJudgingAnew } from './judgedAnew';
import { patternEndpoints } from './patterns';
import { preflopChartEndpoints } from './preflopCharts';
import { startSessions } from './sessions';
import { startSolving } from './solving';
import { trainingPlanEndpoints } from './trainingPlan';
import { versionCheckEndpoints } from './versionCheck';

export type LocalService = Awaited<ReturnType<typeof startLocalService>>;

/**
 * Starts the service on a port that only this computer can reach. It keeps everything in the given folder, takes every name for a
 * user, and is made for one player and for tests: never put it on a network.
 */
export async function startLocalService(options: LocalServiceStart & { isTest?: boolean }) {
  // Port 0 lets the system choose a free port, which is why the url is built from the server's
  // address once it listens.
  const { folder, port = 0, isTest = false } = options;
  // Both are made anew at each start unless the caller passes them. The service secret is part of
  // the returned url, so a caller who wants the same url after a restart must pass the same
  // secrets and the same port.
  const { secrets = { service: newSecret(), signInPage: newSecret() } } = options;
  const state = openState(folder);
  leapToNewIds(state);
  const switches = isTest ? createTestSwitches() : null;
  const channels = createChannels(state, switches?.deliver);
  const identity = createIdentity(state);
  const storage = await startStorage();
  const solving = startSolving({ state, storage });
  const hands = startHands({ state, channels, ...solving, beforeComment: switches?.beforeComment });
  const drills = startDrills({ state, ...solving });
  const drillPlay = startDrillPlay({ state, channels, ...solving, ...hands, ...drills });
  const sessions = startSessions({ state, folder, channels, storage, ...hands });
  const coach = startCoach({ state, channels, ...solving, ...hands, ...drills });
  const judging = startJudgingAnew({
    state,
    channels,
    version: JUDGEMENT_VERSION,
    judges: {
      // Judging has two halves: the awaited call gives a function that stores the result, or
      // nothing, which is passed on as it is.
      async hand(id) {
        const store = await hands.judgeHand(id);
        return (
          store &&
          (() => {
            // The judgement is stored first, since takeGrades is told nothing but the id. No await
            // stands between the two calls, so no other request gets a turn there.
            const changed = store();
            drillPlay.takeGrades(id);
            return changed;
          })
        );
      },
      review: sessions.judgeReview,
      answer: drills.judgeAnswer,
    },
  });
  // On equal keys the later spread wins, so the test switches at the end can replace an endpoint.
  // Outside tests switches is null, and spreading undefined adds nothing.
  const endpoints: OwnEndpoints = {
    ...identity.endpoints,
    ...accountEndpoints(state),
    ...versionCheckEndpoints,
    ...eventLogEndpoints(channels),
    ...preflopChartEndpoints,
    ...solving.endpoints,
    ...hands.endpoints,
    ...drills.endpoints,
    ...drillPlay.endpoints,
    ...sessions.endpoints,
    ...coach.endpoints,
    ...judging.endpoints,
    ...patternEndpoints(state),
    ...trainingPlanEndpoints(state),
    ...analyticsEndpoints,
    ...switches?.endpoints(channels),
  };
  const server = createHttpServer({
    endpoints,
    secrets,
    findUser: identity.findUser,
    before: switches?.before ?? (async () => undefined),
  });
  const endRealtime = serveRealtime(server, channels, request => askedPath(request, secrets));
  await new Promise<void>((resolve, reject) => {
    // A port that is taken is reported as an 'error' event and not thrown by listen; the handler
    // turns it into a rejection of the start.
    server.once('error', reject).listen(port, '127.0.0.1', resolve);
  });

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/${secrets.service}`,
    async stop() {
      endRealtime();
      // The callback of close comes only when the open connections have ended, so they are cut
      // here; one that lingers would hold up the stop.
      server.closeAllConnections();
      await new Promise(resolve => server.close(resolve));
      judging.stop();
      coach.stop();
      drills.stop();
      drillPlay.stop();
      await sessions.stop();
      await hands.stop();
      await solving.stop();
      await storage.stop();
      // Must stay last: the parts above were given this state, and the awaited stops may still
      // need it until they are done.
      state.close();
    },
  };
}

/** Nobody here wants to know what the player clicks: only a test reads these events. */
const analyticsEndpoints: OwnEndpoints = {
  'POST /analytics/events': () => new Answer(204),
  'POST /analytics/mp/collect': () => new Answer(204),
};
