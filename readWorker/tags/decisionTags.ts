import type { SolveArtifact } from '../../study/solves';
import type { ReadNode } from '../nodes/readNode';
import { buildSolveForest } from '../nodes/solveForest';
import { orNull } from '../orNull';
import { buildNodeRead, type NodeRead } from '../ranges/nodeRead';
import { heroEquityAt } from '../record/heroEquity';
import { exactTags } from './exactTags';
import { snapshotContextOf } from './snapshotContext';
import type { SolverTag } from './solverTag';
import { buildTagBlock, type ReadHand, type TagBlock } from './tagBlock';
import { generateTags } from './tagGenerator';

export type DecisionTags = { tags: SolverTag[]; tagBlock: TagBlock };

/** What a decision is about: for a hand, or for a whole range. */
export function readTags(read: NodeRead, node: ReadNode, combo: string | null, hand: ReadHand | null): DecisionTags {
  const tagBlock = buildTagBlock(read, node, hand);
  const tags = generateTags(tagBlock, snapshotContextOf(read, combo));
  return { tags: [...tags, ...exactTags(read, node, hand?.hero ?? null)], tagBlock };
}

/** The tags alone, from one solve that is known to nobody else. Empty where it doesn't have the decision. */
export function tagsInSolve(solve: SolveArtifact, nodeIndex: number, combo: string): SolverTag[] {
  const { positions } = solve.viewer;
  const street = { id: '', parent: null, root: { positions, preset: '' }, job: { result: solve, snapshot: null } };
  const forest = buildSolveForest({ artifacts: { '': street } }, street);
  const node = forest?.nodeAt(forest.idFor('', nodeIndex) ?? '');
  const hero = node?.byCombo.get(combo);
  if (!forest || !node || !hero) return [];
  const read = orNull(() => buildNodeRead(forest, node));
  const equity = heroEquityAt(node, hero);
  return (read && orNull(() => readTags(read, node, combo, { hero, equity }).tags)) ?? [];
}
