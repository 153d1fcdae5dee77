import { useEffect, useRef } from 'react';
import type { HandId } from '../solves/handSolver';
import { useHandDecisions } from './timeline/handDecision';
import { useDecisionNode } from './useDecisionNode';

/** Shows the node of each decision that the replay comes to, until the player picks another one. */
export function useFollowedDecision(
  handId: HandId | null,
  selectNode: (artifactId: string, nodeIndex: number) => void,
) {
  const { decision } = useHandDecisions();
  const key = `${handId}:${decision?.index ?? 'question'}`;
  const waiting = useRef<string | null>(null);
  useEffect(() => {
    waiting.current = key;
  }, [key]);

  const found = useDecisionNode();
  useEffect(() => {
    if (waiting.current !== key || !found) return;
    waiting.current = null;
    selectNode(found.artifactId, found.node.node_index);
  });
  return () => {
    waiting.current = null;
  };
}
