/*
 * Starts, resumes, keeps alive and ends a session, writing each outcome to the shared store.
 * Starting and resuming both lead to `enter`, which replaces the session's state, updates the id
 * stored for a restart and orders seeds. The end may come from `endSession`, a forced finalize, a
 * heartbeat answered with 409, or a final summary. Seed orders, heartbeats, finalizing and polling
 * remember the session id before they wait and compare it afterwards, so a late answer does not
 * overwrite the session that came next.
 */
import type { DrillPlaySessionConfig } from '../../../bridge/service';
import { keepEqual } from '../../kit/keepEqual';
import { readLocal } from '../../kit/localStore';
import { apiClient } from '../../service';
import { STUDY_PIPELINE } from '../grading/studyReveal';
import type { GetSession } from './drillSessionStore';
import { normalizeDrillSession, type SessionReply, summaryIn } from './readSession';
import {
  ANSWERED_WITHIN_MS,
  isTimeout,
  isTransient,
  messageOf,
  NO_SESSION,
  NO_WHISPERS,
  type SetSession,
  statusOf,
} from './sessionState';
import { getStoredDrillSessionId, storeDrillSessionId } from './storedSession';

/** Set by hand to have every hand studied anew. */
const DRILL_STUDY_FORCE_KEY = 'ov_drill_study_force';

const SEEDS_AHEAD = 2;
const ENDED_WITHIN_MS = 60_000;
const SUMMED_UP_WITHIN_MS = 20_000;
const timeout = ANSWERED_WITHIN_MS;

