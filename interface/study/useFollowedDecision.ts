import { useEffect, useRef } from 'react';
import type { HandId } from '../solves/handSolver';
import type { StudyState } from '../solves/studyStore';
import { followedNode } from './followedNode';
import { useHandDecisions } from './timeline/handDecision';

type Following = {
  handId: HandId | null;
  decisionIndex: number;
  playedLines: Parameters<typeof followedNode>[0]['playedLines'];
  selectNode: (artifactId: string, nodeIndex: number) => void;
};

/** Shows the node of each decision that the replay comes to, until the player picks another one. */
export function useFollowedDecision(study: StudyState, { handId, decisionIndex, playedLines, selectNode }: Following) {
  const { decisions, decision } = useHandDecisions();
  const key = decision && `${handId}:${decision.index}`;
  const waiting = useRef<string | null>(null);
  useEffect(() => {
    waiting.current = key;
  }, [key]);

  const { status, snapshotIndex, graph, playedIds, playedArtifacts, heroSide } = study;
  useEffect(() => {
    if (!key || waiting.current !== key || status !== 'ready' || snapshotIndex !== decisionIndex) return;
    const own = graph.artifacts[graph.rootArtifactId!] ?? [];
    const artifacts = [own, playedIds.flatMap(id => playedArtifacts[id] ?? [])].flat();
    const found = followedNode({ decisions, decision, artifacts, playedLines, heroSide });
    if (!found) return;
    waiting.current = null;
    selectNode(found.artifactId, found.nodeIndex);
  });
  return () => {
    waiting.current = null;
  };
}
