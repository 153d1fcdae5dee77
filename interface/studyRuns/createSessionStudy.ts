import { createStore } from 'zustand/vanilla';
import { SERVICE_IS_STARTING } from '../../bridge/outside';
import type { AnalysisContainer, StudyHandSyncResult, StudyOrigin } from '../../bridge/requests/analysis';
import type { SessionStudy as ServiceStudy } from '../../bridge/service';
import { goOnWith } from '../kit/goOnWith';
import { createLatest } from '../kit/latest';
import { isServiceStarting } from '../service';
import { studyClient } from '../solves';
import { isGone, pollSessionStudy } from './pollSessionStudy';
import { readStudyProgress } from './readStudyProgress';
import {
  hearPolledStudy,
  hearStart,
  hearStudyEvent,
  type KnownStudy,
  type SessionStudy,
  sessionStudyView,
  UNKNOWN_STUDY,
} from './sessionStudy';
import { pendingSyncKeys, type SyncKey, studySyncKeys } from './studySync';

const SYNCED_AT_ONCE = 4;
/** How often the service is asked while it can't be reached. */
const ASKED_AGAIN_MS = 8000;

type Options = {
  /** A hand was stored here: when its study began, with its figures, and with its comments. */
  onHandSynced: (hand: StudyHandSyncResult) => void;
  /** Whether all that can be said of a hand is stored here, by its id at the service. */
  isHandComplete: (remoteHandId: string) => boolean;
};

