import { useMemo } from 'react';
import { LoadingShape } from '../../pieces/LoadingShape';
import { RangeFiltersPanel, studyHandKey, useStudy, useStudyDecisionLoader } from '../../study';
import { useReplay } from '../../table';

/** Beside the ranges of a decision: which hands of them are wanted. */
export function FiltersTab() {
  const hand = useReplay(replay => replay.hand);
  useStudyDecisionLoader(hand);
  const isReady = useStudy(({ status, handId }) => status === 'ready' && String(handId) === String(studyHandKey(hand)));
  const artifact = useStudy(study => study.artifact);
  const nodeIndex = useStudy(study => study.nodeIndex);
  const setComboFilter = useStudy(study => study.setComboFilter);
  const node = useMemo(() => {
    const nodes = artifact?.viewer.nodes ?? [];
    return nodes.find(({ node_index }) => node_index === nodeIndex) ?? nodes[0];
  }, [artifact, nodeIndex]);
  if (!isReady || !node) return <LoadingShape className="h-60" />;
  return <RangeFiltersPanel node={node} onChange={setComboFilter} />;
}
