import type { Card } from '../../poker/cards';
import type { SolveSide } from '../../poker/solverNode';
import type { HandArchetype } from '../../study/archetype';
import type { BlockerImpact } from '../../study/blockerImpact';
import type { BoardSummary } from '../../study/boardSummary';
import type { NextStreetAnalysis } from '../../study/nextCardOutlook';

/**
 * What the tags are made of. It looks like the solver block of the service, but speaks in action codes ("B 33"), its `freq`
 * is a fraction, and its values are solver chips. The hero is whoever acts.
 */
export type TagBlock = {
  nodeId: string;
  sim: 1;
  board: Card[];
  nextToAct: SolveSide;
  boardAnalysis: BoardSummary;
  rangeAdvantage: RangeAdvantage | null;
  heroRange: RangeSide;
  villainRange: RangeSide;
  optimalStrategy: OptimalStrategy | null;
  // Only for a combo that the node holds.
  comboStrategy?: ComboStrategy;
  handFeatures?: HandFeatures;
  blockerImpact?: BlockerImpact;
};

/** In percent. */
export type RangeAdvantage = {
  heroEquity: number;
  villainEquity: number;
  equityDelta: number;
  heroEvShare: number | null;
  heroValuePct: number;
  villainValuePct: number;
  valueDelta: number;
};

type ArchetypeFields = Pick<HandArchetype, 'madeTier' | 'pairSubtype' | 'drawFlags'>;

export type RangeSide = { totalCombos: number; categories: RangeCategory[] };
export type RangeCategory = ArchetypeFields & {
  name: string;
  archetype: HandArchetype;
  comboCount: number;
  /** The same as `percentOfRange`, as a fraction. */
  frequency: number;
  percentOfRange: number;
  /** What the hero does most with it. */
  strategyActions?: TagAction[];
  combos: string[];
};

/** "Check", "Call", "Fold", "All-in", or the code of a bet or a raise. `frequency` is in percent. */
export type TagAction = { action: string; frequency: number; ev: number | null; sizing: ActionSizing | null };
export type ActionSizing = { potFraction: number; percentage: number; amountBB: number; category: SizeCategory };
export type SizeCategory = 'small' | 'medium' | 'large' | 'overbet' | 'massive-overbet';

export type OptimalStrategy = {
  recommendedAction: TagAction;
  /** Those that are played at least now and then, with the frequency as a fraction too. */
  actionFrequencies: (TagAction & { freq: number })[];
};

export type ComboStrategy = ArchetypeFields & {
  heroHand: string;
  archetype: HandArchetype;
  category: string;
  equityVsRange: number | null;
  topActions: TagAction[];
  recommendedAction: string;
  confidence: 'high' | 'medium' | 'low';
};

export type HandFeatures = ArchetypeFields & {
  archetype: HandArchetype;
  categoryName: string;
  equityVsRange: number | null;
  nextStreetAnalysis: NextStreetAnalysis | null;
};
