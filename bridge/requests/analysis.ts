import type { HandAnalysisRow } from '../rows';
import type {
  AnalysisChannelEvents,
  HandAnalysis,
  ServerSessionRecord,
  SessionChannelEvents,
  SessionMilestone,
  SessionReview,
  SessionStudy,
} from '../service';
import { request } from './request';

/** What the service says about sessions and hands. Ids of the service are texts, ours are numbers. */
export const analysisRequests = {
  'analysis:analyzeSession': request<(sessionId: number) => StartedStudy | AnalysisFailure>(),
  'analysis:analyzeSitting': request<(sittingId: number) => StartedStudy | AnalysisFailure>(),
  'analysis:isSessionAnalyzed': request<(container: ContainerOrId) => { success: true; isAnalyzed: boolean }>(),
  /** Answers at once. How it goes on is told by events with this request id. */
  'analysis:analyzeHand':
    request<(handId: number) => { success: true; requestId: string } | { success: false; error: string }>(),
  'analysis:isHandAnalyzed': request<(handId: number) => { success: true; isAnalyzed: boolean }>(),
  'analysis:getAnalysis':
    request<(handId: number) => { success: boolean; analysis: StoredAnalysis | null; error?: string }>(),
  /** Of an analysis that is under way: everything that was told so far. */
  'analysis:getHandNews': request<(handId: number) => { success: boolean; news: HandNews[] }>(),
  /** Takes the name of a realtime channel, such as "analysis-{requestId}". */
  'analysis:cancel': request<(realtimeChannel: string) => { success: boolean; error?: string }>(),
  'analysis:getMilestones': request<(container: ContainerOrId) => { success: true; milestones: StoredMilestone[] }>(),
  'analysis:getSessionAnalysis':
    request<(container: ContainerOrId) => { success: true; analysis: SessionReview | null }>(),
  'analysis:storeSessionAnalysis':
    request<(container: ContainerOrId, review: SessionReview) => { success: boolean; error?: string }>(),
  'analysis:reconcileSession': request<(container: ContainerOrId) => ReconcileResult>(),
  'analysis:reconcileSitting': request<(sittingId: number) => ReconcileResult>(),
  'analysis:followStudy': request<(container: ContainerOrId) => FollowedStudy | AnalysisFailure>(),
  /** Whether hands came after the upload. */
  'analysis:hasGrown': request<(container: ContainerOrId) => { grown: boolean }>(),
  'analysis:getServerSession': request<(container: ContainerOrId) => ServerSessionNow>(),
  'analysis:syncStudyHand':
    request<
      (
        container: ContainerOrId,
        remoteHandId: string,
      ) => ({ success: true } & Partial<StudyHandSyncResult>) | AnalysisFailure
    >(),
};

/** What a remote analysis is about. */
export type AnalysisContainer = { kind: 'session' | 'sitting'; id: number };
/** A bare number is a session. */
export type ContainerOrId = AnalysisContainer | number;

/** With the service's own words and code when it refused. */
export type AnalysisFailure = { success: false; error: string; code: string | null };

export type StartedStudy = {
  success: true;
  remoteSessionId: string;
  handCount: number;
  /** An earlier upload served. Only then the study has started already. */
  reused: boolean;
  studyStatus?: SessionStudy['status'];
  counts?: SessionStudy['counts'];
};
export type FollowedStudy = { success: true; remoteSessionId: string } | { success: false; remoteSessionId: null };

/** Null where the service has no such session, or can't be asked. */
export type ServerSessionNow = {
  session: ServerSessionRecord | null;
  /** Hands came after the upload. */
  grown: boolean;
  isReachable: boolean;
};

/** What came back from the service. */
export type ReconcileResult = {
  reconciled: boolean;
  hadSessionAnalysis: boolean;
  syncedHands: number;
  milestones: number;
};
export type HandsSyncResult = {
  fetchedHands: number;
  analyzedHandsOnServer: number;
  syncedHands: number;
  totalPages: number;
};
export type StudyHandSyncResult = {
  localHandId: number;
  remoteHandId: string;
  /** Null when the service has none yet. */
  analysis: StoredAnalysis | null;
};

/** The row of the database, its lists and records as texts, with the fields of `study` laid over it. */
export type StoredAnalysis = HandAnalysisRow & StudyFields;

/** What an analysis has beyond the columns of its table. Stored in this order, as one text. */
export const STUDY_FIELDS = [
  'pipeline',
  'studySummary',
  'studyUnsupported',
  'studyFailed',
  'narration',
  'inaccuracies',
  'sizeSubstitutions',
  'substitutedDecisionCount',
  'scoredDecisionCount',
  'totalDecisionCount',
  'totalEvLossBb',
  'evLossVersion',
  'playerRangeRefsVersion',
] as const;
export type StudyFields = Partial<Pick<ReceivedAnalysis, (typeof STUDY_FIELDS)[number]>>;

/** An analysis as it may come from the service. Earlier versions of it wrote some fields in another way. */
export type ReceivedAnalysis = Partial<HandAnalysis> & {
  tldr?: string;
  llmModelUsed?: string;
  playerRangeRefs?: unknown;
  playerRangeRefsVersion?: number;
};

/** `handIndex` is the hand's place in the session or sitting. */
export type StoredMilestone = SessionMilestone & { handIndex?: number };

