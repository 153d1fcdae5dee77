import type { MistakeKind } from '../../study/mistakeKind';
import type { GivenVerdict } from './drills';

/** The mistakes that a player repeats. */
export type PatternsService = {
  'GET /v1/leak-patterns': { answer: { status: 'success'; data: LeakPatterns } };
  /** Marks hands as looked at, or takes the mark away. */
  'POST /v1/hands/reviewed': { body: { handIds: string[]; reviewed: boolean }; answer: { status: 'success' } };
};

/** What cost most stands first in each list, and no habit stands in two lists of drills. */
export type LeakPatterns = {
  patterns: FoundPattern[];
  /** From single decisions of drills. */
  spotDrillPatterns: FoundPattern[];
  /** From whole hands of drills. */
  practicePatterns: FoundPattern[];
};

export type FoundPattern = {
  groupId: string;
  title: string;
  behavior: MistakeKind;
  /** "turn" */
  street: string;
  /** "facing_bet". It and `potType` are "varied" unless it was the same each time. */
  line: string;
  potType: string;
  /** What it has given up in all. A mistake without a price counts like the others. */
  lossBb: number;
  counts: { examples: number; sessions: number; medianSeverity?: number };
  /** How often it happened in the last 30 days. */
  trend: { recentSessionHits: number };
  health: FoundHealth;
  /** Hands, not decisions. */
  review: { reviewed: number; total: number };
  examples: PatternExample[];
};

/** Counted in days on which graded hands were played. */
export type FoundHealth = {
  state: 'chronic' | 'occasional' | 'faded' | 'dormant';
  recentSessionHits: number;
  recentWindow: number;
  /** Since it last happened. */
  sessionsSince: number;
};

/** A decision of a hand, or a drilled spot. */
export type PatternExample = {
  handId?: string;
  snapshotIndex?: number;
  /** What it cost, in percent of the pot. Charts name no price. */
  severity?: number;
  /** The same in big blinds. */
  lossBb?: number;
  spotId?: string;
  street: string;
  /** "fold", "bet", "all_in" */
  actual: string;
  solverAction: string;
  /** "AhKd" */
  heroCards: string;
  board: string;
  /** Of a drilled spot: what was answered, and what the player read about it. */
  given?: GivenVerdict;
};
