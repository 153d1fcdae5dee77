import type { SolveViewerNode } from '../../poker/solverNode';
import { NO_GRADE_REASONS, unknownReason } from '../../study/noGrade';
import { isRareLine } from '../../study/rareLine';
import type { HandAnalysisRecord } from '../replay';

type ShownNode = { artifactId: string; node: SolveViewerNode; isOwnHand: boolean };

/** Why nothing is told of a node of the hand's solves. Null where it is known. */
export function unknownNodeReason(
  analysis: HandAnalysisRecord | null | undefined,
  { artifactId, node, isOwnHand }: ShownNode,
): string | null {
  if (isRareLine(node)) return NO_GRADE_REASONS.rare;
  if (!isOwnHand) return null; // what is unknown of the player's decision is so for his hand alone
  const decision = analysis?.snapshots?.find(
    ({ solverRef }) => solverRef?.solveKey === artifactId && solverRef.nodeIndex === node.node_index,
  );
  return unknownReason(decision?.noGrade);
}