type StudyEventData = {
  started: SessionStudy;
  /** Hands that the service could not read. */
  skipped: { count: number };
  error: { message: string; code?: string | null; status?: number | null };
  hand: SessionChannelEvents['study_hand'];
  progress: SessionChannelEvents['study_progress'];
  comment: SessionChannelEvents['study_comment'];
  step: SessionChannelEvents['study_step'];
  done: SessionChannelEvents['study_done'];
  /** After the review, and with the counts again at the end. */
  synced: { sessionAnalysis: SessionReview | null } & Partial<HandsSyncResult>;
};
export type StudyEvent = {
  [Type in keyof StudyEventData]: { type: Type; data: StudyEventData[Type] };
}[keyof StudyEventData];

/** Which study an event belongs to. */
export type StudyOrigin = {
  localSessionId: number;
  containerKind: AnalysisContainer['kind'];
  remoteSessionId: string;
};
/** Which analysis of which hand an event belongs to. */
export type HandOrigin = { localHandId: number; requestId: string };

/** Steps in the analysis of a hand, passed on as the service tells them. */
export const STAGE_CHANNELS = {
  parsing_complete: 'analysis:parsingComplete',
  hand_built: 'analysis:handBuilt',
  snapshots_generated: 'analysis:snapshotsGenerated',
  solver_complete: 'analysis:solverComplete',
  llm_chunk: 'analysis:llmChunk',
  llm_reasoning: 'analysis:llmReasoning',
  study_step: 'analysis:studyStep',
  study_started: 'analysis:studyStarted',
  study_comment: 'analysis:studyComment',
  decision_advice: 'analysis:decisionAdvice',
  not_a_hand: 'analysis:notAHand',
  clarification_needed: 'analysis:clarificationNeeded',
} as const satisfies Partial<Record<keyof AnalysisChannelEvents, string>>;
type StageEvents = {
  [Event in keyof typeof STAGE_CHANNELS as (typeof STAGE_CHANNELS)[Event]]: [HandOrigin & AnalysisChannelEvents[Event]];
};

/** The page may listen to these, but nobody sends them. */
type SilentEvents = Record<
  | 'analysis:handComplete'
  | 'analysis:handError'
  | 'analysis:milestoneProgress'
  | 'analysis:milestoneCreated'
  | 'analysis:milestonesCompleted'
  | 'analysis:milestoneError',
  [never]
>;

export type AnalysisEvents = StageEvents &
  SilentEvents & {
    'analysis:studyEvent': [StudyOrigin & StudyEvent];
    'analysis:studyHandSynced': [StudyOrigin & StudyHandSyncResult];
    'analysis:sessionStatus': [StudyOrigin & { status: ServerSessionRecord['status']; study: true }];
    'analysis:llmStart': [HandOrigin];
    /** Once with the figures, and once more with the comments. Without an analysis there was none to be had. */
    'analysis:complete': [HandOrigin & { handId?: string; analysis?: ReceivedAnalysis }];
    'analysis:error': [HandOrigin & { error: string }];
    /** Another service, or another account of it, is in use: ids that the page has read belong to the last one. */
    'analysis:otherService': [];
    /** Stored ids count again: the service has been asked whose they are. */
    'analysis:idsConfirmed': [];
  };

type HandChannel = {
  [Channel in keyof AnalysisEvents]: AnalysisEvents[Channel] extends [HandOrigin] ? Channel : never;
}[Exclude<keyof AnalysisEvents, keyof SilentEvents>];
/** An event about a hand, with the time at which it was told first. */
export type HandNews = {
  [Channel in HandChannel]: { channel: Channel; event: AnalysisEvents[Channel][0]; atMs: number };
}[HandChannel];

/** Those with a subscription of their own on `window.ostelvan.analysis`. */
export const analysisSubscriptions = {
  onStudyEvent: 'analysis:studyEvent',
  onStudyHandSynced: 'analysis:studyHandSynced',
  onSessionStatus: 'analysis:sessionStatus',
  onHandComplete: 'analysis:handComplete',
  onHandError: 'analysis:handError',
  onMilestoneProgress: 'analysis:milestoneProgress',
  onMilestoneCreated: 'analysis:milestoneCreated',
  onMilestonesCompleted: 'analysis:milestonesCompleted',
  onMilestoneError: 'analysis:milestoneError',
  onParsingComplete: 'analysis:parsingComplete',
  onHandBuilt: 'analysis:handBuilt',
  onSnapshotsGenerated: 'analysis:snapshotsGenerated',
  onSolverComplete: 'analysis:solverComplete',
  onLLMStart: 'analysis:llmStart',
  onLLMChunk: 'analysis:llmChunk',
  onLLMReasoning: 'analysis:llmReasoning',
  onStudyStep: 'analysis:studyStep',
  onStudyStarted: 'analysis:studyStarted',
  onStudyComment: 'analysis:studyComment',
  onAnalysisComplete: 'analysis:complete',
  onAnalysisError: 'analysis:error',
  onDecisionAdvice: 'analysis:decisionAdvice',
  onNotAHand: 'analysis:notAHand',
  onClarificationNeeded: 'analysis:clarificationNeeded',
} as const satisfies Record<string, keyof AnalysisEvents>;
