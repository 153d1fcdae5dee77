import type { CoachMode, DrillPlaySessionConfig, DrillPlaySummary, SeedSource } from '../../../bridge/service';
import type { DrillSignature } from '../../../drills/trainingPlan';
import { RequestError } from '../../service';
import type { DrillTable } from '../drillTable';
import type { DrillDecision } from '../grading/decisionGrade';
import type { StudyReveals } from '../grading/studyReveal';

export type DrillSessionState = {
  sessionId: string | null;
  engine: string | null;
  /** What the service made of the wishes, and the wishes themselves. */
  config: DrillPlaySessionConfig | null;
  seedSource: SeedSource;
  /** Of the block of the training plan that is drilled. */
  signature: DrillSignature | null;
  status: DrillSessionStatus;
  tables: ReadonlyMap<string, DrillTable>;
  tableOrder: string[];
  lastHeartbeatAt: number | null;
  summary: DrillPlaySummary | null;
  /** The last failure, in words for the player. */
  error: string | null;
  /** Hands that are ready to be dealt. */
  pendingHandCount: number;
  prefetchInFlight: boolean;
  coachMode: CoachMode;
  coachWhisperMode: WhisperMode;
  /** What is told of decisions before the hand's analysis is there, by the id of the hand. */
  preAnalysisSnapshots: ReadonlyMap<string, DrillDecision[]>;
  coachCommentary: CoachCommentary | null;
  /** It waits until the table shows what it speaks of. */
  pendingCoachCommentary: CoachCommentary | null;
  studyReveals: StudyReveals;
};
export type DrillSessionStatus = 'idle' | 'starting' | 'active' | 'ending' | 'ended';

/** The service may know other ends than those above, such as "abandoned". */
export const isSessionOver = (status: DrillSessionStatus) => !['idle', 'starting', 'active'].includes(status);

/** A whisper opens by itself, or when the player asks for it. */
export type WhisperMode = 'auto' | 'tap';

export type CoachCommentary = {
  tableId: string;
  handId: string | null;
  /** In the script of the hand. */
  actionIndex: number;
  text: string;
  street: string | null;
  latencyMs: number | null;
  receivedAt: number;
};

export const NO_WHISPERS = { coachCommentary: null, pendingCoachCommentary: null };

/** Everything but how the coach speaks, which is no matter of one session. */
export const NO_SESSION = {
  sessionId: null,
  engine: null,
  config: null,
  seedSource: 'concept',
  signature: null,
  status: 'idle',
  tables: new Map(),
  tableOrder: [],
  lastHeartbeatAt: null,
  summary: null,
  error: null,
  pendingHandCount: 0,
  prefetchInFlight: false,
  preAnalysisSnapshots: new Map(),
  ...NO_WHISPERS,
  studyReveals: new Map(),
} satisfies Partial<DrillSessionState>;

/** Whoever runs the session asks for more than it does: each operation may call the others. */
export type SetSession = (
  change: Partial<DrillSessionState> | ((state: DrillSessionState) => Partial<DrillSessionState>),
) => void;

/** An answer takes 30 s at most. The client itself would wait for ever. */
export const ANSWERED_WITHIN_MS = 35_000;

export const messageOf = (error: unknown, otherwise: string) => (error as Error | undefined)?.message || otherwise;

export const isTimeout = (error: unknown) =>
  (error as Error | undefined)?.name === 'TimeoutError' || /timeout/i.test(messageOf(error, ''));

/** The request may have been heard all the same, and the next one may go well. */
export const isTransient = (error: unknown) =>
  isTimeout(error) || !(error instanceof RequestError) || error.status === undefined || error.status >= 500;

export const statusOf = (error: unknown) => (error instanceof RequestError ? error.status : undefined);
