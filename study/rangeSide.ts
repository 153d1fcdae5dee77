import { roundTo } from '../figures/rounding';
import type { Card } from '../poker/cards';
import { type HandArchetype, handArchetypeOf, isValueArchetype } from './archetype';
import { exampleClasses } from './blockerImpact';
import type { CompositionGroup } from './nodePolicy';

/** What one of the two ranges is made of, the largest part first. */
export type RangeSide<Action> = { totalCombos: number; categories: RangeCategory<Action>[] };
export type RangeCategory<Action> = Omit<HandArchetype, 'displayName'> & {
  name: string;
  archetype: HandArchetype;
  comboCount: number;
  /** The same as `percentOfRange`, as a fraction. */
  frequency: number;
  percentOfRange: number;
  /** What the hero does most with it. */
  strategyActions?: Action[];
  combos: string[];
};

export function rangeSideOf<Action, Group extends CompositionGroup = CompositionGroup>(
  groups: readonly Group[],
  board: readonly Card[],
  actionsOf?: (group: Group) => Action[],
): RangeSide<Action> {
  const categories = groups.map((group): RangeCategory<Action> => {
    const archetype = handArchetypeOf(group.combos[0]!, board);
    const { displayName, ...features } = archetype;
    return {
      name: displayName,
      archetype,
      ...features,
      comboCount: group.combos.length,
      frequency: group.share,
      percentOfRange: roundTo(group.share * 100, 1),
      ...(actionsOf && { strategyActions: actionsOf(group) }),
      combos: exampleClasses(group.combos),
    };
  });
  return { totalCombos: categories.reduce((sum, { comboCount }) => sum + comboCount, 0), categories };
}

/** How the ranges stand against each other. All in percent. */
export type RangeAdvantage = {
  heroEquity: number;
  villainEquity: number;
  equityDelta: number;
  heroValuePct: number;
  villainValuePct: number;
  valueDelta: number;
};

export function rangeAdvantageOf(
  heroEquity: number,
  heroRange: RangeSide<unknown>,
  villainRange: RangeSide<unknown>,
): RangeAdvantage {
  const valuePctOf = ({ categories }: RangeSide<unknown>) =>
    categories
      .filter(({ archetype }) => isValueArchetype(archetype))
      .reduce((sum, { frequency }) => sum + frequency * 100, 0);
  const [heroValue, villainValue] = [valuePctOf(heroRange), valuePctOf(villainRange)];
  return {
    heroEquity: roundTo(heroEquity, 1),
    villainEquity: roundTo(100 - heroEquity, 1),
    equityDelta: roundTo(2 * heroEquity - 100, 1),
    heroValuePct: roundTo(heroValue, 1),
    villainValuePct: roundTo(villainValue, 1),
    valueDelta: roundTo(heroValue - villainValue, 1),
  };
}
