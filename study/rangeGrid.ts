import { roundTo } from '../figures/rounding';
import type { SolveSide } from '../poker/solverNode';
import { handClassOfCombo, liveCombosOfClass } from '../poker/startingHands';
import type { StreetNode } from '../solver/street';
import { type NodePolicy, reachOf } from './nodePolicy';
import { actionLabel } from './strategyAction';

/** A range by starting hands. Shares are fractions, one for each action of the menu. */
export type ClassGrid = {
  menu: string[];
  classes: Record<string, { weight: number; combos: number; mix: number[] | null }>;
  shareOfRange: number[] | null;
  combos: number;
};

/** What a player can hold. */
export function rangeGrid(node: StreetNode, side: SolveSide): ClassGrid {
  const reach = reachOf(node, side);
  const inRange: Record<string, number> = {};
  for (const { combo, weight } of reach) {
    const handClass = handClassOfCombo(combo);
    inRange[handClass] = (inRange[handClass] ?? 0) + weight;
  }
  const cells = Object.entries(inRange).map(([handClass, weight]) => {
    const combos = liveCombosOfClass(handClass, node.board).length;
    return [handClass, { weight: Math.min(1, roundTo(weight / combos, 4)), combos, mix: null }] as const;
  });
  return { menu: [], classes: Object.fromEntries(cells), shareOfRange: null, combos: reach.length };
}

/** With what the player does. */
export function actorGrid(node: StreetNode, { mix }: NodePolicy): ClassGrid {
  const { classes, ...grid } = rangeGrid(node, node.actor);
  const played = Object.entries(classes).map(
    ([handClass, cell]) => [handClass, { ...cell, mix: node.classes[handClass] ?? null }] as const,
  );
  return {
    ...grid,
    menu: node.menu.map(actionLabel),
    classes: Object.fromEntries(played),
    shareOfRange: mix.map(({ freq }) => roundTo(freq, 4)),
  };
}
