import { useEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { HandNews, HandOrigin } from '../../bridge/requests/analysis';
import type { AnalysisStatus } from '../../bridge/rows';
import { createLatest } from '../kit/latest';
import { readAnalysisRow, useReplayStore } from '../replay';
import {
  beginHandAnalysis,
  HAND_ANALYSIS_EVENTS,
  type HandAnalysisState,
  hearHandNews,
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
  useAnalyzingMark(handId, state.status);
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

/** Lets the hand on the table say that it is being analysed, as its row in the database does. */
function useAnalyzingMark(handId: number | null, status: HandAnalysisState['status']) {
  const replay = useReplayStore();
  const isRunning = !['idle', 'complete', 'error'].includes(status);
  useEffect(() => {
    if (!isRunning) return;
    const mark = (isMeant: (status: AnalysisStatus | null | undefined) => boolean, analysis_status: AnalysisStatus) => {
      const { hand, replaceHand } = replay.getState();
      if (hand?.id === handId && isMeant(hand?.analysis_status)) replaceHand({ ...hand, analysis_status });
    };
    mark(known => known !== 'complete', 'analyzing');
    return () => mark(known => known === 'analyzing', 'pending');
  }, [replay, handId, isRunning]);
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
    const { getHandNews, isHandAnalyzed, getAnalysis } = window.ostelvan.analysis;
    try {
      const { news } = await getHandNews(id);
      if (!isWanted()) return;
      if (news.length > 0) {
        const begun = { ...NO_HAND_ANALYSIS, ...beginHandAnalysis(news[0]!.atMs) };
        return store.setState(news.reduce(hearHandNews, begun));
      }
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
          store.setState(hearHandNews(store.getState(), { channel, event, atMs: Date.now() } as HandNews));
          const mark = TIMING_MARKS[channel as keyof typeof TIMING_MARKS];
          if (mark) markStudyTiming(handId, mark);
        }),
      );
      stops.push(
        window.ostelvan.on('analysis:decisionAdvice', event => {
          if (event.localHandId === handId) console.log('Decision advice received:', event);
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
