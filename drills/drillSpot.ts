import type { Card } from '../poker/cards';
import type { HandArchetype } from '../study/archetype';
import type { GlossaryHit } from '../study/glossary/glossaryHits';
import type { HandFeatures } from '../study/handFacts';
import type { RangeCategory, RangeSide } from '../study/rangeSide';
import type { SolverBlock } from '../study/solverBlock';

/**
 * One decision of one hand, with the solver's answer to it. Amounts are in big blinds, but action texts count chips. What is
 * missing has a default with everybody who reads it.
 */
export type DrillSpot = {
  _id: string;
  /** Its slug in the catalogue. */
  concept?: string;
  street?: SpotStreet;
  /** What is dealt by now. */
  board?: Card[];
  /** The same for boards that differ in their suits alone. */
  boardSig?: string;
  /** "AhKd" */
  heroCards?: string;
  villainCards?: string;
  heroPosition?: string;
  villainPosition?: string | null;
  /** Whether the hero acts last after the flop. */
  heroPositionRelative?: 'oop' | 'ip';
  /** "SRP", "3BP" or "4BP", in any case. */
  potType?: string;
  /** "cash" or "mtt" */
  gameType?: string;
  /** What the hero sat down with, or the shorter stack. */
  effectiveStackBB?: number;
  /** What he has left. */
  stackBB?: number;
  /** With the bets that lie open. */
  potBB?: number;
  /** The unit of the action texts. */
  bbSizeChips?: number;
  /** Everything from the flop on, before the flop the raises: "check", "bet 35". */
  actionHistory?: string[];
  /** "[PREFLOP:SCENARIO:RFI]" */
  solverTags?: string[];
  comboStrategy?: {
    /** The whole menu, most frequent first, also what the hand never does. */
    topActions?: SpotAction[];
    archetype?: Partial<HandArchetype>;
    /** In percent. */
    equityVsRange?: number | null;
  };
  optimalStrategy?: { recommendedAction?: SpotAction; actionFrequencies?: SpotAction[] };
  coachExplanation?: { explanation?: string; glossaryHits?: GlossaryHit[] };
  /** With the starting hand: "AKs". */
  handFeatures?: Partial<HandFeatures> & { handNotation?: string };
  rangeAdvantage?: SolverBlock['rangeAdvantage'];
  boardAnalysis?: SolverBlock['boardAnalysis'];
  heroRange?: SpotRange;
  villainRange?: SpotRange;
  blockerImpact?: SolverBlock['blockerImpact'];
  solverRef?: unknown;
  // Only while a whole hand is played.
  /** How often the villain has acted. */
  decisionStep?: number;
  terminal?: boolean;
  lastVillainStep?: { street: string; type: 'check' | 'bet' | 'raise'; bb: number };
};

export type SpotStreet = 'PREFLOP' | 'FLOP' | 'TURN' | 'RIVER';

/** "check", "bet 35", "all-in": how often it is played, in percent, and what it earns, in big blinds. */
export type SpotAction = {
  action: string;
  actionType?: string;
  freq?: number;
  frequency?: number;
  ev?: number | null;
  /** What it gives up against the solver's choice, in big blinds. 0 where the solve can't tell them apart. */
  lossBb?: number;
  /** A check or call that waits with a very strong hand: the solve has no price for it, so it gives up 0 here. */
  isSlowPlay?: true;
  sizing?: { bb?: number } | null;
};

export type SpotRange = Omit<RangeSide<SpotAction>, 'categories'> & {
  categories: (Omit<RangeCategory<SpotAction>, 'strategyActions'> & { strategyActions?: SpotAction[] })[];
};

/** What was answered. `action` is the text of the button: "Call", "Bet 45". */
export type DrillAnswer = {
  action: string;
  sizeBB: number | null;
  sizingResult: SizingResult | null;
  /** How far the size is from the nearest one of the solver, as a fraction of that one. */
  sizingDeviation: number | null;
  isAllIn: boolean;
};
export type SizingResult = 'correct' | 'mix' | 'close' | 'off' | 'wrong';

/** What an answer counts as. */
export type DrillResult = 'correct' | 'acceptable' | 'incorrect';

/** The service is at work on the next spot: whoever hears so asks again. */
export const SPOT_IN_WORK = 'SPOT_IN_WORK';