/** From the start of a session to its end. */
export function createSessionCourse(set: SetSession, get: GetSession) {
  // The id is read at each call and not checked, so callers return early when there is no session.
  const path = () => `/v1/drill-play/sessions/${encodeURIComponent(get().sessionId!)}` as const;

  /** `wishes`: the session is new. A whisper ends with its session, and so do the grades of its hands. */
  function enter(reply: SessionReply, wishes: DrillPlaySessionConfig | null = null): string | null {
    const session = normalizeDrillSession(reply);
    const { sessionId, config, status } = session;
    // The pipeline belongs to the request and is not kept in the config. The other wishes lie over
    // the service's config, even those that are null.
    const { analysisPipeline: _, ...own } = wishes ?? {};
    // Resuming the session that is already held keeps its whispers and reveals.
    const isOther = wishes !== null || sessionId !== get().sessionId;
    set({
      ...session,
      config: wishes ? { ...config, ...own } : config,
      error: null,
      pendingHandCount: 0,
      prefetchInFlight: false,
      ...(isOther && { ...NO_WHISPERS, studyReveals: NO_SESSION.studyReveals }),
    });
    if (sessionId && status === 'active') storeDrillSessionId(sessionId);
    else if (sessionId === getStoredDrillSessionId()) storeDrillSessionId(null); // there is nothing to go on with
    // Has to follow `set`, because `prefetchSeeds` does nothing unless the store holds an active
    // session.
    void get().prefetchSeeds(SEEDS_AHEAD);
    return sessionId;
  }

  const hasEnded = () =>
    apiClient.get(path(), { timeout }).then(
      ({ data }) => normalizeDrillSession(data).status === 'ended',
      () => false, // the next heartbeat asks again
    );

  return {
    /** The session that is held stays as it is until the new one is there. */
    async startSession(wishes: DrillPlaySessionConfig): Promise<string | null> {
      const { status } = get();
      set({ status: 'starting', error: null });
      try {
        const isForced = readLocal(DRILL_STUDY_FORCE_KEY) === '1';
        const analysisPipeline = isForced ? STUDY_PIPELINE.forced : STUDY_PIPELINE.study;
        // The pipeline comes after the wishes and so outranks one given there.
        const { data } = await apiClient.post('/v1/drill-play/sessions', { ...wishes, analysisPipeline }, { timeout });
        return enter(data, wishes);
      } catch (error) {
        // A failed start gives back the earlier status, so an active session plays on. An earlier
        // 'starting' becomes 'idle', or the store would stay stuck in it.
        set({
          status: status === 'starting' ? 'idle' : status,
          error: messageOf(error, 'Failed to start drill session'),
        });
        throw error;
      }
    },

    async resumeSession(sessionId: string | null): Promise<string | null> {
      if (!sessionId) return null;
      set({ status: 'starting', error: null });
      try {
        const { data } = await apiClient.get(`/v1/drill-play/sessions/${encodeURIComponent(sessionId)}`, { timeout });
        return enter(data);
      } catch (error) {
        // A service that doesn't answer may still have the hand in which the player was.
        if (!isTransient(error)) storeDrillSessionId(null);
        // Unlike a failed start, this lets go of the session that was held.
        set({ ...NO_SESSION, error: messageOf(error, 'Failed to resume drill session') });
        return null;
      }
    },

    async prefetchSeeds(n = 1) {
      const { sessionId, status, prefetchInFlight } = get();
      // Only one order runs at a time; a second call gets null at once.
      if (!sessionId || status !== 'active' || prefetchInFlight) return null;
      set({ prefetchInFlight: true });
      const isOpen = () => get().sessionId === sessionId;
      try {
        const { data } = await apiClient.post(`${path()}/prefetch-seeds`, { n }, { timeout });
        if (isOpen() && typeof data?.pendingSeedCount === 'number') set({ pendingHandCount: data.pendingSeedCount });
        return data ?? {};
      } catch (error) {
        console.warn('[drillSessionStore] prefetchSeeds failed:', messageOf(error, ''));
        return null;
      } finally {
        // The flag is cleared only for the session that set it, since another one may have an
        // order of its own under way.
        if (isOpen()) set({ prefetchInFlight: false });
      }
    },

    async heartbeat() {
      const { sessionId, status } = get();
      if (!sessionId || status !== 'active') return;
      try {
        await apiClient.post(`${path()}/heartbeat`, undefined, { timeout });
        if (get().sessionId === sessionId) set({ lastHeartbeatAt: Date.now() });
      } catch (error) {
        // The computer may have slept for longer than a session waits.
        const isOver = statusOf(error) === 409 && (await hasEnded());
        // Checked after both requests, before the stored id or the state is touched.
        if (get().sessionId !== sessionId) return;
        if (isOver) storeDrillSessionId(null);
        // A 409 alone does not end the session: `hasEnded` must confirm it. Otherwise the status
        // stays active and the heartbeats go on.
        set(isOver ? { status: 'ended', ...NO_WHISPERS } : { error: messageOf(error, 'Heartbeat failed') });
      }
    },

    async endSession(reason: 'ended' | 'disconnect' = 'ended') {
      if (!get().sessionId) return null;
      // `isSessionOver` counts 'ending' as over, so `keepSession` stops the heartbeats and begins
      // to poll the summary. The return to 'active' after a failure starts them again.
      set({ status: 'ending', error: null });
      try {
        const { data } = await apiClient.post(`${path()}/end`, { reason }, { timeout: ENDED_WITHIN_MS });
        storeDrillSessionId(null);
        set(({ summary }) => ({ status: data?.status ?? 'ended', summary: data?.summary ?? summary, ...NO_WHISPERS }));
        return data ?? {};
      } catch (error) {
        // A timeout is taken as the end, yet the error is still thrown to the caller.
        if (isTimeout(error)) {
          storeDrillSessionId(null);
          set({ status: 'ended', ...NO_WHISPERS });
        } else {
          set({ status: 'active', error: messageOf(error, 'Failed to end session') });
        }
        throw error;
      }
    },

    async forceFinalize() {
      const { sessionId } = get();
      if (!sessionId) return null;
      try {
        const { data } = await apiClient.post(`${path()}/force-finalize`, {}, { timeout: ENDED_WITHIN_MS });
        const summary = data?.summary ?? null;
        if (get().sessionId !== sessionId) return summary; // the player has begun another one
        storeDrillSessionId(null);
        set({ status: 'ended', summary, error: null, ...NO_WHISPERS });
        return summary;
      } catch (error) {
        // The status stays untouched, and `endAndReview` relies on that to see whether the session
        // still runs.
        if (get().sessionId === sessionId) set({ error: messageOf(error, 'Failed to finalize session') });
        throw error;
      }
    },

    async pollSummary() {
      const { sessionId } = get();
      if (!sessionId) return null;
      // While a start or resume is under way, a final summary of the old session must not turn
      // 'starting' into 'ended'.
      const isOpen = () => get().sessionId === sessionId && get().status !== 'starting';
      try {
        const { data } = await apiClient.get(`${path()}/summary`, { timeout: SUMMED_UP_WITHIN_MS });
        if (!isOpen()) return null;
        const summary = keepEqual(get().summary, summaryIn(data));
        const isFinal = summary?.status === 'ready' || summary?.status === 'failed';
        set({ summary, ...(isFinal && { status: 'ended', ...NO_WHISPERS }) });
        return summary;
      } catch (error) {
        // A timeout stays silent, since `keepSession` polls again.
        if (isOpen() && !isTimeout(error)) set({ error: messageOf(error, 'Failed to load summary') });
        return null;
      }
    },

    reset() {
      storeDrillSessionId(null);
      set(NO_SESSION);
    },
  };
}
