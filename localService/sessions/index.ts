/*
 * Serves uploaded sessions over HTTP. Creating a session adds an entry for a file and hands out a
 * url for its content; whether the content arrives there or through the upload endpoint, it goes
 * to uploads.take. Once a session is processed its study can be started, and then watched or
 * withdrawn. Uploads, studies and endpoints share one session storage, and news of a session goes
 * out on a channel of its own.
 */
import { setImmediate as letOthersRun } from 'node:timers/promises';
import type { ServerHandInShort, ServerSessionRecord, SessionUploadFile } from '../../bridge/service';
import type { Channels } from '../ground/channels';
import { type Endpoints, forUser, refuse, type UserCall } from '../ground/http';
import type { State } from '../ground/state';
import type { Storage } from '../ground/storage';
import type { HandStorage } from '../hands/handStorage';
import type { HandStudy } from '../hands/handStudy';
import { openSessionStorage, type StoredSession } from './sessionStorage';
import { startSessionStudies } from './sessionStudies';
import { sessionTitleEndpoints } from './sessionTitle';
import { startUploads } from './uploads';

type Parts = {
  state: State;
  folder: string;
  channels: Channels;
  hands: HandStorage;
  study: HandStudy;
  onCommentsWritten: (hear: (handId: string) => void) => void;
  /** Of a hand that was asked for alone. */
  onHandGraded: (hear: (handId: string) => void) => void;
  storage: Storage;
};

const NO_SESSION = refuse(404, 'There is no such session');
const LARGEST_PAGE = 1000;
/**
 * A page is fetched in lots of this size, and after each lot the event loop gets a turn, so that a
 * large page doesn't hold up other requests.
 */
const HANDS_AT_ONCE = 100;
/** So many hands tell whose session it is. */
const NAMED_HANDS = 8;

