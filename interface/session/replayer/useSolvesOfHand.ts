/*
 * Ties the replayed hand to the solver's results. It loads the decision through the study store
 * and, as the live study moves on, asks again at two points: when the hand's row becomes ready,
 * and when its grades are there. It also leaves the range view when that is not available.
 */
import { useEffect } from 'react';
import { rangeViewAvailability, useReplay, useReplayStore } from '../../replay';
import { getLiveStudyRow } from '../../replay/analysis/liveStudy';
import { studyHandKey, useStudyDecisionLoader, useStudyStore } from '../../solves';
import { useOpenStudy } from '../study/openStudy';

/** Keeps what the solver says at the decision on the table, also while the hand is still being studied. */
export function useSolvesOfHand() {
  const replay = useReplayStore();
  const study = useStudyStore();
  const hand = useReplay(({ hand }) => hand);
  const hasRanges = useReplay(({ hand, analysisData }) => rangeViewAvailability(hand, analysisData).enabled);
  const viewMode = useReplay(({ viewMode }) => viewMode);
  const handId = studyHandKey(hand);
  const row = useOpenStudy(open => getLiveStudyRow(open, handId === null ? null : String(handId)));
  const isDone = useOpenStudy(({ status }) => status?.status === 'done');
  useStudyDecisionLoader(hand);

  useEffect(() => {
    if (!hasRanges && viewMode === 'range') replay.getState().setViewMode('table');
  }, [replay, hasRanges, viewMode]);

  const isReady = row?.status === 'ready';
  useEffect(() => {
    // The position is read when the effect runs and is not a dependency, so stepping through the
    // hand does not trigger a retry.
    const { retryIfPending, snapshotIndex } = study.getState();
    if (isReady && handId !== null) retryIfPending(handId, snapshotIndex);
  }, [study, isReady, handId]);

  // A row that is ready but not yet scored counts once the whole study is done. The effect below
  // runs when this turns true, not on each event of the study.
  const isGraded = row?.phase === 'scored' || (isReady && isDone);
  useEffect(() => {
    const { loadDecision, snapshotIndex, handId: shownId } = study.getState();
    // The store may have moved to another hand, so its id is compared first, as text on both
    // sides. The forced load then asks again for a decision that may have been loaded before the
    // grades came.
    if (isGraded && handId !== null && String(shownId) === String(handId)) {
      void loadDecision(handId, snapshotIndex, { force: true });
    }
  }, [study, isGraded, handId]);
}
