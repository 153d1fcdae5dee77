import type { Card } from './cards';
import { type ComboClass, classifyCombo } from './comboClass';
import { type EquityPoint, rangeEquity } from './rangeTextEquity';
import type { SolveSide, SolveViewerNode } from './solverNode';
import { serializeWeightedCombos, type WeightedCombo } from './weightedCombos';

/** How the ranges of a node stand against each other. The player to act is the hero here. */
export type NodeEquity = {
  actor: SolveSide;
  board: Card[];
  /** Null, like the curves, when the ranges can't meet. */
  rangeEquity: number | null;
  equityCurves: { hero: EquityPoint[]; villain: EquityPoint[] } | null;
  /** What both ranges are made of, the largest part first. */
  fineComp: { hero: RangePart[]; villain: RangePart[] };
};
export type RangePart = { desc: string; tier: ComboClass['tier']; share: number; combos: string[] };

export function readNodeEquity(node: SolveViewerNode): NodeEquity {
  const { hero, villain } = rangesAtNode(node);
  const result = equityAtNode(node);
  return {
    actor: node.actor,
    board: node.board,
    rangeEquity: result?.equity ?? null,
    equityCurves: result && { hero: result.hero, villain: result.villain },
    fineComp: { hero: partsOf(hero, node.board), villain: partsOf(villain, node.board) },
  };
}

/** The range that acts at a node against the other one there. */
export function equityAtNode(node: SolveViewerNode) {
  const { hero, villain } = rangesAtNode(node);
  return rangeEquity(serializeWeightedCombos(hero), serializeWeightedCombos(villain), node.board);
}

function rangesAtNode({ combos, actor, range_oop, range_ip, board }: SolveViewerNode) {
  const isLive = ({ combo, weight }: WeightedCombo) =>
    weight > 0 && !board.includes(combo.slice(0, 2)) && !board.includes(combo.slice(2));
  const own = Object.values(combos)
    .flat()
    .map(({ combo, input_weight }) => ({ combo, weight: input_weight }));
  const others = (actor === 'oop' ? range_ip : range_oop) ?? [];
  return {
    hero: own.filter(isLive),
    villain: others.map(({ combo, reach }) => ({ combo, weight: reach })).filter(isLive),
  };
}

function partsOf(range: readonly WeightedCombo[], board: readonly Card[]): RangePart[] {
  const total = range.reduce((sum, { weight }) => sum + weight, 0);
  const parts = new Map<string, RangePart>();
  for (const { combo, weight } of range) {
    const { desc, tier } = classifyCombo([combo.slice(0, 2), combo.slice(2)], board);
    const part = parts.get(desc) ?? { desc, tier, share: 0, combos: [] };
    part.share += weight / total;
    part.combos.push(combo);
    parts.set(desc, part);
  }
  return [...parts.values()].sort((a, b) => b.share - a.share);
}
