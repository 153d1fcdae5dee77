import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { createLatest } from '../../kit/latest';
import { replayStore } from '../../table';
import { type Milestone, NO_ANALYSIS, SESSION_EVENTS, type SessionAnalysisState } from './sessionAnalysis';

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

const FAILED_EVENTS = {
  'analysis:handError': 'Hand analysis error:',
  'analysis:milestoneError': 'Milestone generation error:',
};

/** The remote analysis of a session or sitting: what is stored of it, what comes, and how to start one. */
export function useSessionAnalysis(id: number | null, { isSitting = false } = {}) {
  const [state, setState] = useState(NO_ANALYSIS);
  // An answer about the session before may still be on its way.
  const latest = useRef(createLatest()).current;
  const container = useMemo<Container | null>(
    () => (id === null ? null : isSitting ? { kind: 'sitting', id } : id),
    [id, isSitting],
  );

  useEffect(() => {
    const isWanted = latest.begin();
    setState(NO_ANALYSIS);
    if (container !== null) {
      void readStored(container, change => {
        if (isWanted()) setState(known => withMilestonesShown({ ...known, ...change }, known));
      });
    }
    return () => latest.drop();
  }, [container, latest]);

  useEffect(() => {
    if (id === null) return;
    const listen = window.ostelvan.on as unknown as Listen;
    const changes = Object.entries(SESSION_EVENTS).map(([channel, change]) =>
      listen(channel, event => {
        if (event.localSessionId === id) setState(known => withMilestonesShown(change(known, event as never), known));
      }),
    );
    const failures = Object.entries(FAILED_EVENTS).map(([channel, message]) =>
      listen(channel, event => {
        if (event.localSessionId === id) console.error(message, event);
      }),
    );
    return () => {
      for (const stop of [...changes, ...failures]) stop();
    };
  }, [id]);

  const startAnalysis = useCallback(async () => {
    if (id === null) return;
    const isWanted = latest.begin();
    replayStore.getState().setMilestones([]);
    setState(({ isAnalyzed, sessionAnalysis }) => ({
      ...NO_ANALYSIS,
      isAnalyzed,
      sessionAnalysis,
      status: 'uploading',
    }));
    const { analyzeSession, analyzeSitting } = calls();
    const answer = await (isSitting ? analyzeSitting : analyzeSession)(id).catch(
      (error: unknown): Started => ({
        error: error instanceof Error ? error.message : '',
      }),
    );
    if (!isWanted()) return;
    setState(known =>
      answer?.success
        ? { ...known, status: 'analyzing', progress: { ...known.progress, total: answer.handCount ?? 0 } }
        : { ...known, status: 'error', error: answer?.error || 'Analysis failed', errorCode: answer?.code ?? null },
    );
  }, [id, isSitting, latest]);

  return { ...state, startAnalysis };
}

const calls = () => window.ostelvan.analysis as unknown as Calls;

async function readStored(container: Container, tell: (change: Partial<SessionAnalysisState>) => void) {
  const { isSessionAnalyzed, getMilestones, getSessionAnalysis } = calls();
  try {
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

/** The list of hands and the timeline show the key moments, too. */
function withMilestonesShown(next: SessionAnalysisState, before: SessionAnalysisState): SessionAnalysisState {
  if (next.milestones !== before.milestones) replayStore.getState().setMilestones(next.milestones);
  return next;
}
