/*
 * Answers the requests about drill sessions: starting one, playing its table, ending it, and
 * reading its summary or the history. Each request for a session passes through wrappers that
 * check its owner, end it if its player has been away too long and, for requests made while
 * playing, note that he is there. Dealing and acting are left to the play object, and rows are
 * read and written through the storage. A summary is made when somebody asks for it after the end,
 * and is then stored, so later requests get the same one. No timer ends a session: that happens
 * when it is next looked at.
 */
import type { DrillPlaySessionConfig, DrillPlaySummary } from '../../bridge/service';
import { type Call, type Endpoints, forUser, refuse, type UserCall } from '../ground/http';
import type { HandStorage } from '../hands/handStorage';
import { handWishOf } from './dealing';
import type { DrillPlayStorage, StoredDrillSession } from './drillPlayStorage';
import { type HandStudies, TABLE_ID } from './handStudies';
import { NOTHING_FITS, type Play, SESSION_OVER } from './play';
import { figuresOf, summaryOf } from './summary';

type Parts = { storage: DrillPlayStorage; hands: HandStorage; play: Play; studies: HandStudies; prepare: () => void };

/** Who says nothing for so long has gone. */
const ENDS_AFTER_MS = 60 * 60_000;
/**
 * Serves for a session of another user too, so the answer doesn't reveal that it exists.
 */
const NO_SESSION = refuse(404, 'There is no such session');
const MOST_SESSIONS = 100;
const PENDING: DrillPlaySummary = { status: 'pending' };

/** A session that can't be summed up says so itself, and costs the player no other one. It is tried anew whenever somebody asks. */
function summedUp(session: StoredDrillSession, sumUp: () => DrillPlaySummary): DrillPlaySummary {
  try {
    return sumUp();
  } catch (error) {
    console.error(`[LocalService] The practice ${session.id} could not be summed up (non-fatal):`, error);
    return { status: 'failed', error: 'This session could not be summed up. Its hands are kept all the same.' };
  }
}

