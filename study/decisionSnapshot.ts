import type { GlossaryHit } from './glossary/glossaryHits';
import type { ComboStrategy, HandFeatures } from './handFacts';
import type { SnapshotInput } from './heroDecisions';
import type { NoGrade } from './noGrade';
import type { PoolTendency } from './opponent/poolTendency';
import type { PotOdds } from './price/potOdds';
import type { ClassGrid } from './rangeGrid';
import type { RangeCategory } from './rangeSide';
import type { SolverBlock } from './solverBlock';
import type { StrategyAction } from './strategyAction';
import type { AnalysisSnapshot } from './studyRecords';

/**
 * One analysed decision as it may be stored. Older analyses, drills and other pipelines fill only some of what a study fills
 * today, and some fields that it no longer knows.
 */
export type DecisionSnapshot = Loose<
  Omit<AnalysisSnapshot, 'solver' | 'snapshotInput' | 'solverRef' | 'noGrade' | 'glossaryHits' | 'populationData'>
> & {
  noGrade?: NoGrade;
  mistake?: DecisionMistake | null;
  /** The hero's cards in the suits of the solve: "AhKd". */
  heroCombo?: string | null;
  streetCommentLinked?: unknown;
  glossaryHits?: GlossaryHit[];
  solver?: DecisionSolver | null;
  /** `anchor` is "nearest-node" where the solve lacks the played line. */
  solverRef?: { version?: string; bbSizeChips?: number; anchor?: string; [field: string]: unknown } | null;
  populationData?: DecisionPool | null;
  /** The same in a sentence. */
  populationContext?: { poolRead?: string } | null;
  uiAnalysis?: object | null;
  hasSolverData?: boolean;
  snapshotInput?: DecisionInput | null;
  sre?: unknown;
  cascadeWinningRootId?: string;
  _handId?: string | null;
  _isPublic?: boolean | null;
};

/** What the solver holds against a decision. Actions are in words. */
export type DecisionMistake = {
  /** "Mistake" or "Inaccuracy" */
  severity?: string;
  street?: unknown;
  played?: string;
  best?: string;
  recommendation?: string;
  text?: string;
  description?: string;
  /** In big blinds. */
  evLoss?: number | string;
};

export type DecisionInput = Loose<Omit<SnapshotInput, 'potOdds'>> & {
  potOdds?: DecisionPotOdds | null;
  /** What the hero did, in words. */
  heroAction?: string;
  decisionContext?: {
    /** "call_fold_decision" ... */
    decision_type?: string;
    hero_stack_bb?: number;
    pot_bb?: number;
    spr_at_street_start?: number;
  } | null;
};

export type DecisionPotOdds = Loose<Extract<PotOdds, { isFacingBet: true }>> & {
  winnablePotBB?: number;
  betPctOfPot?: number;
  bet_amount_bb?: number;
  pot_bb?: number;
  pot_odds_ratio?: string;
};

export type DecisionSolver = Loose<
  Pick<SolverBlock, 'nodeId' | 'board' | 'nextToAct' | 'positions' | 'pot' | 'evHero'>
> & {
  /** In big blinds, behind at the decision. */
  stacks?: { oop?: number; ip?: number };
  rangeGrid?: { actor: ClassGrid; other: ClassGrid };
  rangeAdvantage?: DecisionRangeAdvantage | number | null;
  heroRange?: DecisionRange | null;
  villainRange?: DecisionRange | null;
  optimalStrategy?: { recommendedAction?: DecisionAction | null; actionFrequencies?: DecisionAction[] } | null;
  comboStrategy?: DecisionComboStrategy | null;
  handFeatures?: Loose<HandFeatures> | null;
  blockerImpact?: DecisionBlockers | null;
  boardAnalysis?: DecisionBoard | null;
};

/** In percent, and the edge in percentage points, under either name. */
export type DecisionRangeAdvantage = Loose<NonNullable<SolverBlock['rangeAdvantage']>>;
export type DecisionRange = { categories?: DecisionCategory[]; totalCombos?: number };
export type DecisionCategory = Loose<Omit<RangeCategory<StrategyAction>, 'strategyActions'>> & {
  displayName?: string;
  strategyActions?: DecisionAction[];
  /** Starting hands, where `combos` are missing. */
  hands?: string[];
};
export type DecisionAction = Loose<Omit<StrategyAction, 'sizing'>> & {
  displayName?: string;
  sizing?: { bb?: number | string; potFraction?: number } | null;
  isAggressive?: boolean;
};
export type DecisionComboStrategy = Loose<Omit<ComboStrategy<StrategyAction>, 'topActions'>> & {
  topActions?: DecisionAction[];
  strategyActions?: DecisionAction[];
  handFeatures?: DecisionArchetype | null;
  /** How many hands it was read from, where the solve lacks this one. */
  candidateCount?: number;
  equityWindow?: { candidateCount?: number; equityFallbackUsed?: boolean } | null;
};
/** What kind of hand it is. */
export type DecisionArchetype = NonNullable<DecisionCategory['archetype']>;

/** How the player pool answers here. `showdown` tells what its river bets hold. */
export type DecisionPool = Loose<PoolTendency> & {
  showdown?: { strength?: string; matchup?: string; line?: string };
};

type Blockers = NonNullable<SolverBlock['blockerImpact']>;
export type DecisionBlockers = Loose<Omit<Blockers, 'topBlocked'>> & {
  /** Of the hands that call a bet. Only a read knows them. */
  callsBlockedPct?: number;
  topBlocked?: (Loose<Omit<Blockers['topBlocked'][number], 'percentage'>> & { percentage?: number | string })[];
};
export type DecisionBoard = Loose<SolverBlock['boardAnalysis']> & {
  isTrips?: boolean;
  broadwayPotential?: boolean;
  wheelPotential?: boolean;
  /** From 1 to 5. */
  connectedness?: number;
  highCard?: string;
};

/** The same record with anything missing, and words that nobody knows yet. */
type Loose<Value> = Value extends string
  ? string
  : Value extends boolean
    ? boolean
    : Value extends readonly (infer Item)[]
      ? Loose<Item>[]
      : Value extends object
        ? { [Key in keyof Value]?: Loose<Value[Key]> }
        : Value;
