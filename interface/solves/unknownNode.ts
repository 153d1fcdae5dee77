import type { SolveViewerNode } from '../../poker/solverNode';
import { unknownReason } from '../../study/noGrade';
import { type GraphArtifact, nodeAt } from '../../study/solves';
import { type HandAnalysisRecord, useReplay } from '../replay';
import { beginsWith } from './playedPath';

type Place = { artifact: GraphArtifact | null | undefined; node: SolveViewerNode | null | undefined };

/** Why nothing is told of a node of the hand's solves: they know too little of it, or of a decision that led there. */
export function unknownNodeReason(
  analysis: HandAnalysisRecord | null | undefined,
  { artifact, node }: Place,
  isOwnHand = false,
): string | null {
  const viewer = artifact?.job.result?.viewer;
  if (!viewer || !node) return null;
  for (const { noGrade, solverRef } of analysis?.snapshots ?? []) {
    const reason = unknownReason(noGrade, isOwnHand);
    const decision = reason && solverRef?.solveKey === artifact.id && nodeAt(viewer, solverRef.nodeIndex as number);
    if (decision && beginsWith(node.history, decision.history)) return reason;
  }
  return null;
}

export const useUnknownNode = (place: Place, isOwnHand = false) =>
  useReplay(({ hand, analysisData }) => unknownNodeReason(hand?.analysis ?? analysisData, place, isOwnHand));
