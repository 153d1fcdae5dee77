/*
 * Defines the state of one session's remote analysis and the pure steps that turn an event into
 * the next state. `SESSION_EVENTS` is keyed by channel, so a listener can be attached for each
 * entry. Steps don't look at whose event it is: the caller has to keep out those of other
 * sessions. Where no moment is added they hand back the same `milestones` array, and callers rely
 * on that reference to notice a change.
 */
import type { DecisionSnapshot } from '../../../solver/decisionSnapshot';

/** What is known of the remote analysis of a session or sitting. */
export type SessionAnalysisState = {
  /**
   * 'uploading' lasts from the start of an analysis until its answer, which leads to 'analyzing'
   * or 'error'. The events below only ever move it to 'complete'.
   */
  status: 'idle' | 'uploading' | 'analyzing' | 'complete' | 'error';
  /** Hands. */
  progress: { current: number; total: number; phase?: string; message?: string };
  /**
   * One entry for each event heard, with that event's own `progress` value, so a hand that is
   * reported twice is in here twice.
   */
  completedHands: unknown[];
  milestones: Milestone[];
  /** The key moments are being looked for. */
  milestoneProgress: MilestoneProgress | null;
  streamingHands: StreamedHand[];
  error: string | null;
  errorCode: string | null;
  isAnalyzed: boolean;
  sessionAnalysis: object | null;
};
export type Milestone = { handId?: string | number | null; handIndex?: number | null; details?: string };
type MilestoneProgress = {
  stage?: string;
  progress?: number;
  message?: string;
  currentHand?: number;
  totalHands?: number;
};
/** What the service said about one hand, as it came. */
export type StreamedHand = {
  handId: string;
  indexInSession?: number;
  headline?: string;
  tldr?: string;
  handScore?: number;
  heroCards?: string[];
  heroPos?: string;
  snapshots?: DecisionSnapshot[];
};

export const NO_ANALYSIS: SessionAnalysisState = {
  status: 'idle',
  progress: { current: 0, total: 0 },
  completedHands: [],
  milestones: [],
  milestoneProgress: null,
  streamingHands: [],
  error: null,
  errorCode: null,
  isAnalyzed: false,
  sessionAnalysis: null,
};

type StatusEvent = SessionAnalysisState['progress'] & {
  /** The study has a state of its own. */
  study?: unknown;
  status?: string;
  progress?: number;
  milestones?: Milestone[];
  sessionAnalysis?: object | null;
};
type HandEvent = {
  progress?: unknown;
  total?: number;
  handId?: string;
  milestone?: Milestone;
  analysis?: Omit<StreamedHand, 'handId'> & { tlDr?: string };
  indexInSession?: number;
};

/** What each event changes. */
export const SESSION_EVENTS = {
  'analysis:sessionStatus': (state: SessionAnalysisState, event: StatusEvent): SessionAnalysisState => {
    // Handing back the same object leaves the store unchanged, so its followers are not called.
    if (event.study) return state;
    const { status, milestones, sessionAnalysis, phase, message } = event;
    // Replaced whole rather than merged: an event without numbers sets the count to 0 of 0, and an
    // old phase or message doesn't linger.
    const next = { ...state, progress: { current: event.progress ?? 0, total: event.total ?? 0, phase, message } };
    // Any other status changes the progress alone and leaves `status` as it was.
    if (status !== 'processed' && status !== 'complete') return next;
    // An empty or absent list keeps the moments gathered so far, and an absent review keeps the
    // one already known.
    return {
      ...next,
      status: 'complete',
      isAnalyzed: true,
      milestones: milestones?.length ? milestones : state.milestones,
      sessionAnalysis: sessionAnalysis ?? state.sessionAnalysis,
    };
  },
  'analysis:handComplete': (state: SessionAnalysisState, event: HandEvent): SessionAnalysisState => {
    const { milestone } = event;
    const hand = streamedHand(event);
    const isNewHand = hand && !state.streamingHands.some(({ handId }) => handId === hand.handId);
    // Compared by hand, so the first moment of a hand stays and a later one for the same hand is
    // ignored.
    const isNewMoment = milestone && !state.milestones.some(({ handId }) => handId === milestone.handId);
    // `current` counts events, not hands. A new moment is sorted into a fresh array by
    // `handIndex`, so hands that finish out of order still read in order: 7 and then 2 gives 2, 7.
    // A missing index sorts as 0.
    return {
      ...state,
      completedHands: [...state.completedHands, event.progress],
      progress: { ...state.progress, current: state.progress.current + 1, total: event.total ?? state.progress.total },
      streamingHands: isNewHand ? [...state.streamingHands, hand] : state.streamingHands,
      milestones: isNewMoment
        ? [...state.milestones, milestone].sort((a, b) => (a.handIndex ?? 0) - (b.handIndex ?? 0))
        : state.milestones,
    };
  },
  'analysis:milestoneProgress': (state: SessionAnalysisState, event: MilestoneProgress): SessionAnalysisState => {
    // Picked one by one, so that other fields of the event, such as its session id, stay out of
    // the state.
    const { stage, progress, message, currentHand, totalHands } = event;
    return { ...state, milestoneProgress: { stage, progress, message, currentHand, totalHands } };
  },
  'analysis:milestoneCreated': (
    state: SessionAnalysisState,
    event: { milestone: Milestone },
  ): SessionAnalysisState => ({
    ...state,
    milestones: [...state.milestones, event.milestone],
  }),
  'analysis:milestonesCompleted': (state: SessionAnalysisState): SessionAnalysisState => ({
    ...state,
    milestoneProgress: null,
  }),
};

/** "AhKd from BTN, 3-bet pot" */
const HAND_IN_DETAILS = /^(\S\S)(\S\S)\s+from\s+(\S+)/;

function streamedHand({ analysis, milestone, handId, indexInSession }: HandEvent): StreamedHand | null {
  if (!analysis || !handId) return null;
  const { headline, tldr, tlDr, handScore, snapshots } = analysis;
  // The hero's cards are read from the text of the moment: "AhKd from BTN, 3-bet pot" gives Ah, Kd
  // and "BTN,", whose comma is cut below. Without a moment, or with text of another form, both
  // fields are left out.
  const [, card, other, position] = HAND_IN_DETAILS.exec(milestone?.details ?? '') ?? [];
  return {
    handId,
    indexInSession: indexInSession ?? analysis.indexInSession,
    headline,
    tldr: tldr ?? tlDr,
    handScore,
    snapshots,
    ...(card && other && { heroCards: [card, other], heroPos: position?.replace(/,$/, '') }),
  };
}
