import { rangeVsRangeEquity } from '../poker/rangeEquity';
import { otherSide, type SolveSide } from '../poker/solverNode';
import type { WeightedCombo } from '../poker/weightedCombos';
import type { StreetNode, StreetReach } from '../solver/street';

/** Of all the hands that somebody can have. */
const STRONGEST = 1 / 10;

/** What somebody began the street with. */
export const rangeBefore = (node: StreetNode, side: SolveSide): WeightedCombo[] =>
  node[`range_${side}`].flatMap(({ combo, root_weight }: StreetReach) =>
    root_weight > 0 ? { combo, weight: root_weight } : [],
  );

/**
 * The hands with which people go on whatever it costs, by what they win from all that the other one can have. Players do wait with them,
 * so each counts in full, however seldom the solver would still have it.
 */
export function strongHandsOf(node: StreetNode, side: SolveSide): WeightedCombo[] {
  const held = node[`range_${side}`].map(({ combo }) => ({ combo, weight: 1 }));
  const equities = rangeVsRangeEquity(held, rangeBefore(node, otherSide(side)), node.board)?.hero;
  const equityOf = ({ combo }: WeightedCombo) => equities?.get(combo) ?? 0;
  return held.toSorted((a, b) => equityOf(b) - equityOf(a)).slice(0, Math.ceil(held.length * STRONGEST));
}
