import type { HandAnalysisRecord } from './hand/handAnalysis';
import { normalizeReplayHand } from './hand/normalizeReplayHand';
import type { ReplayHand } from './hand/replayHand';
import { repairStreetPots } from './hand/streetPots';
import type { ReplayPosition } from './replayPosition';

export type ReplayState = ReplayPosition & {
  /** The hands that the screen lets the user step through. */
  hands: ReplayHand[];
  /** The place in `hands` of the hand that is shown. The screen loads the hand there; -1 is none. */
  currentHandIndex: number;
  /** No stepping from hand to hand while one is being exchanged. */
  isHandTransitioning: boolean;
  analysisData: HandAnalysisRecord | null;

  displayAsBB: boolean;
  autoPlay: boolean;
  /** The time between two steps, in milliseconds. */
  playbackSpeed: number;
  showVerticalTimeline: boolean;
  viewMode: 'table' | 'range';
  coachTab: 'insight' | 'chat';
  /** Whose actions the solver's figures tell: those of the hero's hand, or of his whole range. */
  mixView: 'combo' | 'range';
  /** How many coaches would answer a question about this replay. */
  coaches: number;
  /** A question for the coach, until the chat takes it. */
  pendingChatMessage: string | null;
  /** The drawer or dialog that it was shown in is gone, and nobody waits for anything about it. */
  isClosed: boolean;

  /** What the list beside the table holds: all hands, those of the key moments, or those of one insight. */
  sidebarViewMode: 'hands' | 'timeline' | 'insight_review';
  insightReviewHandIds: number[];
  insightReviewLabel: string;
  /** The key moments of the session or sitting. */
  milestones: SessionMilestone[];
  /** Another order for stepping from hand to hand than that of the list. Empty for none. */
  navOrderHandIds: (number | string)[];
  handFilter: HandFilter;
  searchQuery: string;
  handSort: string;
};

export type HandFilter = 'all' | 'vpip' | 'won' | 'lost' | 'analyzed';

export type SessionMilestone = {
  /** The service's id of the hand. */
  handId?: string | number | null;
  /** The hand's place in its session. */
  handIndex?: number | null;
  title?: string;
  value?: unknown;
  severity?: string;
  [field: string]: unknown;
};

/** What a screen leaves behind for the next one. */
export const EMPTY_REPLAY = {
  hands: [],
  currentHandIndex: -1,
  hand: null,
  currentActionIndex: -1,
  analysisData: null,
  autoPlay: false,
  viewMode: 'table',
  mixView: 'combo',
  pendingChatMessage: null,
  sidebarViewMode: 'hands',
  insightReviewHandIds: [],
  insightReviewLabel: '',
  milestones: [],
  navOrderHandIds: [],
  handFilter: 'all',
  searchQuery: '',
  handSort: 'hand_asc',
} satisfies Partial<ReplayState>;

export const FIRST_REPLAY: ReplayState = {
  ...EMPTY_REPLAY,
  showBlindsPhase: true,
  isHandTransitioning: false,
  displayAsBB: true,
  playbackSpeed: 1000,
  showVerticalTimeline: true,
  coachTab: 'insight',
  coaches: 0,
  isClosed: false,
};

/** Every change of the state passes through here, so that no view ever sees a faulty hand. */
export function withRepairedHands(change: Partial<ReplayState>, state: ReplayState): Partial<ReplayState> {
  const repaired = { ...change };
  if (change.hands && change.hands !== state.hands) repaired.hands = change.hands.map(normalizeReplayHand);
  if (change.hand) repaired.hand = repairStreetPots(normalizeReplayHand(change.hand));
  return repaired;
}

export type SetReplay = (change: Partial<ReplayState> | ((state: ReplayState) => Partial<ReplayState>)) => void;
export type GetReplay = () => ReplayState;
