import { useEffect } from 'react';
import type { HandId } from '../solves/handSolver';
import { useStudyStore } from '../solves/studyStore';
import { useHandDecisions } from './timeline/handDecision';
import { useDecisionNode } from './useDecisionNode';

/** Shows the node of each decision that the replay comes to, unless the player goes elsewhere before it is known. */
export function useFollowedDecision(handId: HandId | null) {
  const study = useStudyStore();
  const { decision } = useHandDecisions();
  const key = `${handId}:${decision?.index ?? 'question'}`;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each decision is followed once
  useEffect(() => study.getState().follow(), [study, key]);

  const found = useDecisionNode();
  // biome-ignore lint/correctness/useExhaustiveDependencies: two decisions may have the same node
  useEffect(() => {
    if (found) study.getState().showFollowed({ artifactId: found.artifactId, nodeIndex: found.node.node_index });
  }, [study, key, found]);
}
