/*
 * Reads one decision of a solve into its tags, for a hand or for a whole range. The tag block is
 * built first, then the hand is judged if there is one, and the general tags come before the exact
 * ones in the result. A lone solve goes the same way, once it has been wrapped as a forest of one
 * street and its node, hand and figures have been found there.
 */
import { chipsToBb } from '../../poker/numberFormats';
import { type SolversPlay, solversPlay } from '../../study/bestPlay';
import { leastLossBb } from '../../study/grading';
import { canWait } from '../../study/slowPlay';
import type { SolveArtifact } from '../../study/solves';
import type { NodeCombo, ReadNode } from '../nodes/readNode';
import { buildSolveForest } from '../nodes/solveForest';
import { orNull } from '../orNull';
import { buildNodeRead, type NodeRead } from '../ranges/nodeRead';
import { type HandFigures, handFigures } from '../record/handFigures';
import { heroEquityAt } from '../record/heroEquity';
import { handTruths } from '../truths/handTruths';
import type { JudgedHand } from './decision';
import { exactTags } from './exactTags';
import { snapshotContextOf } from './snapshotContext';
import type { SolverTag } from './solverTag';
import { buildTagBlock, type ReadHand, type TagBlock } from './tagBlock';
import { generateTags } from './tagGenerator';

export type DecisionTags = { tags: SolverTag[]; tagBlock: TagBlock };
type TaggedHand = ReadHand & { figures: HandFigures };

/** What a decision is about: for a hand, or for a whole range. */
export function readTags(read: NodeRead, node: ReadNode, combo: string | null, hand: TaggedHand | null): DecisionTags {
  const tagBlock = buildTagBlock(read, node, hand);
  const judged = hand?.figures.range ? judge(node, hand) : null; // where he can't hold anything, nothing is true of the hand
  const tags = generateTags(tagBlock, snapshotContextOf(read, combo), judged);
  // The exact tags get the hand itself and not the judgement, so a hand that could not be judged
  // can still have them.
  return { tags: [...tags, ...exactTags(read, node, hand?.hero ?? null)], tagBlock };
}

function judge(node: ReadNode, { hero, figures }: TaggedHand): JudgedHand {
  const { menu } = node;
  // Labels, frequencies and values belong together by their place in the menu, so they are joined
  // before the sort. The sort works on the new array and leaves the menu in its order.
  const mix = menu
    .map(({ label }, place) => ({ label, freq: hero.freqs[place]!, ev: hero.evs[place]! }))
    .sort((a, b) => b.freq - a.freq);
  const isFacing = menu.some(({ letter }) => letter === 'F');
  const played = solversPlay(mix, isFacing);
  return { played, truths: handTruths(figures, mix, played), isOnlyPlay: isOnlyPlay(node, hero, played) };
}

/** Whether every other play is held against the player. */
export function isOnlyPlay(
  { board, menu, pot }: Pick<ReadNode, 'board' | 'menu' | 'pot'>,
  { combo, evs }: Pick<NodeCombo, 'combo' | 'evs'>,
  { code, gap }: Pick<SolversPlay, 'code' | 'gap'>,
): boolean {
  const codes = menu.map(({ label }) => label);
  // Another play that can wait is no mistake, whatever the gap. A null gap passes the test below,
  // so then this alone decides.
  const waits = codes.some(
    other => other !== code && canWait({ board, menu: codes, pot }, { combo, action_ev: [...evs] }, other),
  );
  return !waits && (gap === null || chipsToBb(gap) >= leastLossBb('inaccuracy', chipsToBb(pot)));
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
  const figures = orNull(() => handFigures(forest, node, hero, equity));
  // Null from the read, the figures or the tags themselves ends in an empty list. The tags are
  // tried only when both inputs are there.
  return (read && figures && orNull(() => readTags(read, node, combo, { hero, equity, figures }).tags)) ?? [];
}
