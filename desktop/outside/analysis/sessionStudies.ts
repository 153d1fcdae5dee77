import { setTimeout as wait } from 'node:timers/promises';
import type {
  AnalysisContainer,
  ContainerOrId,
  FollowedStudy,
  StartedStudy,
  StudyEvent,
  StudyOrigin,
} from '../../../bridge/requests/analysis';
import type { SessionReview, SessionStudy, StudyHandEvent } from '../../../bridge/service';
import type { Services } from '../../services';
import { type Containers, toContainer } from './containers';
import type { Realtime } from './realtime';
import { ServiceError } from './serviceRequests';
import type { StoredAnalyses } from './storedAnalyses';
import type { StudySync } from './studySync';
import type { Uploads } from './uploads';

const PARSE_POLL_MS = 4000;
/** A file that is not read by then is not waited for any longer. */
const PARSED_WITHIN_MS = 15 * 60_000;

type Parts = {
  services: Services;
  containers: Containers;
  realtime: Realtime;
  stored: StoredAnalyses;
  uploads: Uploads;
  sync: StudySync;
};

/** The study of one session of the service, and what it is called here. */
type Study = { container: AnalysisContainer; remoteSessionId: string };

/** Has whole sessions and sittings studied. Each hand is stored as soon as it is done, and the page hears of every step. */
export function createSessionStudies({ services, containers, realtime, stored, uploads, sync }: Parts) {
  /** By the ids of the service. A study is followed until the application ends. */
  const followed = new Set<string>();

  const originOf = ({ container, remoteSessionId }: Study): StudyOrigin => ({
    localSessionId: container.id,
    containerKind: container.kind,
    remoteSessionId,
  });
  const tell = (study: Study, event: StudyEvent) =>
    services.window?.send('analysis:studyEvent', { ...originOf(study), ...event });

  /** `onParsed` may be called several times. */
  function follow(study: Study, onParsed?: () => void): string {
    const { remoteSessionId } = study;
    const storedHands = new Set<string>();
    const channel = realtime.subscribeToSession(remoteSessionId, {
      'session:status': event => {
        services.window?.send('analysis:sessionStatus', { ...originOf(study), ...event, study: true });
        if (event.status === 'processed') onParsed?.();
      },
      study_hand: event => {
        tell(study, { type: 'hand', data: event });
        void storeHand(study, event, storedHands);
      },
      study_progress: data => tell(study, { type: 'progress', data }),
      study_comment: data => tell(study, { type: 'comment', data }),
      study_step: data => tell(study, { type: 'step', data }),
      study_review: ({ status }) => {
        if (status === 'ready') void takeReview(study);
      },
      study_done: data => {
        tell(study, { type: 'done', data });
        void takeResults(study);
      },
    });
    followed.add(remoteSessionId);
    return channel;
  }

  /** Once for each stage that brings something new. One that fails is tried again when the service tells of it again. */
  async function storeHand(study: Study, event: StudyHandEvent, storedHands: Set<string>) {
    const key = studyHandSyncKey(event);
    if (!key || storedHands.has(key)) return;
    storedHands.add(key);
    try {
      const synced = await sync.syncStudyHand(study.container, event.handId);
      if (synced) services.window?.send('analysis:studyHandSynced', { ...originOf(study), ...synced });
    } catch (error) {
      storedHands.delete(key);
      console.warn(`[IPC] Study hand ${event.handId} could not be synced:`, (error as Error).message);
    }
  }

  async function storeReview({ container, remoteSessionId }: Study): Promise<SessionReview | null> {
    const review = (await uploads.fetchSessionFromServer(remoteSessionId))?.analysis ?? null;
    if (review) stored.storeSessionAnalysis(container, review);
    return review;
  }

  async function takeReview(study: Study) {
    try {
      const sessionAnalysis = await storeReview(study);
      if (sessionAnalysis) tell(study, { type: 'synced', data: { sessionAnalysis } });
    } catch (error) {
      console.error('[IPC] Study session review sync failed:', error);
    }
  }

  async function takeResults(study: Study) {
    try {
      stored.markSessionAnalysisComplete(study.container);
      const sessionAnalysis = await storeReview(study);
      const counts = await sync.syncHandsFromServer(study.container, study.remoteSessionId);
      tell(study, { type: 'synced', data: { ...counts, sessionAnalysis } });
    } catch (error) {
      console.error('[IPC] Study session sync failed:', error);
    }
  }

  /** A study may have ended while nobody listened, as when the application was closed. */
  function takeMissedResults(study: Study, status: SessionStudy['status'] | undefined) {
    if (status === 'done' && !stored.isSessionAnalyzed(study.container)) void takeResults(study);
  }

  /** Starts the study of a new upload once, whoever says first that the file is read. */
  function createStarter(study: Study) {
    const { remoteSessionId } = study;
    let isStarted = false;

    async function start() {
      if (isStarted) return;
      isStarted = true;
      try {
        tell(study, { type: 'started', data: await sync.startStudy(remoteSessionId) });
        const count = (await uploads.fetchSessionFromServer(remoteSessionId))?.skippedHands ?? 0;
        if (count > 0) tell(study, { type: 'skipped', data: { count } });
      } catch (error) {
        isStarted = false;
        const { code, status } = error instanceof ServiceError ? error : { code: null, status: null };
        const message = (error as Error).message || 'Could not start Study.';
        tell(study, { type: 'error', data: { message, code, status } });
      }
    }

    /** The event that says it may be lost. */
    async function startWhenParsed() {
      const lastAtMs = Date.now() + PARSED_WITHIN_MS;
      while (Date.now() < lastAtMs) {
        await wait(PARSE_POLL_MS);
        if (isStarted) return;
        const session = await uploads.fetchSessionFromServer(remoteSessionId);
        if (session?.status === 'processed') return start();
        if (session?.status === 'error') return refuse(session.error);
      }
    }

    function refuse(reason = 'The server could not read this session.') {
      containers.updateContainerRow(study.container, { sync_status: 'error' });
      tell(study, { type: 'error', data: { message: reason } });
    }

    return { start, startWhenParsed };
  }

  return {
    /** Uploads the hands, unless an earlier upload has them all. */
    async startSessionStudy(container: AnalysisContainer): Promise<StartedStudy> {
      await realtime.initialize();
      const existing = await uploads.existingServerSession(container);
      if (existing && !existing.grown) {
        const { remoteSessionId, session } = existing;
        const study = { container, remoteSessionId };
        if (!followed.has(remoteSessionId)) follow(study);
        const started = await sync.startStudy(remoteSessionId);
        tell(study, { type: 'started', data: started });
        takeMissedResults(study, started.status);
        const { status: studyStatus, counts } = started;
        const handCount = Number(counts?.total ?? session.totalVpipHands ?? session.vpipHands ?? 0);
        return { success: true, remoteSessionId, handCount, reused: true, studyStatus, counts };
      }

      const upload = await uploads.prepareUpload(container);
      const { remoteSessionId, handCount } = upload;
      const study = { container, remoteSessionId };
      const { start, startWhenParsed } = createStarter(study);
      const channel = follow(study, start);
      await realtime.listensTo(channel);
      await uploads.uploadSessionFile(container, upload);
      startWhenParsed().catch(error => console.error('[IPC] Waiting for the server session failed:', error));
      return { success: true, remoteSessionId, handCount, reused: false };
    },

    /** For a study that may go on from an earlier run of the application. */
    async followStudy(containerOrId: ContainerOrId): Promise<FollowedStudy> {
      const container = toContainer(containerOrId);
      await realtime.initialize();
      const existing = await uploads.existingServerSession(container);
      if (!existing) return { success: false, remoteSessionId: null };
      const { remoteSessionId, session } = existing;
      const study = { container, remoteSessionId };
      if (!followed.has(remoteSessionId)) follow(study);
      takeMissedResults(study, session.study?.status);
      return { success: true, remoteSessionId };
    },
  };
}

/** Names the stages of a hand after which the service has something new to read. */
function studyHandSyncKey({ handId, phase, status }: StudyHandEvent): string | null {
  if (!handId) return null;
  if (phase === 'scored' || phase === 'narrated' || phase === 'narration_failed') return `${handId}:${phase}`;
  return phase === 'prepared' && (status === 'unsupported' || status === 'failed') ? `${handId}:${status}` : null;
}
