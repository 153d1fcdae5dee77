import type { DrillSignature } from '../../drills/trainingPlan';
import type { ActionScriptEntry, HandFlags, HandRecord } from '../../handHistory/handRecord';
import type { Card } from '../../handHistory/parsedHand';
import type { HandAnalysis, StudyDecision } from '../../study/studyRecords';

/** Whole hands, played to their end against an opponent who plays as the solver does. */
export type DrillPlayService = {
  /** 422 when there is nothing to deal. */
  'POST /v1/drill-play/sessions': { body: DrillPlaySessionConfig; answer: DrillPlaySession };
  /** Waits while the opponent thinks. */
  'GET /v1/drill-play/sessions/:id': { answer: DrillPlaySession };
  'POST /v1/drill-play/sessions/:id/prefetch-seeds': { body: { n: number }; answer: { pendingSeedCount: number } };
  'POST /v1/drill-play/sessions/:id/heartbeat': { answer: Record<string, never> };
  /** Answers up to the player's next decision. 409 when the hand is over, 400 when the action is refused. */
  'POST /v1/drill-play/sessions/:id/tables/:tableId/act': { body: DrillActRequest; answer: DrillActAnswer };
  /** 409 while a hand runs. */
  'POST /v1/drill-play/sessions/:id/tables/:tableId/next-hand': {
    body: { coachMode: CoachMode | null };
    answer: { table: DrillPlayTable; pendingSeedCount: number };
  };
  /** "disconnect" ends nothing yet: who comes back in time plays on. */
  'POST /v1/drill-play/sessions/:id/end': { body: { reason: 'ended' | 'disconnect' }; answer: EndedDrillPlay };
  'POST /v1/drill-play/sessions/:id/force-finalize': { body: Record<string, never>; answer: EndedDrillPlay };
  'GET /v1/drill-play/sessions/:id/summary': { answer: { summary: DrillPlaySummary } };
  /** Newest first. */
  'GET /v1/drill-play/history': { query: { limit?: number }; answer: { sessions: PastDrillPlay[] } };
};

/** What is dealt. Null stands for any. */
export type DrillPlaySessionConfig = {
  conceptId?: string;
  conceptIds?: string[];
  potType?: string | null;
  difficulty?: string | null;
  /** "preflop", "flop", "turn" or "river" */
  startStreet?: string | null;
  /** "100bb", "short", "mid" or "deep" */
  stackDepth?: string | null;
  heroPos?: string | null;
  villainPos?: string | null;
  boardTexture?: string | null;
  highCard?: string | null;
  /** "cash" or "mtt" */
  format?: string | null;
  targetHandCount?: number | null;
  seedSource?: SeedSource;
  signature?: DrillSignature;
  analysisPipeline?: 'study' | 'study-force';
};
export type SeedSource = 'concept' | 'signature';

/** Whether the coach speaks while a hand is played. */
export type CoachMode = 'live' | 'off';

export type DrillPlaySession = {
  sessionId: string;
  engine: string;
  /** As it was sent, with "study" for its `analysisPipeline`. */
  config: DrillPlaySessionConfig;
  seedSource: SeedSource;
  signature: DrillSignature | null;
  status: 'active' | 'ended';
  summary: DrillPlaySummary | null;
  /** One, "t1". */
  tables: DrillPlayTable[];
};

export type DrillPlayTable = {
  tableId: string;
  liveHand: LiveHand | null;
  betConstraints: BetConstraints;
  /** Once the hand is over. */
  terminal: HandTerminal | null;
  /** The `pendingAnalysisId`s of hands that are still studied. */
  handsPendingIds: string[];
  pendingAnalysisQueue: PendingAnalysis[];
  /** All of the session. */
  recentAnalyses: AnalysisSummary[];
  handsCompletedIds: string[];
  handsCompletedCount: number;
  handsFailedIds: string[];
  /** In milliseconds. */
  startedAt: number;
  endedAt: number | null;
};

/** In big blinds. */
export type BetConstraints = { minBet: number; minRaise: number; maxBet: number };

/**
 * The hand in play, in chips, 10 to the big blind, with nothing that the player may not see yet. Its button is "BTN". Blinds
 * stand in `posts` alone. Under its id the finished hand is found with all others.
 */
export type LiveHand = Omit<HandRecord, 'actionScript' | 'info'> & {
  _id: string;
  coachHandId: string;
  source: 'drill-play';
  /** The slug of what is drilled. */
  concept: string;
  info: HandFlags & { villainPos: string };
  actionScript: LiveScriptEntry[];
};
export type LiveScriptEntry = ActionScriptEntry & {
  /** Of an action that the player sent. */
  _meta?: { clientActionId?: string; optimistic?: boolean };
};

export type DrillActRequest = {
  type: DrillActType;
  /** In big blinds, the total of the street. Of a bet or raise alone. */
  bbSize?: number;
  clientActionId: string;
  coachMode: CoachMode;
};
export type DrillActType = 'check' | 'bet' | 'call' | 'raise' | 'fold';

