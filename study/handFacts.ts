/*
 * Turns one solved hand into three parts: strategy, features and blockers. The archetype and the
 * rounded equity are worked out once and put into both the strategy and the features, so the two
 * cannot disagree. The other player's groups go to the blocker part alone, which is filled even
 * when the equity is null.
 */
import { roundTo } from '../figures/rounding';
import type { Card } from '../poker/cards';
import type { ComboEquity } from '../poker/rangeEquity';
import { type HandArchetype, handArchetypeOf } from './archetype';
import { type BlockerImpact, blockerImpactOf } from './blockerImpact';
import { type NextStreetAnalysis, nextStreetOf } from './nextCardOutlook';
import type { CompositionGroup } from './nodePolicy';

/** What a solve says about one hand of the player to act. Equities are in percent. */
export type HandFacts<Action> = {
  comboStrategy: ComboStrategy<Action>;
  handFeatures: HandFeatures;
  blockerImpact: BlockerImpact;
};
export type ComboStrategy<Action> = {
  heroHand: string;
  archetype: HandArchetype;
  equityVsRange: number | null;
  topActions: Action[];
  recommendedAction: string;
  confidence: 'high' | 'medium' | 'low';
};
export type HandFeatures = Omit<HandArchetype, 'displayName'> & {
  archetype: HandArchetype;
  categoryName: string;
  equityVsRange: number | null;
  nextStreetAnalysis: NextStreetAnalysis | null;
};

type SolvedHand<Action> = {
  combo: string;
  board: readonly Card[];
  /** The most frequent one first. */
  actions: readonly Action[];
  /** Null where the other player can hold nothing. */
  equity: ComboEquity | null;
  villain: readonly CompositionGroup[];
};

export function handFactsOf<Action extends { action: string; frequency: number }>({
  combo,
  board,
  actions,
  equity,
  villain,
}: SolvedHand<Action>): HandFacts<Action> {
  const archetype = handArchetypeOf(combo, board);
  const { displayName, ...features } = archetype;
  // Tests the object and not the number, so an equity of 0 comes out as 0 and only a missing one
  // as null. 0.4567 becomes 45.7.
  const equityVsRange = equity && roundTo(equity.equity * 100, 1);
  // Nothing is sorted here, and an empty list throws. The frequency is in percent: 75 gives high,
  // 74.9 medium and 49.9 low.
  const { action, frequency } = actions[0]!;
  return {
    comboStrategy: {
      heroHand: combo,
      archetype,
      equityVsRange,
      topActions: actions.slice(0, 2),
      recommendedAction: action,
      confidence: frequency >= 75 ? 'high' : frequency >= 50 ? 'medium' : 'low',
    },
    handFeatures: {
      ...features,
      archetype,
      categoryName: displayName,
      equityVsRange,
      nextStreetAnalysis: equity && nextStreetOf(equity),
    },
    blockerImpact: blockerImpactOf(combo, villain, board),
  };
}
