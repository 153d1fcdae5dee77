import type { Card } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import type { SuitMap } from '../solver/suits';
import type { GlossaryHit } from './glossary/glossaryHits';
import type { GradeLabel, SolvedActions } from './grading';
import type { PlayedAction, SnapshotInput } from './heroDecisions';
import type { NoGrade } from './noGrade';
import type { ExploitAdjustment } from './opponent/exploitAdjustments';
import type { PoolTendency } from './opponent/poolTendency';
import type { Assumption, RangeChart } from './preflop/chartRanges';
import type { SkipReason } from './refusals';
import type { SolverBlock } from './solverBlock';
import type { StudyAnswer } from './studyAnswer';

/** Leads from a decision of a hand into the solve that has it. */
export type SolverRef = {
  version: 'v3';
  solveKey: string;
  /** Where the hero decides. */
  nodeIndex: number;
  /** From the suits of the solve to those of the hand. */
  suitMap: SuitMap;
  /** On a later street: the node whose action closed the street before. */
  parent?: { solveKey: string; nodeIndex: number };
  bbSizeChips: number;
  heroSeat: SolveSide;
  match: 'exact' | 'near';
  actual: Geometry;
  used: Geometry;
  rangeCharts: Record<SolveSide, RangeChart>;
  assumptions: Assumption[];
};

/** Pot and stacks at the start of the street. */
export type Geometry = { potBb: number; stackOopBb: number; stackIpBb: number };

/** A decision of the hero, and how it was graded if it was. */
export type StudyDecision = PlayedDecision & (GradedPlay | UngradedPlay);

type PlayedDecision = {
  /** "flop" */
  street: string;
  /** Counted from 0 on each street. */
  heroOrdinal: number;
  actionIndex: number;
  /** A drill made it for the hero, to bring him to what is drilled. It counts nowhere. */
  autoPlayed?: true;
  /** Why it isn't the solve that grades the decision, although it has it. */
  noGrade?: NoGrade;
  /** In words: "call", "bet 3.5bb", "all-in". */
  played: string;
  /** What a drill has told of it, for the coach to repeat. */
  verdict?: string;
};
type GradedPlay = {
  graded: true;
  best: string;
  playedActionId: string;
  bestActionId: string;
  mistake: boolean;
  label: GradeLabel;
  evLossBb: number;
  /** What the solver does there. Missing where the price of a call has graded the play. */
  actions?: SolvedActions;
};
type UngradedPlay = { graded: false } & { [Field in Exclude<keyof GradedPlay, 'graded'>]?: undefined };

/** What the service says about a hand. */
export type HandAnalysis = {
  /** Only of a solved hand. */
  pipeline?: 'study-v3';
  headline: string;
  tlDr: string;
  handScore?: number;
  modelUsed: string;
  /** One for each decision of the hero, also before the flop. Its place is its index everywhere else. */
  snapshots: AnalysisSnapshot[];
  decisionPointIndices: { actionIndex: number; snapshotIndex: number; street: string }[];
  mistakes: Misstep[];
  inaccuracies: Misstep[];
  sizeSubstitutions: { snapshotIndex: number; playedActionId: string }[];
  substitutedDecisionCount: number;
  studyDecisions: StudyDecision[];
  totalDecisionCount: number;
  /** There as soon as the hand is graded, like all that follows. */
  studySummary?: {
    score?: number;
    scoredDecisionCount: number;
    /** Graded or not, from the flop on. Missing in older ones. */
    decisionCount?: number;
    /** By the charts, without a price. Missing where there are none, and in older ones. */
    preflopMistakeCount?: number;
    totalEvLossBb: number;
  };
  scoredDecisionCount?: number;
  totalEvLossBb?: number;
  /** By which rules it was graded: see `JUDGEMENT_VERSION`. */
  evLossVersion?: number;
  narration?: { status: 'queued' | 'running' | 'ready' | 'failed'; queuedAt?: number; startedAt?: number };
  /** The answer to the question what to do now, for a hand that ends with it. */
  studyAnswer?: StudyAnswer;
  studyUnsupported?: { llmOnly: true; reason: string };
  studyFailed?: { message: string };
  /** Of the conversation with the coach, once there is one. */
  chatId?: string;
  meta: {
    isMultiWay: boolean;
    maxActivePlayers: number;
    shouldSkipSolver: boolean;
    solverSkipReason: SkipReason | null;
  };
};

export type AnalysisSnapshot = {
  index: number;
  /** "FLOP" */
  street: string;
  heroCards: Card[];
  /** "Bet 3.3" */
  heroAction: string;
  /** Empty where the hero is still to decide. */
  decisionPoint: { heroAction?: { action: PlayedAction } };
  solverRef: SolverRef | null;
  /** The hand had left what the solve knows, or had a hand with which nobody reckons. */
  ungraded?: true;
  /** Why it isn't the solve that grades the decision, although it has it. */
  noGrade?: NoGrade;
  streetComment?: string;
  /** Its figures and words tell an overpair on a paired board from other pairs. Missing in older ones. */
  knowsPairs?: true;
  /** The terms that the comment uses. */
  glossaryHits?: GlossaryHit[];
  snapshotInput: SnapshotInput;
  solver?: SolverBlock;
  /** What the decision is about, in a word each: "[PREFLOP:SCENARIO:RFI]". */
  solverTags?: string[];
  /** What the opponent does wrong, the best first and the others as one text. */
  villainContext?: { exploitAdvice: string; adjustments?: string };
  exploitations?: ExploitAdjustment[];
  populationData?: PoolTendency;
};

export type Misstep = {
  snapshotIndex: number;
  street: string;
  playedActionId: string;
  bestActionId: string;
  /** In big blinds. */
  evLoss: number;
  /** The loss in percent of the pot, at most 100. */
  severity: number;
  label: 'mistake' | 'inaccuracy';
  /** The size that was really played, in big blinds. */
  sizeSubstitution?: { played: number };
};