export function drillPlayEndpoints({ storage, hands, play, studies, prepare }: Parts): Endpoints {
  /** As it is now: one whose player has gone has ended meanwhile. */
  function updated(session: StoredDrillSession): StoredDrillSession {
    const { seenAtMs, endedAtMs } = session;
    const endsAtMs = seenAtMs + ENDS_AFTER_MS;
    // A player last seen at 10:00 whose session is read at 13:00 has a session that ended at
    // 11:00, not at 13:00.
    if (endedAtMs !== null || Date.now() < endsAtMs) return session;
    return end(session, endsAtMs);
  }

  function end(session: StoredDrillSession, atMs: number): StoredDrillSession {
    // The first end stands, so a later call can't move its time.
    if (session.endedAtMs !== null) return session;
    // This also removes the hands that were dealt ahead and are still waiting.
    storage.end(session.id, atMs);
    play.leave(session);
    return { ...session, endedAtMs: atMs };
  }

  /** Pending until the session is over and its last hand is studied. Then it stays as it is. */
  function summaryOfSession(session: StoredDrillSession): DrillPlaySummary {
    if (session.summary) return session.summary;
    const played = storage.handsIn(session.id).filter(({ result }) => result !== null);
    // A hand that is over but not graded yet holds the summary back. One that is graded counts
    // already, even if it isn't put into words.
    if (session.endedAtMs === null || played.some(({ status }) => status === 'over')) return PENDING;
    // Failed hands go into the summary as a number: of five played hands with one failure, four
    // are summed up and a 1 is passed along.
    const graded = played.filter(({ status }) => status !== 'failed');
    return summedUp(session, () => {
      const summary = summaryOf(
        graded.map(({ id }) => hands.hand(id)!),
        played.length - graded.length,
      );
      // Stored as the last step, so if the summing-up throws, nothing is kept and the next request
      // tries again.
      storage.storeSummary(session.id, summary);
      return summary;
    });
  }

  /** A summary fails when the study of its hands has failed, so that study begins anew. */
  function summedUpAgain(session: StoredDrillSession): StoredDrillSession {
    if (session.summary?.status !== 'failed') return session;
    // The stored failure has to go, or it would be answered again instead of a new summary.
    storage.storeSummary(session.id, null);
    for (const hand of storage.handsIn(session.id).filter(({ status }) => status === 'failed')) {
      // Back at this status the hand keeps the summary pending until its study has come far enough
      // or failed again.
      const over = { ...hand, status: 'over' as const };
      storage.storeHand(over);
      studies.start(over, session.userId);
    }
    return { ...session, summary: null };
  }

  /** An endpoint that is about a session of its user. */
  const forSession = <Value>(endpoint: (session: StoredDrillSession, call: UserCall) => Value) =>
    forUser((call: UserCall) => {
      const session = storage.session(call.params.id!);
      // The session is brought up to date first, so the endpoint already sees an end that was due.
      return session?.userId === call.user.id ? endpoint(updated(session), call) : NO_SESSION;
    });

  /** An endpoint that the player calls while he plays, which shows that he is still there. */
  const forPlayer = <Value>(endpoint: (session: StoredDrillSession, call: UserCall) => Value) =>
    forSession((session, call) => {
      // Checked before the time is renewed, so a late heartbeat can't bring an ended session back.
      if (session.endedAtMs !== null) return SESSION_OVER;
      storage.see(session.id);
      return endpoint(session, call);
    });

  const forTable = <Value>(endpoint: (session: StoredDrillSession, call: Call) => Value) =>
    forPlayer((session, call) =>
      call.params.tableId === TABLE_ID ? endpoint(session, call) : refuse(404, 'There is no such table'),
    );

  // The session that play.end answers is the one summed up, since a session without an end would
  // stay pending.
  const finished = async (session: StoredDrillSession) => ({
    status: 'ended' as const,
    summary: summaryOfSession(await play.end(session)),
  });

  return {
    'POST /v1/drill-play/sessions': forUser(async ({ user, body }) => {
      const config = body as DrillPlaySessionConfig;
      // Refused before anything is stored, so a wish that no hand can meet leaves no session
      // behind.
      if (!handWishOf(config)) return NOTHING_FITS;
      prepare();
      const session = storage.addSession(user.id, config);
      return { ...(await play.sessionRecord(session)), summary: null };
    }),
    'GET /v1/drill-play/sessions/:id': forSession(async session => ({
      ...(await play.sessionRecord(session)),
      summary: session.endedAtMs === null ? null : summaryOfSession(session),
    })),
    'POST /v1/drill-play/sessions/:id/prefetch-seeds': forPlayer(async (session, { body: { n } }) => ({
      pendingSeedCount: await play.dealAhead(session, Number(n ?? 1) || 0),
    })),
    'POST /v1/drill-play/sessions/:id/heartbeat': forPlayer(() => {
      prepare();
      return {};
    }),

    'POST /v1/drill-play/sessions/:id/tables/:tableId/act': forTable((session, { body }) => play.act(session, body)),
    'POST /v1/drill-play/sessions/:id/tables/:tableId/next-hand': forTable((session, { body: { coachMode } }) =>
      play.nextHand(session, coachMode),
    ),

    'POST /v1/drill-play/sessions/:id/end': forSession((session, { body: { reason } }) =>
      reason === 'disconnect'
        ? { status: session.endedAtMs === null ? 'active' : 'ended', summary: summaryOfSession(session) }
        : finished(session),
    ),
    'POST /v1/drill-play/sessions/:id/force-finalize': forSession(session => finished(summedUpAgain(session))),
    'GET /v1/drill-play/sessions/:id/summary': forSession(session => ({ summary: summaryOfSession(session) })),

    'GET /v1/drill-play/history': forUser(({ user, query }) => {
      // Without a limit it is 10, 500 becomes 100, 2.7 becomes 2, and a negative number or a word
      // becomes 0.
      const limit = Math.min(MOST_SESSIONS, Math.max(0, Math.floor(Number(query.get('limit') ?? 10)) || 0));
      return {
        sessions: storage
          .playedSessions(user.id, limit)
          .map(updated)
          .map(session => {
            // A session may name one concept, several or none. The single one stands in for a
            // missing list, and below it becomes a list of one, or an empty list if there is none.
            const { conceptId, conceptIds = conceptId } = session.config;
            const played = storage.handsIn(session.id).filter(({ result }) => result !== null);
            // A running session is pending in any case.
            const summary = session.endedAtMs === null ? PENDING : summaryOfSession(session);
            return {
              sessionId: session.id,
              conceptIds: [conceptIds ?? []].flat(),
              totalHandsPlayed: played.length,
              totalHandIds: played.map(({ id }) => id),
              startedAt: session.startedAtMs,
              // How it went so far shows before the session is summed up.
              summary:
                summary.status === 'pending'
                  ? summedUp(session, () => ({ ...summary, ...figuresOf(played.map(({ id }) => hands.hand(id)!)) }))
                  : summary,
            };
          }),
      };
    }),
  };
}
