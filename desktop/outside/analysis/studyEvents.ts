import type { StudyEvent, StudyOrigin } from '../../../bridge/requests/analysis';
import type { ServerSessionRecord, StudyHandEvent } from '../../../bridge/service';
import type { DueStudy } from '../../database/queries/dueResults';
import type { Services } from '../../services';
import type { Containers } from './containers';
import type { Realtime } from './realtime';
import type { StoredAnalyses } from './storedAnalyses';
import type { StudySync } from './studySync';
import type { Uploads } from './uploads';

export type StudyEvents = ReturnType<typeof createStudyEvents>;

type Parts = {
  services: Services;
  containers: Containers;
  realtime: Realtime;
  stored: StoredAnalyses;
  uploads: Uploads;
  sync: StudySync;
};

/** Hears how studies go on: each hand is stored as soon as it is done, and the page is told of every step. */
export function createStudyEvents({ services, containers, realtime, stored, uploads, sync }: Parts) {
  /** By the ids of the service. A study is followed until the application ends. */
  const followed = new Set<string>();
  const taking = new Map<string, Promise<void>>();

  const originOf = ({ container, remoteSessionId }: DueStudy): StudyOrigin => ({
    localSessionId: container.id,
    containerKind: container.kind,
    remoteSessionId,
  });
  const tell = (study: DueStudy, event: StudyEvent) =>
    services.window?.send('analysis:studyEvent', { ...originOf(study), ...event });

  const tellStatus = (study: DueStudy, status: ServerSessionRecord['status']) =>
    services.window?.send('analysis:sessionStatus', { ...originOf(study), status, study: true });

  /** Once for each stage that brings something new. One that fails is tried again when the service tells of it again. */
  async function storeHand(study: DueStudy, event: StudyHandEvent, storedHands: Set<string>) {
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

  async function storeReview(study: DueStudy) {
    const review = (await uploads.readServerSession(study))?.analysis ?? null;
    if (review) stored.storeSessionAnalysis(study.container, review);
    return review;
  }

  async function takeReview(study: DueStudy) {
    try {
      const sessionAnalysis = await storeReview(study);
      if (sessionAnalysis) tell(study, { type: 'synced', data: { sessionAnalysis } });
    } catch (error) {
      console.error('[IPC] Study session review sync failed:', error);
    }
  }

  /** A session counts as analysed when all of it is here, and no hands have come to it since. */
  async function takeAll(study: DueStudy) {
    const sessionAnalysis = await storeReview(study);
    const counts = await sync.takeHands(study.container, study.remoteSessionId);
    const row = containers.getContainerRow(study.container);
    const hasGrown = row && row.uploaded_hand_count !== null && row.hand_count > row.uploaded_hand_count;
    if (!hasGrown) stored.markSessionAnalysisComplete(study.container);
    containers.updateContainerRow(study.container, { results_due: 0 });
    tell(study, { type: 'synced', data: { ...counts, sessionAnalysis } });
  }

  /** For a study that has ended, however anybody has learnt of it. Fails while they can't all be read and stored. */
  function takeResults(study: DueStudy): Promise<void> {
    const { remoteSessionId } = study;
    const underWay = taking.get(remoteSessionId) ?? takeAll(study).finally(() => taking.delete(remoteSessionId));
    taking.set(remoteSessionId, underWay);
    return underWay;
  }

  return {
    tell,
    tellStatus,
    takeResults,

    /** `onParsed` may be called several times. Answers the channel. */
    follow(study: DueStudy, onParsed: () => void): string {
      const { remoteSessionId } = study;
      const name = `session-${remoteSessionId}`;
      if (followed.has(remoteSessionId)) return name;
      followed.add(remoteSessionId);
      const storedHands = new Set<string>();
      return realtime.subscribeToSession(remoteSessionId, {
        'session:status': ({ status }) => {
          tellStatus(study, status);
          if (status === 'processed') onParsed();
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
          takeResults(study).catch(error => console.error('[IPC] Study session sync failed:', error));
        },
      });
    },

    /** For who has no longer to do with the service that they belong to. */
    leaveAll: () => followed.clear(),
  };
}

/** Names the stages of a hand after which the service has something new to read. */
function studyHandSyncKey({ handId, phase, status }: StudyHandEvent): string | null {
  if (!handId) return null;
  if (phase === 'scored' || phase === 'narrated' || phase === 'narration_failed') return `${handId}:${phase}`;
  return phase === 'prepared' && (status === 'unsupported' || status === 'failed') ? `${handId}:${status}` : null;
}
