import type { AnalysisContainer, ContainerOrId, FollowedStudy, StartedStudy } from '../../../bridge/requests/analysis';
import { isDiskFull } from '../../database/fileFailures';
import type { DueStudy } from '../../database/queries/dueResults';
import { type Containers, toContainer } from './containers';
import type { Realtime } from './realtime';
import { createRounds } from './rounds';
import { isSignedOut, isUnknown, mayWorkLater, ServiceError } from './serviceError';
import type { ServiceRequests } from './serviceRequests';
import type { StudyEvents } from './studyEvents';
import type { StudySync } from './studySync';
import type { Uploads } from './uploads';

type Parts = {
  requests: ServiceRequests;
  containers: Containers;
  realtime: Realtime;
  uploads: Uploads;
  sync: StudySync;
  events: StudyEvents;
};

/**
 * Has whole sessions and sittings studied. The database knows whose results are still due, and these are looked after until they
 * are all here: events get lost, and we or the service may end at any time.
 */
export function createSessionStudies({ requests, containers, realtime, uploads, sync, events }: Parts) {
  const { db, updateContainerRow } = containers;
  /** Those that are being uploaded or started, by what is studied. */
  const starts = new Map<string, Promise<StartedStudy>>();
  /** By the service's ids. */
  const started = new Set<string>();
  const rounds = createRounds(lookAfterAll);

  /** Answers whether anything is left to do, as far as that is possible: who signs in begins again. */
  async function lookAfterAll(): Promise<boolean | 'soon'> {
    let isFileUnread = false;
    for (const study of db().getDueStudies()) {
      try {
        if (starts.has(keyOf(study.container))) events.tellStatus(study, 'uploaded');
        else if ((await lookAfter(study)) === 'processing') isFileUnread = true;
      } catch (error) {
        if (isSignedOut(error)) return requests.isSignedIn();
        if (error instanceof ServiceError && error.status === null) throw error; // the others would fail, too
        console.error(`[AnalysisService] The results of session ${study.remoteSessionId} could not be taken:`, error);
      }
    }
    for (const id of db().getAbandonedStudies()) await withdraw(id);
    return isFileUnread ? 'soon' : db().getDueStudies().length > 0;
  }

  async function lookAfter(study: DueStudy) {
    const session = await uploads.readServerSession(study).catch(error => {
      if (!isUnknown(error)) throw error;
    });
    if (!session) return;
    if (session.status === 'uploaded') return sendAgain(study); // its file never arrived
    if (session.status === 'error') return refuse(study, session.error ?? 'The server could not read this session.');
    if (session.study?.status === 'done') return events.takeResults(study);
    await follow(study);
    if (session.status === 'processing') events.tellStatus(study, session.status);
    else if (!session.study) await start(study);
    return session.status;
  }

  async function sendAgain(study: DueStudy) {
    try {
      await startSessionStudy(study.container);
    } catch (error) {
      if (mayWorkLater(error) || isDiskFull(error)) throw error;
      refuse(study, error as Error);
    }
  }

  async function follow(study: DueStudy): Promise<string> {
    await realtime.initialize();
    return events.follow(study, () => void start(study));
  }

  /** Starts the study of a new upload once, whoever says first that the file is read. */
  async function start(study: DueStudy) {
    const { remoteSessionId } = study;
    if (started.has(remoteSessionId)) return;
    started.add(remoteSessionId);
    try {
      events.tell(study, { type: 'started', data: await sync.startStudy(remoteSessionId) });
    } catch (error) {
      started.delete(remoteSessionId);
      if (!mayWorkLater(error)) refuse(study, error as Error);
      return;
    }
    const count = (await uploads.fetchSessionFromServer(study))?.skippedHands ?? 0;
    if (count > 0) events.tell(study, { type: 'skipped', data: { count } });
  }

  /** There will be no results, and the player hears why. */
  function refuse(study: DueStudy, reason: string | Error) {
    updateContainerRow(study.container, { sync_status: 'error', results_due: 0 });
    const { code, status } = reason instanceof ServiceError ? reason : {};
    const message = (typeof reason === 'string' ? reason : reason.message) || 'Could not start Study.';
    events.tell(study, { type: 'error', data: { message, ...(status && { code, status }) } });
  }

  async function withdraw(remoteSessionId: string) {
    try {
      await sync.withdrawStudy(remoteSessionId);
    } catch (error) {
      if (mayWorkLater(error)) throw error;
    }
    db().forgetAbandonedStudy(remoteSessionId);
  }

  async function startOrUpload(container: AnalysisContainer): Promise<StartedStudy> {
    const existing = await uploads.existingServerSession(container);
    if (!existing || existing.grown) return upload(container);
    const { remoteSessionId, session } = existing;
    const study = { container, remoteSessionId };
    await follow(study);
    updateContainerRow(container, { results_due: 1 });
    const answer = await sync.startStudy(remoteSessionId).catch(error => {
      if (!mayWorkLater(error)) updateContainerRow(container, { results_due: 0 });
      throw error;
    });
    started.add(remoteSessionId);
    events.tell(study, { type: 'started', data: answer });
    const { status: studyStatus, counts } = answer;
    const handCount = Number(counts?.total ?? session.totalVpipHands ?? session.vpipHands ?? 0);
    return { success: true, remoteSessionId, handCount, reused: true, studyStatus, counts };
  }

  async function upload(container: AnalysisContainer): Promise<StartedStudy> {
    const prepared = await uploads.prepareUpload(container);
    const { remoteSessionId, handCount } = prepared;
    await realtime.listensTo(await follow({ container, remoteSessionId }));
    try {
      await uploads.uploadSessionFile(container, prepared);
    } catch (error) {
      if (!mayWorkLater(error)) throw error;
      console.warn(`[AnalysisService] The file of session ${remoteSessionId} is sent again later:`, error);
    }
    return { success: true, remoteSessionId, handCount, reused: false };
  }

  /** Uploads the hands, unless an earlier upload has them all. Who asks again meanwhile gets the same answer. */
  function startSessionStudy(container: AnalysisContainer): Promise<StartedStudy> {
    const key = keyOf(container);
    const start =
      starts.get(key) ??
      startOrUpload(container).finally(() => {
        starts.delete(key);
        rounds.begin();
      });
    starts.set(key, start);
    return start;
  }

  return {
    startSessionStudy,

    /** For a study that may go on from an earlier run of the application. */
    async followStudy(containerOrId: ContainerOrId): Promise<FollowedStudy> {
      const container = toContainer(containerOrId);
      rounds.begin();
      const existing = await uploads.existingServerSession(container);
      if (!existing) return { success: false, remoteSessionId: null };
      const { remoteSessionId } = existing;
      await follow({ container, remoteSessionId });
      return { success: true, remoteSessionId };
    },

    /** Takes what is due, and withdraws what nobody waits for any more. It goes on until all is done. */
    lookAfterStudies: rounds.begin,

    leaveStudies() {
      events.leaveAll();
      started.clear();
    },
    endRounds: rounds.end,
  };
}

const keyOf = ({ kind, id }: AnalysisContainer) => `${kind} ${id}`;
