/*
 * Keeps sessions and their studied hands in SQL tables, through statements that are prepared once
 * when the storage is opened. A session first moves from its upload through reading to its
 * figures; its study then has a status of its own, and so has each studied hand. Conditions in the
 * statements guard several of these moves, and the number of changed rows tells whether one took
 * place. Ids are numbers in the tables and strings for callers.
 */
import type {
  SessionMilestone,
  SessionReview,
  SessionStudy,
  SessionUploadFile,
  StudiedHand,
  StudyCounts,
} from '../../bridge/service';
import type { State } from '../ground/state';
import type { SessionFigures } from './readSession';

export type SessionStorage = ReturnType<typeof openSessionStorage>;

export type StoredSession = {
  id: string;
  userId: string;
  status: 'uploaded' | 'processing' | 'processed' | 'error';
  error: string | null;
  /** The uploaded file, until it is read. */
  upload: string | null;
  /**
   * Null until a reading succeeds; one that ends with an error leaves it null.
   */
  figures: SessionFigures | null;
  /** Null before the first start. */
  studyStatus: SessionStudy['status'] | null;
  /**
   * Null as well after a study that ended although its review failed.
   */
  review: SessionReview | null;
  milestones: SessionMilestone[];
};
/**
 * A row as it is stored: figures, review and milestones are JSON text here, which `session`
 * parses.
 */
type SessionRow = {
  id: number;
  user_id: string;
  status: StoredSession['status'];
  error: string | null;
  upload: string | null;
  figures: string | null;
  study_status: StoredSession['studyStatus'];
  review: string | null;
  milestones: string | null;
};
type StudiedHandRow = { hand_id: number; status: StudiedHand['status']; phase: StudiedHand['phase'] | null };

