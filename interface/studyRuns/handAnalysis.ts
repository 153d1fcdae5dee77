/*
 * Computes the state of one hand's analysis from the events told about it, without side effects.
 * `beginHandAnalysis` gives the changes for a new run, and `hearHandNews` looks up the handler of
 * an event's channel and lays the partial state it returns over the old one. Handlers take the
 * time as an argument, so news replayed later keeps its own times. For display, `liveHandAnalysis`
 * joins the finished analysis with the narration and comments kept beside it.
 */
import type { AnalysisEvents, HandNews, HandOrigin } from '../../bridge/requests/analysis';
import type { StudyCommentEvent } from '../../bridge/service';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { applyLiveNarration, type HandAnalysisRecord, mergeStreetComments, readAnalysisRow } from '../replay';
import { applyStudyStep, newStudyProgress, type StudyProgress } from './studyProgress';

/** "llm" while the model writes. */
export type HandAnalysisStatus =
  'idle' | 'parsing' | 'building' | 'snapshots' | 'solving' | 'llm' | 'complete' | 'error';

/** The analysis of one hand, from the first step to the last comment. */
export type HandAnalysisState = {
  status: HandAnalysisStatus;
  /**
   * Null from a new start until the analysis is complete. Until then `liveHandAnalysis` gives null
   * as well, whatever has been streamed.
   */
  analysis: HandAnalysisRecord | null;
  error: string | null;
  /**
   * Neither a new start nor a failure resets this, so it can be true while the status is "error".
   */
  isAnalyzed: boolean;
  /** The service's id of the hand. */
  remoteHandId: string | null;
  /**
   * Null before the first start, and again once the snapshots are generated. Completion and
   * failure leave null as it is, but a later study event creates the steps anew.
   */
  studySteps: StudyProgress | null;
  /** Those that came before the analysis that has them, by the place of the snapshot. */
  liveComments: ReadonlyMap<number, StudyCommentEvent>;
  /**
   * The time of the first `llmStart` since the last start. Completion doesn't clear it, and
   * `liveHandAnalysis` takes any value but null to mean that the narration is running.
   */
  narrationStartedAt: number | null;
  /** What the model has written so far. */
  streamingAnalysis: StreamedAnalysis;
  /**
   * The text is the latest snippet alone: each event replaces it and nothing is appended.
   */
  modelReasoning: { text: string; isThinking: boolean };
};
type StreamedAnalysis = {
  headline: string | null;
  tlDr: string | null;
  handScore: number | null;
  /**
   * The index is the place of the snapshot in the hand; places not written yet are undefined.
   */
  snapshots: (DecisionSnapshot | undefined)[];
};

/**
 * Many states share this object, so it must not be changed in place. `withChunk` copies before it
 * adds anything.
 */
const NOTHING_STREAMED: StreamedAnalysis = { headline: null, tlDr: null, handScore: null, snapshots: [] };

export const NO_HAND_ANALYSIS: HandAnalysisState = {
  status: 'idle',
  analysis: null,
  error: null,
  isAnalyzed: false,
  remoteHandId: null,
  studySteps: null,
  liveComments: new Map(),
  narrationStartedAt: null,
  streamingAnalysis: NOTHING_STREAMED,
  modelReasoning: { text: '', isThinking: false },
};

const THINKING = { text: '', isThinking: true };

/** What a new start changes. What is known of an earlier analysis stays. */
export const beginHandAnalysis = (nowMs = Date.now()): Partial<HandAnalysisState> => ({
  status: 'parsing',
  analysis: null,
  error: null,
  studySteps: newStudyProgress(nowMs),
  liveComments: new Map(),
  narrationStartedAt: null,
  streamingAnalysis: NOTHING_STREAMED,
  modelReasoning: THINKING,
});

/**
 * Keeps the channels whose only argument is an event that names its hand. The others map to
 * `never`, which drops the key, so a handler for them doesn't type-check.
 */
type HandEvents = {
  [Channel in keyof AnalysisEvents as AnalysisEvents[Channel] extends [HandOrigin] ? Channel : never]: (
    event: AnalysisEvents[Channel][0],
    state: HandAnalysisState,
    nowMs: number,
  ) => Partial<HandAnalysisState>;
};

