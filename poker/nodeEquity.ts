/*
 * Turns both ranges at a solver node into weighted text and has rangeEquity compare them, the
 * acting player's first.
 */
import { rangeEquity } from './rangeTextEquity';
import type { SolveViewerNode } from './solverNode';
import { serializeWeightedCombos, type WeightedCombo } from './weightedCombos';

/** The range that acts at a node against the other one there. */
export function equityAtNode({ combos, actor, range_oop, range_ip, board }: SolveViewerNode) {
  const own = Object.values(combos)
    .flat()
    .map(({ combo, input_weight }) => ({ combo, weight: input_weight }));
  // A missing opposing range counts as empty.
  const others = ((actor === 'oop' ? range_ip : range_oop) ?? []).map(({ combo, reach }) => ({ combo, weight: reach }));
  // A combo is two cards of two characters, "AhKs" as "Ah" and "Ks"; one card on the board rules
  // it out.
  const isLive = ({ combo, weight }: WeightedCombo) =>
    weight > 0 && !board.includes(combo.slice(0, 2)) && !board.includes(combo.slice(2));
  const [hero, villain] = [own, others].map(range => serializeWeightedCombos(range.filter(isLive))) as [string, string];
  return rangeEquity(hero, villain, board);
}