/** Has a session or sitting studied by the service, and knows how far that is, whoever started it. */
export function createSessionStudy(container: AnalysisContainer, { onHandSynced, isHandComplete }: Options) {
  const { analysis } = window.ostelvan;
  const containerOrId = container.kind === 'session' ? container.id : container;
  const store = createStore<SessionStudy>(() => sessionStudyView(UNKNOWN_STUDY));
  const loads = createLatest();
  const handled = new Set<string>();
  let known = UNKNOWN_STUDY;
  let isFollowed = false;
  let followedId: string | null = null;
  let loadAgain: ReturnType<typeof setTimeout> | undefined;
  let poller: { sessionId: string; stop: () => void } | null = null;

  function change(changes: Partial<KnownStudy>) {
    if (!isFollowed) return;
    const before = known;
    known = { ...known, ...changes };
    store.setState(sessionStudyView(known), true);
    if (known.remoteSessionId !== before.remoteSessionId) void load();
    goOn();
    if (known.live !== before.live || known.polled !== before.polled) void syncHands();
  }

  /** What the service has of the session already. */
  async function load() {
    const isWanted = loads.begin();
    clearTimeout(loadAgain);
    const { remoteSessionId } = known;
    if (!remoteSessionId) return;
    const { session, grown, isReachable } = await analysis
      .getServerSession(containerOrId)
      .catch(goOnWith({ session: null, grown: false, isReachable: false }, '[SessionStudy] Nobody knows its study'));
    if (!isWanted()) return;
    if (!isReachable) {
      loadAgain = setTimeout(load, ASKED_AGAIN_MS);
      return;
    }
    const { study = null, analysis: review = null } = session ?? {};
    // The main process knows whether a file that is not read yet will still be studied, and tells it.
    if (session && !study) follow(remoteSessionId);
    const isReviewed = study?.status === 'done' && review?.sessionScore !== undefined;
    change({
      grown,
      ...(study && !grown && { storedStudy: study }),
      ...(study && !grown && isReviewed && { sessionAnalysis: review }),
    });
  }

  /** While the study runs, the main process hears of it, and the service is asked as well: events get lost. */
  function goOn() {
    const { remoteSessionId } = known;
    const isRunning = store.getState().status?.status === 'running';
    if (poller && (!isRunning || poller.sessionId !== remoteSessionId)) {
      poller.stop();
      poller = null;
    }
    if (!isRunning || !remoteSessionId) return;
    if (followedId !== remoteSessionId) follow(remoteSessionId);
    poller ??= {
      sessionId: remoteSessionId,
      ...pollSessionStudy({
        client: studyClient,
        sessionId: remoteSessionId,
        onStatus(polled) {
          const isNews = polled.status === 'done';
          change(hearPolledStudy(known, polled));
          void readBegun(polled);
          if (isNews) follow(remoteSessionId); // the main process may have missed the end, too
        },
        onError(error) {
          const message = isServiceStarting(error) ? SERVICE_IS_STARTING : 'Could not read Study progress.';
          console.warn(message, error);
          change({ progressError: message, ...(isGone(error) && { storedStudy: null, live: null, polled: null }) });
        },
      }),
    };
  }

  /** Hands whose first steps were told before anybody listened here. */
  async function readBegun({ hands }: ServiceStudy) {
    for (const { handId, status } of hands) {
      if (status !== 'running' || known.steps[handId]?.spot) continue;
      const progress = await readStudyProgress(handId).catch(
        goOnWith(null, `[SessionStudy] Nobody knows how far hand ${handId} is`),
      );
      const heard = known.steps[handId];
      if (!isFollowed || !progress || heard?.spot) continue;
      const at = { ...progress.at, ...heard?.at };
      change({ steps: { ...known.steps, [handId]: { ...progress, ...heard, at } } });
    }
  }

  function follow(remoteSessionId: string) {
    followedId = remoteSessionId;
    analysis.followStudy(containerOrId).catch(goOnWith(null, '[SessionStudy] The main process does not follow'));
  }

  async function syncHands() {
    const { live, hands, status } = store.getState().status ?? { live: {}, hands: [], status: 'running' };
    const keys = studySyncKeys({ live, polled: hands, done: status === 'done' });
    const pending = pendingSyncKeys(keys, handled, { isComplete: isHandComplete });
    for (const { key } of pending) handled.add(key);
    for (let first = 0; first < pending.length; first += SYNCED_AT_ONCE) {
      await Promise.all(pending.slice(first, first + SYNCED_AT_ONCE).map(syncHand));
    }
  }

  /** A hand that can't be synced is tried again when there is more to sync. */
  async function syncHand({ key, handId }: SyncKey) {
    const answer = await analysis
      .syncStudyHand(containerOrId, handId)
      .catch(goOnWith(null, `[SessionStudy] Hand ${handId} is not stored`));
    if (!answer?.success) return void handled.delete(key);
    const { localHandId, remoteHandId = handId, analysis: stored = null } = answer;
    if (isFollowed && localHandId !== undefined) onHandSynced({ localHandId, remoteHandId, analysis: stored });
  }

  const isOurs = ({ localSessionId, containerKind }: StudyOrigin) =>
    localSessionId === container.id && containerKind === container.kind;

  return {
    store,
    load,

    /** Listens until the function that it gives is called. */
    follow() {
      isFollowed = true;
      const stops = [
        window.ostelvan.on('analysis:studyEvent', event => {
          if (!isOurs(event)) return;
          const { remoteSessionId } = event;
          change({ ...hearStudyEvent(known, event), remoteSessionId });
        }),
        window.ostelvan.on('analysis:sessionStatus', event => {
          if (isOurs(event)) change({ parsing: event.status !== 'processed' });
        }),
        window.ostelvan.on('analysis:studyHandSynced', event => {
          if (isOurs(event)) onHandSynced(event);
        }),
      ];
      return () => {
        isFollowed = false;
        loads.drop();
        clearTimeout(loadAgain);
        poller?.stop();
        for (const stop of stops) stop();
      };
    },

    /** For who knows that the session is at the service already. */
    setRemoteSession(remoteSessionId: string | null) {
      if (remoteSessionId !== known.remoteSessionId) change({ remoteSessionId });
    },

    /** Null while an earlier start is under way. */
    async start() {
      if (known.starting) return null;
      const { remoteSessionId, sessionAnalysis } = known;
      change({ ...UNKNOWN_STUDY, remoteSessionId, sessionAnalysis, starting: true });
      const begin = container.kind === 'sitting' ? analysis.analyzeSitting : analysis.analyzeSession;
      const answer = await begin(container.id).catch((error: Error) => ({
        success: false as const,
        error: error.message,
      }));
      change(
        answer.success
          ? hearStart(known, answer)
          : { starting: false, error: answer.error || 'Could not start Study.' },
      );
      return answer;
    },

    choose: (handId: string | null) => change({ chosenHandId: handId }),
  };
}