/** The uploaded sessions, and how far the study of each of their hands is. */
export function openSessionStorage(state: State) {
  const insert = state.prepare('INSERT INTO sessions (user_id, file) VALUES (?, ?)');
  const read = state.prepare<[id: string], SessionRow>('SELECT * FROM sessions WHERE id = ?');
  const writeProfiles = state.prepare('UPDATE sessions SET villain_profiles = ? WHERE id = ?');
  // The condition on the status lets one upload win: the first moves the session to 'processing',
  // and a second one then changes no row. After a failed reading the session can take a file
  // again, which clears the old error.
  const beginReading = state.prepare(`
    UPDATE sessions SET status = 'processing', upload = ?, error = NULL WHERE id = ? AND status IN ('uploaded', 'error')
  `);
  const endReading = state.prepare(
    'UPDATE sessions SET status = ?, error = ?, figures = ?, upload = NULL WHERE id = ?',
  );
  // A session in 'processing' still has its upload, since only the end of reading clears it, so an
  // interrupted reading can start over from here.
  const readUnread = state.prepare<[], { id: number; upload: string }>(
    "SELECT id, upload FROM sessions WHERE status = 'processing' ORDER BY id",
  );
  const removeHands = state.prepare('DELETE FROM studied_hands WHERE session_id = ?');
  const insertHand = state.prepare('INSERT INTO studied_hands (hand_id, session_id) VALUES (?, ?)');
  const beginStudy = state.prepare("UPDATE sessions SET study_status = 'running', study_asked_ms = ? WHERE id = ?");
  const retryFailed = state.prepare(
    "UPDATE studied_hands SET status = 'queued', phase = NULL WHERE session_id = ? AND status = 'failed'",
  );
  // With null for the session, coalesce compares session_id with itself, so the hands of all
  // sessions match. A hand that is 'ready' but still 'scored' or 'narrating' was cut short before
  // its comments were complete, so it is queued too.
  const queueAgain = state.prepare<[sessionId: string | null]>(`
    UPDATE studied_hands SET status = 'queued', phase = NULL
    WHERE (status = 'running' OR phase IN ('scored', 'narrating')) AND session_id = coalesce(?, session_id)
  `);
  const readRunning = state.prepare<[], { id: number }>("SELECT id FROM sessions WHERE study_status = 'running'");
  // Choosing and marking are one statement, so two workers can't get the same hand. `id IS ?` is 1
  // for the preferred session and 0 for others, hence DESC; with null it is 0 throughout and the
  // time of asking decides. If session 1 was asked for at 1000 and session 2 at 2000, session 1
  // goes first unless 2 is preferred.
  const takeHand = state.prepare<[preferredId: string | null], { hand_id: number; session_id: number }>(`
    UPDATE studied_hands SET status = 'running' WHERE hand_id = (
      SELECT hand_id FROM sessions JOIN studied_hands ON session_id = id
      WHERE study_status = 'running' AND studied_hands.status = 'queued'
      ORDER BY id IS ? DESC, study_asked_ms, hand_id LIMIT 1
    ) RETURNING hand_id, session_id
  `);
  const writeHand = state.prepare('UPDATE studied_hands SET status = ?, phase = ? WHERE hand_id = ?');
  const readHands = state.prepare<[sessionId: string], StudiedHandRow>(
    'SELECT hand_id, status, phase FROM studied_hands WHERE session_id = ? ORDER BY hand_id',
  );
  const readSessionOf = state
    .prepare<[handId: string], number>('SELECT session_id FROM studied_hands WHERE hand_id = ?')
    .pluck();
  const countHands = state.prepare<[sessionId: string], StudyCounts>(`
    SELECT count(*) AS total, count(*) FILTER (WHERE status = 'ready') AS ready,
      count(*) FILTER (WHERE status = 'failed') AS failed, count(*) FILTER (WHERE status = 'unsupported') AS unsupported
    FROM studied_hands WHERE session_id = ?
  `);
  // Stricter than the counts: a hand in 'narrating' is already counted as ready, but still keeps
  // its study from ending.
  const readUnfinished = state.prepare<[sessionId: string], { hand_id: number }>(`
    SELECT hand_id FROM studied_hands
    WHERE session_id = ? AND (status IN ('queued', 'running') OR phase IN ('scored', 'narrating')) LIMIT 1
  `);
  // A study that is done keeps its status and its review.
  const withdrawStudy = state.prepare(
    "UPDATE sessions SET study_status = NULL WHERE id = ? AND study_status = 'running'",
  );
  // Has no condition on the status, so callers check first that the study is still running or, for
  // a new review, done.
  const endStudy = state.prepare("UPDATE sessions SET study_status = 'done', review = ?, milestones = ? WHERE id = ?");

  const session = (id: string): StoredSession | null => {
    const row = read.get(id);
    if (!row) return null;
    return {
      id: String(row.id),
      userId: row.user_id,
      status: row.status,
      error: row.error,
      upload: row.upload,
      figures: row.figures ? JSON.parse(row.figures) : null,
      studyStatus: row.study_status,
      review: row.review ? JSON.parse(row.review) : null,
      milestones: row.milestones ? JSON.parse(row.milestones) : [],
    };
  };

  return {
    add: (userId: string, file: SessionUploadFile): string =>
      String(insert.run(userId, JSON.stringify(file)).lastInsertRowid),
    session,
    /** Null for a session of somebody else, too. */
    sessionOf(userId: string, id: string): StoredSession | null {
      const found = session(id);
      return found?.userId === userId ? found : null;
    },
    keepProfiles: (id: string, profiles: object) => void writeProfiles.run(JSON.stringify(profiles), id),

    /** False for a session that has its file already. */
    beginReading: (id: string, upload: string): boolean => beginReading.run(upload, id).changes > 0,
    unread: () => readUnread.all().map(({ id, upload }) => ({ id: String(id), upload })),
    // Either outcome writes null over the other's column and drops the upload.
    endReading: (id: string, end: { figures: SessionFigures } | { error: string }) =>
      'figures' in end
        ? void endReading.run('processed', null, JSON.stringify(end.figures), id)
        : void endReading.run('error', end.error, null, id),
    addStudied: (id: string, handId: string) => void insertHand.run(handId, id),
    removeStudied: (id: string) => void removeHands.run(id),

    /** Hands whose solve has failed get another chance. Everything else that is finished stays so. */
    beginStudy: state.transaction((id: string) => {
      retryFailed.run(id);
      // The time is set anew at each start, so a study that is started again queues behind those
      // asked for earlier.
      beginStudy.run(Date.now(), id);
    }),
    /** The next hand to study, which is now running: of the preferred session, else of the one that has waited longest. */
    takeHand(preferredId: string | null) {
      const row = takeHand.get(preferredId);
      return row ? { handId: String(row.hand_id), sessionId: String(row.session_id) } : null;
    },
    markHand: ({ handId, status, phase }: Required<StudiedHand>) => void writeHand.run(status, phase, handId),
    // A hand that has no phase yet comes without the key, not with a null.
    studiedHands: (id: string): StudiedHand[] =>
      readHands.all(id).map(({ hand_id, status, phase }) => ({
        handId: String(hand_id),
        status,
        ...(phase && { phase }),
      })),
    sessionOfStudied: (handId: string): string | null => readSessionOf.get(handId)?.toString() ?? null,
    counts: (id: string): StudyCounts => countHands.get(id)!,
    hasUnfinished: (id: string) => readUnfinished.get(id) !== undefined,
    /**
     * For the start of the service: the studies that its last run left. Hands in the middle of theirs begin again, and are soon
     * there, since their solves are stored.
     */
    interruptedStudies(): string[] {
      // Must come before workers take hands: one left in 'running' by the last run would otherwise
      // never be taken, as only queued hands are.
      queueAgain.run(null);
      return readRunning.all().map(({ id }) => String(id));
    },
    /** Nobody wants the rest of it. It can be started again. */
    withdrawStudy: state.transaction((id: string) => {
      // The hands go back to the queue but stay there, since `takeHand` passes over sessions whose
      // study isn't running.
      if (withdrawStudy.run(id).changes > 0) queueAgain.run(id);
    }),
    /** Without a review the end is the same. */
    endStudy: (id: string, review: SessionReview | null, milestones: SessionMilestone[]) =>
      void endStudy.run(review && JSON.stringify(review), JSON.stringify(milestones), id),
  };
}
