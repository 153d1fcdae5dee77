import { useEffect } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { rangeViewAvailability } from '../../replay';
import { getLiveStudyRow } from '../../replay/analysis/liveStudy';
import { replayStore, useReplay } from '../../replay/replayStore';
import { studyHandKey, studyStore, useStudyDecisionLoader } from '../../solves';
import { useOpenStudy } from '../study/openStudy';

/** Keeps what the solver says at the decision on the table, also while the hand is still being studied. */
export function useSolvesOfHand() {
  const hand = useReplay(replay => replay.hand);
  const { enabled: hasRanges, reason } = useReplay(
    useShallow(({ hand, analysisData }) => rangeViewAvailability(hand, analysisData)),
  );
  const viewMode = useReplay(replay => replay.viewMode);
  const handId = studyHandKey(hand);
  const row = useOpenStudy(study => getLiveStudyRow(study, handId === null ? null : String(handId)));
  const isDone = useOpenStudy(study => study.status?.status === 'done');
  useStudyDecisionLoader(hand);

  useEffect(() => {
    if (!hasRanges && viewMode === 'range') replayStore.getState().setViewMode('table');
  }, [hasRanges, viewMode]);

  const isReady = row?.status === 'ready';
  useEffect(() => {
    const { retryIfPending, snapshotIndex } = studyStore.getState();
    if (isReady && handId !== null) retryIfPending(handId, snapshotIndex);
  }, [isReady, handId]);

  const isGraded = row?.phase === 'scored' || (isReady && isDone);
  useEffect(() => {
    const { loadDecision, snapshotIndex, handId: shownId } = studyStore.getState();
    if (isGraded && handId !== null && String(shownId) === String(handId)) {
      void loadDecision(handId, snapshotIndex, { force: true });
    }
  }, [isGraded, handId]);

  return { hasRanges, reason };
}