/** What each event of a hand changes. */
export const HAND_ANALYSIS_EVENTS = {
  'analysis:parsingComplete': () => ({ status: 'parsing' }),
  'analysis:handBuilt': () => ({ status: 'building' }),
  'analysis:snapshotsGenerated': () => ({ status: 'snapshots', studySteps: null }),
  'analysis:solverComplete': () => ({ status: 'solving' }),
  'analysis:llmStart': (_, { narrationStartedAt }, nowMs) => ({
    status: 'llm',
    narrationStartedAt: narrationStartedAt ?? nowMs,
    streamingAnalysis: NOTHING_STREAMED,
    modelReasoning: THINKING,
  }),
  'analysis:llmChunk': (chunk, { streamingAnalysis }) => ({ streamingAnalysis: withChunk(streamingAnalysis, chunk) }),
  'analysis:llmReasoning': ({ snippet, isThinking }) => ({
    modelReasoning: { text: snippet || '', isThinking: isThinking !== false },
  }),
  'analysis:studyStep': (step, { studySteps }, nowMs) => ({ studySteps: applyStudyStep(studySteps, step, nowMs) }),
  'analysis:studyStarted': ({ handId, isDecisionPoint, decisionStreet }, { studySteps }, nowMs) => {
    // The study may be heard of before any step was, so the steps are created if need be. An event
    // that isn't a decision point keeps the earlier question, and one without a hand id keeps the
    // earlier id. "TURN" is stored as "turn".
    const progress = studySteps ?? newStudyProgress(nowMs);
    const question = isDecisionPoint ? { street: decisionStreet?.toLowerCase() } : progress.question;
    return { studySteps: { ...progress, handId: handId ?? progress.handId, ...(question && { question }) } };
  },
  'analysis:studyComment': (comment, { liveComments }) => {
    const { snapshotIndex, streetComment } = comment;
    // The index becomes the key of the map, so a string such as "1" is dropped, and so is a
    // comment without text. A second comment for the same snapshot replaces the first.
    if (!Number.isInteger(snapshotIndex) || !streetComment) return {};
    return { liveComments: new Map(liveComments).set(snapshotIndex, comment) };
  },
  'analysis:complete': ({ analysis, handId }, { studySteps, remoteHandId }, nowMs) => ({
    status: 'complete',
    isAnalyzed: true,
    analysis: analysis ? readAnalysisRow(analysis) : null,
    remoteHandId: handId ?? remoteHandId,
    studySteps: studySteps && { ...studySteps, scoredAt: studySteps.scoredAt ?? nowMs },
  }),
  'analysis:error': ({ error }, state) => failedWith(error || 'Analysis failed', state),
  'analysis:notAHand': (_, state) => failedWith('Input was not recognized as a valid hand history', state),
  'analysis:clarificationNeeded': (_, state) => failedWith('Additional information needed to analyze this hand', state),
} satisfies Partial<HandEvents>;

/** The state after one more event. Some change nothing. */
export function hearHandNews(state: HandAnalysisState, { channel, event, atMs }: HandNews): HandAnalysisState {
  // The same object is returned, so a channel without a handler changes nothing at all. The check
  // also has to come before the lookup below, which would otherwise give undefined to call.
  if (!(channel in HAND_ANALYSIS_EVENTS)) return state;
  // The cast gives all handlers one signature, so the compiler no longer checks that the event
  // fits its channel. Whoever builds the news has to keep the two together.
  const hear = HAND_ANALYSIS_EVENTS[channel as keyof typeof HAND_ANALYSIS_EVENTS] as (
    event: HandOrigin,
    state: HandAnalysisState,
    nowMs: number,
  ) => Partial<HandAnalysisState>;
  // The merge is shallow: a handler that changes part of a nested object has to return that object
  // whole, as `studyStarted` does with its steps.
  return { ...state, ...hear(event, state, atMs) };
}

const failedWith = (error: string, { studySteps }: HandAnalysisState): Partial<HandAnalysisState> => ({
  status: 'error',
  error,
  studySteps: studySteps && { ...studySteps, failed: true },
});

function withChunk(streamed: StreamedAnalysis, chunk: { type: string } & Record<string, unknown>): StreamedAnalysis {
  const { type, snapshot, index } = chunk;
  if (type === 'headline' || type === 'tlDr' || type === 'handScore') return { ...streamed, [type]: chunk[type] };
  // A snapshot that is empty or has no whole number as its index leaves the streamed state as it
  // was, as does an unknown type.
  if (type !== 'snapshot' || !snapshot || !Number.isInteger(index)) return streamed;
  const { snapshots: known } = streamed;
  // Snapshots may arrive in any order. With none known, index 2 gives length 3 with places 0 and 1
  // undefined; index 0 then fills its place and the length stays 3.
  const snapshots = Array.from({ length: Math.max(known.length, Number(index) + 1) }, (_, place) =>
    place === index ? (snapshot as DecisionSnapshot) : known[place],
  );
  return { ...streamed, snapshots };
}

/** The analysis with what has been heard since it was stored: that it is being written, and its first comments. */
export function liveHandAnalysis({ analysis, ...state }: HandAnalysisState): HandAnalysisRecord | null {
  if (!analysis) return null;
  const { narrationStartedAt, studySteps, liveComments } = state;
  const handId = '';
  const scoredAt = studySteps?.scoredAt;
  // A narration that has begun goes before the score. Without one, the analysis is marked as
  // scored if that time is known, and otherwise nothing is passed on as news.
  const narrated =
    narrationStartedAt !== null
      ? applyLiveNarration({ analysis }, { handId, narration: 'running' }, narrationStartedAt)
      : applyLiveNarration({ analysis }, scoredAt === undefined ? null : { handId, phase: 'scored' }, scoredAt);
  return mergeStreetComments(narrated.analysis!, liveComments);
}
