/*
 * Counts how many combos of a range become impossible because the hero holds one of their cards.
 * Each group gets one archetype and its list of blocked combos, and all figures are drawn from
 * these lists. Combos count as one each, without weights.
 */
import { roundTo } from '../figures/rounding';
import type { Card } from '../poker/cards';
import { handClassOfCombo } from '../poker/startingHands';
import { cardsOf, type HandArchetype, handArchetypeOf, isDrawArchetype, isValueArchetype } from './archetype';
import type { CompositionGroup } from './nodePolicy';

/** What the hero's two cards take out of the other range, counted in combos. */
export type BlockerImpact = {
  combosBlockedPct: number;
  valueBlockedPct: number;
  /**
   * Runs the other way from the two above: high means that few bluffs are blocked. It is 100 where
   * the range has no bluffs.
   */
  bluffsUnblockedPct: number;
  totalCombosBlocked: number;
  /**
   * A combo with both hero cards counts under each. With AsKd against AsKd, AsQs, KdQd and 7h7c,
   * each card removes 50 %, but together they block 75 %.
   */
  cardRemoval: { card: Card; percentage: number }[];
  /** The classes that lose most. */
  topBlocked: BlockedClass[];
};
export type BlockedClass = {
  name: string;
  archetype: HandArchetype;
  combosBlocked: number;
  /**
   * Share of this class that is blocked. The order of topBlocked follows the count instead, so a
   * small class that is wholly blocked can stand below a large one.
   */
  percentage: number;
  examples: string[];
};

export function blockerImpactOf(
  combo: string,
  groups: readonly CompositionGroup[],
  board: readonly Card[],
): BlockerImpact {
  const hero = cardsOf(combo);
  // On the river there are no draws any more, only hands that missed.
  const isBluff = (archetype: HandArchetype) =>
    board.length === 5 ? archetype.madeTier === 'HighCard' : isDrawArchetype(archetype);
  const holds = (card: Card) => (other: string) => cardsOf(other).includes(card);
  // The first combo speaks for its whole group, so a group must not be empty and its combos should
  // share one archetype.
  const classes = groups.map(({ combos }) => ({
    archetype: handArchetypeOf(combos[0]!, board),
    combos,
    blocked: combos.filter(other => hero.some(card => holds(card)(other))),
  }));
  // Pools the combos before dividing, so large classes weigh more: 3 of 4 and 1 of 12 give 4 of
  // 16, or 25 %.
  const percentBlocked = (some: typeof classes) => {
    const all = some.flatMap(({ combos }) => combos).length;
    return all === 0 ? 0 : (some.flatMap(({ blocked }) => blocked).length / all) * 100;
  };
  const blocked = classes.flatMap(one => one.blocked);
  const total = classes.flatMap(({ combos }) => combos).length;
  return {
    combosBlockedPct: roundTo(percentBlocked(classes), 1),
    valueBlockedPct: roundTo(percentBlocked(classes.filter(({ archetype }) => isValueArchetype(archetype))), 1),
    bluffsUnblockedPct: roundTo(100 - percentBlocked(classes.filter(({ archetype }) => isBluff(archetype))), 1),
    totalCombosBlocked: blocked.length,
    cardRemoval: hero.map(card => ({
      card,
      percentage: total === 0 ? 0 : roundTo((blocked.filter(holds(card)).length / total) * 100, 1),
    })),
    topBlocked: classes
      .filter(one => one.blocked.length > 0)
      .sort((a, b) => b.blocked.length - a.blocked.length)
      .slice(0, 5)
      .map(({ archetype, combos, blocked }) => ({
        name: archetype.displayName,
        archetype,
        combosBlocked: blocked.length,
        percentage: roundTo((blocked.length / combos.length) * 100, 2),
        examples: exampleClasses(blocked),
      })),
  };
}

/** Up to three starting hands. */
export const exampleClasses = (combos: readonly string[], count = 3) =>
  [...new Set(combos.map(handClassOfCombo))].slice(0, count);