/** Uploaded sessions: their files are read, their hands studied, and at the end there is a review. */
export function startSessions({
  state,
  folder,
  channels,
  hands,
  study,
  onCommentsWritten,
  onHandGraded,
  storage,
}: Parts) {
  const sessions = openSessionStorage(state);
  const tell = (sessionId: string, event: string, data: Record<string, unknown>) =>
    channels.publish(`session-${sessionId}`, event, data);
  const uploads = startUploads({
    folder,
    sessions,
    // Reads the status back from the storage, so a change must be stored before it is told, and
    // the session must still exist at that moment.
    tellStatus: sessionId => tell(sessionId, 'session:status', { status: sessions.session(sessionId)!.status }),
  });
  const studies = startSessionStudies({ sessions, hands, study, tell });
  // The result is dropped with void: whoever reports the graded hand doesn't wait for the review.
  onHandGraded(handId => void studies.reviewWith(handId));
  onCommentsWritten(handId => sessions.markHand({ handId, status: 'ready', phase: 'narrated' }));

  /** An endpoint for one of the user's own sessions. */
  const forSession = <Value>(endpoint: (session: StoredSession, call: UserCall) => Value) =>
    forUser(call => {
      // The lookup takes the user as well as the id. When it finds nothing, the endpoint isn't run
      // and the answer is the same 404, whatever the reason.
      const session = sessions.sessionOf(call.user.id, call.params.id!);
      return session ? endpoint(session, call) : NO_SESSION;
    });

  // Joins the stored session with what the hands and the studies know of it. While there are no
  // figures the counts fall back to 0, and spread(0) asks for no hands. The study stays undefined
  // until there is one, and error is left out when it is empty.
  const recordOf = ({ id, status, error, figures, review, milestones }: StoredSession): ServerSessionRecord => {
    const studied = studies.studyOf(id);
    return {
      _id: id,
      playedHands: hands.playedAt(id, spread(figures?.noHands ?? 0)),
      status,
      ...(error && { error }),
      noHands: figures?.noHands ?? 0,
      skippedHands: figures?.skippedHands ?? 0,
      totalVpipHands: figures?.totalVpipHands ?? 0,
      vpipHands: figures?.vpipHands ?? 0,
      study: studied && { status: studied.status, counts: studied.counts },
      analysis: review,
      milestones,
    };
  };

  const endpoints: Endpoints = {
    ...sessionTitleEndpoints,
    'POST /v1/sessions': forUser(({ user, body: { files } }) => {
      const isFile = (file: unknown): file is SessionUploadFile =>
        typeof file === 'object' && file !== null && 'fileName' in file && typeof file.fileName === 'string';
      // One bad entry refuses the whole request, and this happens before the first session is
      // added, so no part of a refused upload is left behind.
      if (!Array.isArray(files) || files.length === 0 || !files.every(isFile)) {
        return refuse(400, 'A session needs a file with a name');
      }
      // Each file becomes a session of its own. The answer keeps the order of the files, so the
      // caller can match ids and urls to them by place.
      const data = files.map(file => {
        const id = sessions.add(user.id, file);
        return { _id: id, url: storage.receive(content => uploads.take(id, content)).url };
      });
      return { status: 'success', data };
    }),
    'GET /v1/sessions/:id': forSession(session => ({ status: 'success', fileUpload: recordOf(session) })),
    'PATCH /v1/sessions/:id': forSession((session, { body: { villainProfiles } }) => {
      // The second test is for null, whose typeof is 'object' too.
      if (typeof villainProfiles !== 'object' || !villainProfiles) return refuse(400, 'There are no villainProfiles');
      sessions.keepProfiles(session.id, villainProfiles);
      return { status: 'success' };
    }),
    'PUT /v1/sessions/:id/upload': forSession(async (session, { file }) => {
      if (!file) return refuse(400, 'There is no text to read');
      const isWanted = await uploads.take(session.id, file);
      return isWanted ? { status: 'success' } : refuse(409, 'This session has its file already', 'FILE_EXISTS');
    }),
    'GET /v1/sessions/:id/hands': forSession(async ({ id, figures }, { query }) => {
      // A missing size becomes 0 and a word becomes NaN, and both fall through to the largest
      // page. A size of 5000 is cut to 1000, and -3 is raised to 1.
      const size = Math.min(LARGEST_PAGE, Math.max(1, Number(query.get('pageSize')) || LARGEST_PAGE));
      const page = Math.max(1, Number(query.get('pageNumber')) || 1);
      const count = figures?.noHands ?? 0;
      // With 250 hands and a size of 120, page 2 runs from place 120 up to 240, in lots of 100 and
      // 20, and there are 3 pages. Page 4 would start at 360, beyond the end, so the loop doesn't
      // run and the page is empty.
      const end = Math.min(count, size * page);
      const pageData: ServerHandInShort[] = [];
      for (let first = size * (page - 1); first < end; first += HANDS_AT_ONCE) {
        pageData.push(...hands.inSession(id, first, Math.min(HANDS_AT_ONCE, end - first)));
        await letOthersRun(); // each may have a long analysis
      }
      return { data: { pageData, totalPages: Math.ceil(count / size) } };
    }),
    'POST /v1/sessions/:id/study': forSession(session =>
      session.status === 'processed' ? studies.start(session.id) : refuseStudy(session),
    ),
    'GET /v1/sessions/:id/study': forSession(
      session => studies.watch(session.id) ?? refuse(404, 'The study of this session has not begun', 'NO_STUDY'),
    ),
    'DELETE /v1/sessions/:id/study': forSession(({ id }) => {
      studies.withdraw(id);
      return { status: 'success' };
    }),
  };

  return {
    endpoints,
    judgeReview: studies.reviewAgain,
    async stop() {
      studies.stop();
      await uploads.stop();
    },
  };
}

/** The places of some hands, from the first on. */
const spread = (count: number) => {
  // 100 hands give the places 0, 12, 25, 37, 50, 62, 75 and 87, spread over the whole session.
  // With 8 hands or fewer each place appears once, and with none the list is empty.
  const length = Math.min(count, NAMED_HANDS);
  return Array.from({ length }, (_, i) => Math.floor((i * count) / length));
};

/**
 * Called only for a session that isn't processed. The codes let the caller tell a file that failed
 * from one that is still to be read. The first case relies on an error text being stored together
 * with the status 'error'.
 */
function refuseStudy({ status, error }: StoredSession) {
  if (status === 'error') return refuse(409, error!, 'SESSION_UNREADABLE');
  return refuse(409, 'The hands of this session are not read yet', 'SESSION_NOT_READ');
}
