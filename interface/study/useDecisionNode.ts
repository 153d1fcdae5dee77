import { useMemo } from 'react';
import { nodeAt } from '../../study/solves';
import { useReplay } from '../replay';
import { usePlayedLines } from '../solves/playedPaths';
import { useStudy } from '../solves/studyStore';
import { studyHandKey } from '../solves/useStudyDecisionLoader';
import { followedNode } from './followedNode';
import { useHandDecisions } from './timeline/handDecision';

/** Where the solves of the hand have the decision that comes next, whoever makes it. Null while that isn't known. */
export function useDecisionNode() {
  const { decisions, decision } = useHandDecisions();
  const handId = useReplay(({ hand }) => studyHandKey(hand));
  const snapshotIndex = useReplay(replay => replay.getCurrentSnapshotIndex());
  const playedLines = usePlayedLines();
  const { graph, solverRef, playedIds, playedArtifacts, heroSide } = useStudy(study => study);
  const isRead = useStudy(
    study =>
      study.status === 'ready' && study.snapshotIndex === snapshotIndex && String(study.handId) === String(handId),
  );
  return useMemo(() => {
    if (!isRead) return null;
    const own = graph.artifacts[graph.rootArtifactId!];
    // A hand that ends with the player's question has no action there, only the place that was solved for it.
    if (!decision) {
      const node = own?.job.result && nodeAt(own.job.result.viewer, solverRef?.nodeIndex);
      return node ? { artifactId: own.id, node } : null;
    }
    const artifacts = [own, ...playedIds.map(id => playedArtifacts[id])];
    return followedNode({
      decisions,
      decision,
      artifacts: artifacts.filter(artifact => artifact !== undefined),
      playedLines,
      heroSide,
    });
  }, [isRead, decisions, decision, graph, solverRef, playedIds, playedArtifacts, playedLines, heroSide]);
}
