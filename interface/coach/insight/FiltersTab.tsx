/*
 * Chooses by the state of the study store: a note where no ranges can come, a loading shape while
 * the store holds another hand or lacks a node, otherwise the filter panel, whose changes go back
 * through `setComboFilter`.
 */
import { LoadingShape } from '../../pieces/LoadingShape';
import { useReplay } from '../../replay';
import { shownNode, studyHandKey, useStudy, useStudyDecisionLoader } from '../../solves';
import { RangeFiltersPanel } from '../../study';

const WITHOUT_RANGE = ['preflop', 'unsupported', 'failed'];

/** Beside the ranges of a decision: which hands of them are wanted. */
export function FiltersTab() {
  const hand = useReplay(replay => replay.hand);
  useStudyDecisionLoader(hand);
  const status = useStudy(study => study.status);
  // Compared as strings, so 91 and '91' are the same hand.
  const isOfHand = useStudy(({ handId }) => String(handId) === String(studyHandKey(hand)));
  const node = useStudy(shownNode);
  const setComboFilter = useStudy(study => study.setComboFilter);
  // Another card has no node until it is solved.
  if (isOfHand && (WITHOUT_RANGE.includes(status) || (status === 'ready' && !node))) {
    return (
      <p className="type-small text-text-2 transition-opacity delay-150 starting:opacity-0">
        Filters come with the decisions that have a solve.
      </p>
    );
  }
  if (!isOfHand || !node) return <LoadingShape className="h-60" />;
  return <RangeFiltersPanel node={node} onChange={setComboFilter} />;
}
