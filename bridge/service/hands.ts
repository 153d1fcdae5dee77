import type { HandRecord } from '../../handHistory/handRecord';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { PlayerRange, StudySpot } from '../../study/spotRecord';
import type { StudyAnswer } from '../../study/studyAnswer';
import type { HandAnalysis, SolverRef, StudyDecision } from '../../study/studyRecords';
import type { CheckedHand, CheckTextRequest, TextCheck, ToldFacts, ToldOptions } from './toldHands';
import type { VillainProfiles } from './villainProfiles';

export type * from '../../study/decisionSnapshot';
export type { PlayerRange, StudySpot } from '../../study/spotRecord';
export type * from '../../study/studyAnswer';
export type * from '../../study/studyRecords';

/** Single hands, and what the coach says about them. */
export type HandsService = {
  'POST /v1/hands/desktop-sync': { body: { hand: unknown; localId: string }; answer: unknown };
  'GET /v1/hands/:id': { answer: { status: 'success'; data: ServiceHand } };
  /**
   * Whether ids that are stored elsewhere stand for these hands, in the order in which they are asked about. Those of another user
   * don't.
   */
  'POST /v1/hands/known': { body: { named: NamedId[] }; answer: { data: boolean[] } };
  /** Writes the comments on a graded hand again. `GET /v1/hands/:id` has them a little later. */
  'POST /v1/hands/:id/narration/retry': { answer: { narration: NonNullable<HandAnalysis['narration']> } };
  /** Accepted at once. Everything else is told on the channel `analysis-{requestId}`. */
  'POST /v1/hands/:id/analyze': { body: { requestId: string }; answer: AcceptedAnalysis };
  /** The same for the text of a hand history, and for a hand that is told in words. */
  'POST /v1/hands/analyze-text': {
    body: AnalyzeTextRequest | CheckTextRequest;
    answer: AcceptedAnalysis | TextCheck;
  };
  /** What its sender knows of the players of a hand that came alone. */
  'PATCH /v1/hands/:id': { body: { villainProfiles: VillainProfiles }; answer: { status: 'success' } };
  /** Hands that are still to be judged anew, and whose profiles of opponents have no `hints`. They wait until `judged-anew` is asked. */
  'GET /v1/old-profiles': { answer: { data: OldProfiles[] } };
  /** What newer rules of the service have made of its analyses, from a place on. 0 is the first. */
  'GET /v1/judged-anew': { query: { from: number }; answer: { data: { news: JudgedAnew[]; isUnderWay: boolean } } };
  'GET /v1/hands/:id/solver': { answer: HandSolverState | OlderSolverData };
  'GET /v1/hands/:id/spot': { answer: StudySpotAnswer };
  /** What was told on the channel of an analysis, for who has missed some of it. 0 is the first event. */
  'GET /v1/analysis-requests/:requestId/events': { query: { from: number }; answer: { data: EventLog } };
};

/** An id of the service, with the hand that it is said to be for: see `playedHandOf`. */
export type NamedId = { id: string; playedHand: string };

/** They were sent with a session, or with a hand that came alone. */
export type OldProfiles = { kind: 'session' | 'hand'; id: string };

/** A hand that has another analysis now, or a session with another review. */
export type JudgedAnew = { place: number; kind: 'hand' | 'review'; id: string };

/** A hand as the service keeps it. Its id is a text and has nothing to do with ours. */
export type ServiceHand = HandRecord & {
  _id: string;
  createdAt: string;
  /** When its player marked it as looked at. */
  reviewedAt?: string | null;
  indexInCollection: number;
  analysis: HandAnalysis | null;
  /** Somebody has asked for its analysis, which is not whole yet. */
  isUnderWay?: boolean;
} & ToldFacts;

export type AnalyzeTextRequest = ToldOptions &
  CheckedHand & {
    description: string;
    requestId: string;
    stream?: boolean;
    /** Puts what the solver says into each decision of the stored analysis. */
    embedFullSolver?: boolean;
    isOneOff?: boolean;
    villainProfiles?: VillainProfiles;
  };
export type AcceptedAnalysis = { status: 'accepted'; requestId: string };

/** How far the solves of a hand are, decision by decision. */
export type HandSolverState = {
  version: 'v3';
  snapshots: SolvedSnapshot[];
  /** By seat. */
  player_ranges: Record<string, PlayerRange>;
};
/** What an analysis from before these studies keeps apart from itself. Our own service has none. */
export type OlderSolverData = {
  version?: undefined;
  /** "success", or else there is a message. */
  status: string;
  message?: string;
  data?: { snapshots?: DecisionSnapshot[]; playerRanges?: unknown };
};
export type SolvedSnapshot = {
  snapshot_index: number;
  /** "flop" */
  street: string;
  status: 'queued' | 'running' | 'ready' | 'failed' | 'unsupported';
  reason?: string;
  error?: string;
  solver_ref?: SolverRef;
};

export type StudySpotAnswer = { spot: (StudySpot & { library: LibraryMatch }) | null };
/** Whether a stored solve served. Stacks are those behind on the flop. */
export type LibraryMatch = { result: 'exact' | 'close' | 'new'; usedStackBb: number; actualStackBb: number };

/** What is told while a hand is studied, as the data of `study_step`. */
export type StudyStep = { handId: string } & (
  | ({ step: 'spot' } & StudySpot)
  | ({ step: 'library' } & LibraryMatch)
  | {
      step: 'streets';
      streets: Partial<Record<string, 'solving' | 'ready' | 'failed'>>;
      cards: { turn?: string; river?: string };
    }
  | { step: 'graded'; street: string; decisions: StudyDecision[] }
  /** To the question that a hand told in words ends with. */
  | ({ step: 'answer' } & StudyAnswer)
);

export type EventLog = {
  /** Somebody has told something on this channel. */
  found: boolean;
  events: { event: string; data: Record<string, unknown> }[];
  /** Where to go on reading. */
  next: number;
  /** Since the last event. */
  idleMs: number;
};
