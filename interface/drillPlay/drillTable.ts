import type {
  AnalysisSummary,
  BetConstraints,
  HandTerminal,
  LiveScriptEntry,
  PendingAnalysis,
} from '../../bridge/service';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { HandAnalysisRecord, ReplayHand } from '../replay';

/** A table of the session, the hand in play, and what became of those before it. */
export type DrillTable = {
  tableId: string;
  rootId: string | null;
  liveHand: DrillHand | null;
  betConstraints: BetConstraints;
  /** Once the hand is over. */
  terminal: Partial<HandTerminal> | null;
  /** An action or a deal is under way. Meanwhile there is no other. */
  inFlight: boolean;
  /** An answer got lost, and so did the question where the hand stands. Whoever acts next asks for that first. */
  isOutOfStep: boolean;
  pendingAnalyses: number;
  /** Finished hands that wait for their analysis, oldest first. */
  pendingAnalysisQueue: PendingAnalysis[];
  /** Analyses that came before it was known here that their hand is over. */
  racingCompletions: number;
  /** In the order in which they came. */
  completedAnalyses: CompletedAnalysis[];
  failedAnalyses: string[];
  handsCompletedCount: number;
  /** In milliseconds, as far as the service tells them. */
  startedAt: number | null;
  endedAt: number | null;
};

/** The hand in play. Who deals may leave out any part of it, also its ids. */
export type DrillHand = Omit<ReplayHand, 'actionScript'> & {
  handId?: string;
  /** Under which the coach and the analysis speak of it. */
  coachHandId?: string;
  concept?: string;
  conceptId?: string;
  info?: { villainPos?: string; conceptId?: string };
  actionScript?: LiveScriptEntry[];
  snapshots?: DecisionSnapshot[];
  analysisData?: Pick<HandAnalysisRecord, 'snapshots' | 'decisionPointIndices'>;
};

/** An analysed hand. Of some nothing but their id is known. */
export type CompletedAnalysis = Partial<AnalysisSummary> & {
  handId: string;
  /** It was not told here, but read from the service. */
  promotedFrom?: 'hydration' | 'reconciliation';
};

export const coachIdOf = ({ coachHandId, _id, handId }: DrillHand) => coachHandId ?? _id ?? handId;
