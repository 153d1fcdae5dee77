import { findChildNode } from '../../poker/solverNode';
import { orderedCombo } from '../../solver/hands';
import type { StreetArtifact, StreetNode } from '../../solver/street';
import { type Grade, gradeAction, solveErrorChips } from '../grading';
import type { HeroDecision, SnapshotInput } from '../heroDecisions';
import { findCombo } from '../nodePolicy';
import { nodeInSuits } from '../nodeSuits';
import { type SolverBlock, solverBlockOf } from '../solverBlock';
import type { SolverRef, StudyDecision } from '../studyRecords';

/** A decision of a hand as its analysis has it. */
export type AskedDecision = HeroDecision & {
  row: StudyDecision;
  /** Null where the hand had left the solve, and before the flop. */
  ref: SolverRef | null;
  /** The solve has only a size near the played one. */
  isNearest: boolean;
};

/** A decision with the place in the solve where it was taken, all in the suits of the hand. */
export type DecisionSpot = {
  decision: AskedDecision;
  node: StreetNode;
  /** The player's own hand, "KdAh". */
  combo: string;
  /** The other player's seat. */
  opponent: string;
  grade: Grade | null;
  /** What the opponent has to decide after an action. Null when that is nothing on this street. */
  nodeAfter: (code: string) => StreetNode | null;
  /** Takes a moment to work out, so only the answers that need it ask for it. */
  block: () => SolverBlock;
};

/** Null for a decision that the solve doesn't have. */
export function decisionSpotOf(
  artifact: StreetArtifact,
  heroCards: readonly string[],
  decision: AskedDecision,
): DecisionSpot | null {
  const { viewer } = artifact;
  const { ref, row, input } = decision;
  const solved = ref && viewer.nodes.find(({ node_index }) => node_index === ref.nodeIndex);
  if (!solved) return null;
  const node = nodeInSuits(solved, ref.suitMap);
  const combo = orderedCombo(heroCards.join(''));
  const own = findCombo(node, combo);
  let block: SolverBlock | undefined;
  return {
    decision,
    node,
    combo,
    opponent: opponentIn(input),
    grade: own && row.playedActionId ? gradeAction(node, own, row.playedActionId, solveErrorChips(artifact)) : null,
    nodeAfter: code => findChildNode(viewer, solved, code) as StreetNode | null,
    block: () => (block ??= solverBlockOf(node, viewer.positions, combo)),
  };
}

export const opponentIn = ({ positions, next_to_act }: SnapshotInput) =>
  positions[next_to_act === 'oop' ? 'ip' : 'oop'];
