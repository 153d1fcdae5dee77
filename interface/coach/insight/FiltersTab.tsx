import { LoadingShape } from '../../pieces/LoadingShape';
import { RangeFiltersPanel, studyHandKey, useStudy, useStudyDecisionLoader } from '../../study';
import { useReplay } from '../../table';

/** Beside the ranges of a decision: which hands of them are wanted. */
export function FiltersTab() {
  const hand = useReplay(replay => replay.hand);
  useStudyDecisionLoader(hand);
  const isReady = useStudy(({ status, handId }) => status === 'ready' && String(handId) === String(studyHandKey(hand)));
  const node = useStudy(study => study.shownNode);
  const setComboFilter = useStudy(study => study.setComboFilter);
  if (!isReady || !node) return <LoadingShape className="h-60" />;
  return <RangeFiltersPanel node={node} onChange={setComboFilter} />;
}