export type DrillActAnswer = {
  /** New entries of the script, and everything else whole. */
  liveHandPatch: LiveHandPatch;
  terminal: HandTerminal | null;
  betConstraints: BetConstraints;
};
export type LiveHandPatch = Partial<Pick<LiveHand, 'actionScript' | 'board' | 'playerChips' | 'spoilers' | 'info'>>;

export type HandTerminal = {
  /** The hand is being studied. */
  analysisPending: boolean;
  pendingAnalysisId: string;
  terminalReason: 'fold' | 'showdown';
  /** What the player won or lost. */
  result: { heroEvRealizedBB: number };
};

/** A finished hand that waits for its study. */
export type PendingAnalysis = {
  pendingAnalysisId: string;
  heroCards: Card[];
  board: Card[];
  conceptId: string | null;
  heroEvRealizedBB: number | null;
  /** In milliseconds. */
  terminatedAt: number | null;
};

/** What became of a hand. */
export type AnalysisSummary = {
  handId: string;
  pendingAnalysisId: string | null;
  conceptId: string | null;
  /** What the player won or lost, in big blinds. */
  evDeltaBB: number | null;
  heroCards: Card[];
  board: Card[];
  headline: string | null;
  tlDr: string | null;
  handScore: number | null;
  mistakeCount: number;
  inaccuracyCount: number;
  /** What both cost together, in big blinds. Missing in older hands. */
  lossBb?: number;
  pipeline: string | null;
  narrationStatus: 'ready' | 'failed' | null;
  /** In milliseconds. */
  completedAt: number | null;
};

export type EndedDrillPlay = { status: DrillPlaySession['status']; summary: DrillPlaySummary };

export type DrillPlaySummary = {
  /** Final unless it is pending. */
  status: 'pending' | 'ready' | 'failed';
  error?: string;
  review?: {
    headline: string;
    sessionScore: number | null;
    netEvBB: number;
    strengths: SessionFinding[];
    improvements: SessionFinding[];
  };
  accuracyBuckets?: AccuracyBuckets;
  handsIndex?: PlayedDrillHand[];
};
/** The text is a topic of 12 letters or more, a colon and a sentence. The citations are ids of hands that show it. */
export type SessionFinding = {
  text: string;
  citations: string[];
  /** Of an improvement: what it cost, in big blinds. */
  impact?: number;
};

/** The player's decisions, by what the solver does there. */
export type AccuracyBuckets = {
  decisionCount: number;
  /** Its main action. */
  'matched-top': number;
  /** Anything else that gives nothing up worth naming. */
  'matched-mix': number;
  /** Something that the solver does, too, but in another size. */
  'off-tree-near': number;
  'off-tree-far': number;
};

export type PlayedDrillHand = {
  handId: string;
  /** In big blinds. */
  profit: number;
  handScore: number | null;
  mistakeCount: number;
  /** 1 an inaccuracy, 2 a mistake, 3 one that cost half the pot or more. 0 for none. */
  maxSeverity: 0 | 1 | 2 | 3;
};

export type PastDrillPlay = {
  sessionId: string;
  conceptIds: string[];
  totalHandsPlayed: number;
  totalHandIds: string[];
  /** In milliseconds. */
  startedAt: number;
  summary: DrillPlaySummary | null;
};

/** What is told on the channel `user-{id}` about the hands of drills. */
export type DrillPlayEvents = {
  study_step: DrilledHandRef & DrilledStudyStep;
  analysis_complete: DrilledHandRef &
    Pick<
      AnalysisSummary,
      'conceptId' | 'evDeltaBB' | 'heroCards' | 'board' | 'headline' | 'handScore' | 'mistakeCount' | 'inaccuracyCount'
    > & { pipeline: 'study-v3'; analysis: DrilledHandAnalysis };
  analysis_failed: DrilledHandRef & { error: string };
  study_hand: DrilledHandRef & { phase: 'narrated' | 'narration_failed'; headline?: string; tlDr?: string };
  drill_coach: CoachWhisper;
};

/** The hand's id is that of the live hand. */
export type DrilledHandRef = {
  drillSessionId: string;
  drillTableId: string;
  handId: string;
  pendingAnalysisId: string;
};

export type DrilledStudyStep =
  | { step: 'streets'; streets: Partial<Record<string, 'solving' | 'ready' | 'failed'>> }
  | { step: 'graded'; street: string; decisions: StudyDecision[] };

export type DrilledHandAnalysis = Pick<
  HandAnalysis,
  'pipeline' | 'handScore' | 'mistakes' | 'inaccuracies' | 'narration'
> & { decisions: StudyDecision[] };

/** What the coach says at a decision of the player, while his mode is "live". It never gives the answer away. */
export type CoachWhisper = {
  sessionId: string;
  tableId: string;
  handId: string;
  /** In the script of the live hand. */
  actionIndex: number;
  street: string;
  text: string;
};
