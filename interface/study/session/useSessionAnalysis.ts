/*
 * Keeps the analysis of one session or sitting in a store and lets a component read it. Following
 * it attaches listeners to the bridge and loads what is stored; starting an analysis sends the
 * request and takes over from a load that still waits. Both go through `latest`, so only the
 * newest of them may write its answers. The changes made here run through `change`, which also
 * passes new key moments to the replay store.
 */
import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { createLatest } from '../../kit/latest';
import { replayStore } from '../../table';
import { type Milestone, NO_ANALYSIS, SESSION_EVENTS, type SessionAnalysisState } from './sessionAnalysis';

/** The remote analysis of a session or sitting: what is stored of it, what comes, and how to start one. */
export function useSessionAnalysis(id: number | null, { isSitting = false } = {}) {
  // Another `id` or `isSitting` gives a new store and a new `follow`, which makes the effect below
  // stop the old listeners before it attaches new ones.
  const { store, follow, startAnalysis } = useMemo(() => createSessionAnalysis(id, isSitting), [id, isSitting]);
  useEffect(follow, [follow]);
  return { ...useStore(store), startAnalysis };
}

/** What the bridge answers, as far as this needs it. */
type Container = number | { kind: 'sitting'; id: number };
type Calls = {
  isSessionAnalyzed: (container: Container) => Promise<{ success?: boolean; isAnalyzed?: boolean } | null>;
  getMilestones: (container: Container) => Promise<{ success?: boolean; milestones?: Milestone[] } | null>;
  getSessionAnalysis: (container: Container) => Promise<{ success?: boolean; analysis?: object | null } | null>;
  analyzeSession: (id: number) => Promise<Started | null>;
  analyzeSitting: (id: number) => Promise<Started | null>;
};
type Started = { success?: boolean; handCount?: number; error?: string; code?: string | null };
type Listen = (channel: string, listener: (event: { localSessionId?: number }) => void) => () => void;

/**
 * These are logged only. The state stays as it is, so one failed hand doesn't end the analysis.
 */
const FAILURES = {
  'analysis:handError': 'Hand analysis error:',
  'analysis:milestoneError': 'Milestone generation error:',
};

/** Each session has a state of its own, so nothing that comes late is ever shown for another one. */
export function createSessionAnalysis(id: number | null, isSitting: boolean) {
  const store = createStore<SessionAnalysisState>(() => NO_ANALYSIS);
  const latest = createLatest(); // what was stored says nothing any more once an analysis is started
  // Read from the window at each use, so a store can be created before the bridge is there.
  const calls = () => window.ostelvan.analysis as unknown as Calls;

  const change = (next: (state: SessionAnalysisState) => SessionAnalysisState) => {
    // Taken before the change, because comparing the two arrays by reference is what shows whether
    // the replay store needs an update.
    const { milestones } = store.getState();
    store.setState(next);
    // The list of hands and the timeline show the key moments, too.
    if (store.getState().milestones !== milestones) replayStore.getState().setMilestones(store.getState().milestones);
  };

  async function load(container: Container) {
    const isWanted = latest.begin();
    // Asks `isWanted` at each write rather than once, since an analysis may be started, or the
    // session left, between two answers.
    const tell = (known: Partial<SessionAnalysisState>) => isWanted() && change(state => ({ ...state, ...known }));
    const { isSessionAnalyzed, getMilestones, getSessionAnalysis } = calls();
    try {
      // The three calls run one after the other, and each answer is shown as it comes. If one
      // throws, the rest are not asked, and what was already told stays.
      const analyzed = await isSessionAnalyzed(container);
      if (analyzed?.success && analyzed.isAnalyzed) tell({ isAnalyzed: true, status: 'complete' });
      const moments = await getMilestones(container);
      if (moments?.success && moments.milestones?.length) tell({ milestones: moments.milestones });
      const review = await getSessionAnalysis(container);
      if (review?.success && review.analysis) tell({ sessionAnalysis: review.analysis });
    } catch (error) {
      console.error('Error loading session analysis state:', error);
    }
  }

  /** Keeps the state true until the function that it gives is called. */
  function follow() {
    if (id === null) return;
    const listen = window.ostelvan.on as unknown as Listen;
    const hear = (channel: string, act: (event: never) => void) =>
      listen(channel, event => {
        // All sessions share the channels. An event without a session id is dropped here, too.
        if (event.localSessionId === id) act(event as never);
      });
    const stops = [
      ...Object.entries(SESSION_EVENTS).map(([channel, next]) =>
        hear(channel, event => change(state => next(state, event))),
      ),
      ...Object.entries(FAILURES).map(([channel, message]) => hear(channel, event => console.error(message, event))),
    ];
    // Started after the listeners are attached, so events that come while it waits are heard.
    void load(isSitting ? { kind: 'sitting', id } : id);
    return () => {
      // Takes the right to write from a load or start that still waits. The store itself keeps
      // what it holds.
      latest.drop();
      for (const stop of stops) stop();
    };
  }

  async function startAnalysis() {
    if (id === null) return;
    // From here on a load that still waits can't overwrite the new run with what was stored.
    const isWanted = latest.begin();
    // Clears progress, hands, moments and errors but keeps the review of an earlier analysis.
    // Moments already gathered give way to the empty list, which `change` passes to the replay
    // store as well.
    change(({ isAnalyzed, sessionAnalysis }) => ({ ...NO_ANALYSIS, isAnalyzed, sessionAnalysis, status: 'uploading' }));
    const { analyzeSession, analyzeSitting } = calls();
    // A rejected call becomes an answer without `success`, so it takes the same way as a refusal.
    // So does a null answer, which ends as 'Analysis failed' with no code.
    const answer = await (isSitting ? analyzeSitting : analyzeSession)(id).catch(
      (error: unknown): Started => ({ error: error instanceof Error ? error.message : '' }),
    );
    if (!isWanted()) return;
    // Works on the state at the time of the answer, so hands heard while waiting are kept.
    change(state =>
      answer?.success
        ? { ...state, status: 'analyzing', progress: { ...state.progress, total: answer.handCount ?? 0 } }
        : { ...state, status: 'error', error: answer?.error || 'Analysis failed', errorCode: answer?.code ?? null },
    );
  }

  return { store, follow, startAnalysis };
}
