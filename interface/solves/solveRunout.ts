import { type GraphArtifact, nodeAt } from '../../study/solves';
import { remapArtifactSuits } from './artifactSuits';
import { artifactForStatus, pageSolves } from './resolveSolve';
import type { RunoutRequest } from './runoutRequest';
import { graphArtifactOf } from './solveGraph';
import { isTerminalSolveStatus } from './solverClient';
import { studyClient } from './studyClient';
import type { Study } from './studyStore';

const CONTINUATION_POLL_MS = 1200;

/**
 * Has the next street solved and waits for it.
 * Null when another hand is studied by then: it may share the solve in other suits, and would show this one's cards.
 */
export async function solveRunout(study: Study, request: RunoutRequest): Promise<GraphArtifact | null> {
  const { handId, graph, playedArtifacts, solverRef } = study.getState();
  const isSameHand = () => String(study.getState().handId) === String(handId);
  const { sourceArtifactId, sourceNodeIndex, sourceAction, card, label, returnSelection } = request;
  const source = graph.artifacts[sourceArtifactId] ?? playedArtifacts[sourceArtifactId];
  const node = nodeAt(source?.job.result?.viewer ?? { nodes: [] }, sourceNodeIndex);
  const closingActionIndex = node?.menu.indexOf(sourceAction) ?? -1;
  if (closingActionIndex < 0) throw new Error('This action is not in the solve');

  const suitMap = solverRef?.suitMap;
  const ask = () =>
    studyClient.continuation({
      parentSolveKey: sourceArtifactId,
      nodeIndex: sourceNodeIndex,
      closingActionIndex,
      runout: card,
      ...(suitMap && { suitMap }),
    });
  let status = await ask().catch(ask);
  while (!isTerminalSolveStatus(status)) {
    await new Promise(resolve => setTimeout(resolve, CONTINUATION_POLL_MS));
    if (!isSameHand()) return null;
    status = await studyClient.status(status.solveKey);
  }
  const artifact = await artifactForStatus(pageSolves, status);
  if (!artifact) throw new Error(status.error?.message || 'Solve failed');
  if (!isSameHand()) return null;
  return {
    ...graphArtifactOf(remapArtifactSuits(artifact, suitMap), status.solveKey),
    parent: {
      artifactId: sourceArtifactId,
      nodeIndex: sourceNodeIndex,
      action: sourceAction,
      runout: card,
      label,
      returnSelection,
    },
  };
}
