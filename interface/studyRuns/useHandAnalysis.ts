import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { HandOrigin } from '../../bridge/requests/analysis';
import { createLatest } from '../kit/latest';
import { readAnalysisRow } from '../replay';
import {
  beginHandAnalysis,
  HAND_ANALYSIS_EVENTS,
  type HandAnalysisState,
  liveHandAnalysis,
  NO_HAND_ANALYSIS,
} from './handAnalysis';
import { markStudyTiming, startStudyTiming } from './studyTimings';

/** The analysis of a stored hand by the service: what is there of it, how far it is, and how to start one. */
export function useHandAnalysis(handId: number | null) {
  const { store, follow, startAnalysis } = useMemo(() => createHandAnalysis(handId), [handId]);
  useEffect(follow, [follow]);
  const state = useStore(store);
  const { analysis, liveComments, narrationStartedAt, studySteps } = state;
  // biome-ignore lint/correctness/useExhaustiveDependencies: of the state, it reads only these
  const live = useMemo(
    () => liveHandAnalysis(state),
    [analysis, liveComments, narrationStartedAt, studySteps?.scoredAt],
  );
  const { status, error, isAnalyzed, streamingAnalysis, modelReasoning, remoteHandId } = state;
  return {
    status,
    analysis: live,
    error,
    startAnalysis,
    isAnalyzed,
    streamingAnalysis,
    modelReasoning,
    remoteHandId,
    studySteps,
  };
}

/** When the player sees something new. */
const TIMING_MARKS = {
  'analysis:studyStarted': 'studyStarted',
  'analysis:studyComment': 'firstCommentReceived',
  'analysis:complete': 'graded',
} as const;

/** Each hand has a state of its own, so nothing that comes late is ever shown for another one. */
export function createHandAnalysis(handId: number | null) {
  const store = createStore<HandAnalysisState>(() => NO_HAND_ANALYSIS);
  const stored = createLatest(); // says nothing any more once an analysis is started

  async function load(id: number) {
    const isWanted = stored.begin();
    const { isHandAnalyzed, getAnalysis } = window.ostelvan.analysis;
    try {
      const { isAnalyzed } = await isHandAnalyzed(id);
      if (!isAnalyzed || !isWanted()) return;
      store.setState({ isAnalyzed, status: 'complete' });
      const { analysis } = await getAnalysis(id);
      if (analysis && isWanted()) store.setState({ analysis: readAnalysisRow(analysis) });
    } catch (error) {
      console.error('Error checking hand analysis status:', error);
    }
  }

  return {
    store,

    /** Listens until the function that it gives is called. */
    follow() {
      if (handId === null) return;
      const channels = Object.keys(HAND_ANALYSIS_EVENTS) as (keyof typeof HAND_ANALYSIS_EVENTS)[];
      const stops = channels.map(channel =>
        window.ostelvan.on(channel, (event: HandOrigin) => {
          if (event.localHandId !== handId) return;
          if (channel === 'analysis:complete') stored.drop();
          const hear = HAND_ANALYSIS_EVENTS[channel] as (
            event: HandOrigin,
            state: HandAnalysisState,
          ) => Partial<HandAnalysisState>;
          store.setState(hear(event, store.getState()));
          const mark = TIMING_MARKS[channel as keyof typeof TIMING_MARKS];
          if (mark) markStudyTiming(handId, mark);
        }),
      );
      void load(handId);
      return () => {
        stored.drop();
        for (const stop of stops) stop();
      };
    },

    /** Answers as soon as the hand is on its way. Everything else comes as events. */
    async startAnalysis() {
      if (handId === null) return;
      stored.drop();
      store.setState(beginHandAnalysis());
      startStudyTiming(handId);
      const answer = await window.ostelvan.analysis
        .analyzeHand(handId)
        .catch((error: Error) => ({ success: false as const, error: error.message }));
      if (!answer.success) {
        store.setState({ status: 'error', error: answer.error || 'Analysis failed', studySteps: null });
      }
    },
  };
}
