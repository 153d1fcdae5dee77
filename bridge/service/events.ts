import type { HandAnalysis } from '../../study/studyRecords';
import type { ServiceHand, StudyStep } from './hands';
import type { ServerSessionRecord, StudiedHand, StudyCounts, StudyPhase } from './sessions';
import type { ParsedToldHand } from './toldHands';

/** What is told on the channel `session-{id}` while a file is read and its hands are studied. */
export type SessionChannelEvents = {
  'session:status': { status: ServerSessionRecord['status'] };
  study_hand: StudyHandEvent;
  study_progress: { counts: StudyCounts };
  study_comment: StudyCommentEvent;
  study_step: StudyStep;
  study_review: { status: string };
  study_done: { counts: StudyCounts };
};

/** What is told on the channel `analysis-{requestId}` of a single hand. A hand that can't be read ends with an error. */
export type AnalysisChannelEvents = {
  parsing_complete: Partial<ParsedToldHand> & { parsedHand?: ParsedToldHand };
  hand_built: { study: boolean; hand: ServiceHand; effStack: number; potType: string };
  snapshots_generated: { streets?: string[] };
  solver_complete: { byStreet?: Record<string, boolean> };
  llm_start: Record<string, unknown>;
  llm_chunk: { type: string } & Record<string, unknown>;
  llm_reasoning: { snippet?: string; isThinking?: boolean };
  analysis_complete: AnalysisResult;
  /** The same for a hand that ends with the question what to do now. */
  decision_advice: AnalysisResult;
  analysis_error: { error?: string; message?: string };
  not_a_hand: { suggestion?: string };
  clarification_needed: { question: string; missingFields?: string[]; partialParse?: unknown };
  study_started: { handId: string; isDecisionPoint: boolean; decisionStreet: string | null };
  study_step: StudyStep;
  study_comment: StudyCommentEvent;
  study_hand: StudyHandEvent;
};

type AnalysisResult = { handId?: string; analysis?: HandAnalysis | null; parsedHand?: ParsedToldHand };

export type StudyHandEvent = {
  handId: string;
  phase: StudyPhase;
  status?: StudiedHand['status'];
  narration?: string;
};
export type StudyCommentEvent = {
  handId: string;
  snapshotIndex: number;
  streetComment: string;
  streetCommentLinked?: unknown;
};
