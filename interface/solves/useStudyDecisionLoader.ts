import { useEffect } from 'react';
import { isStudyAnalysis, type ReplayHand, useReplay } from '../replay';
import type { HandId } from './handSolver';
import { useStudyStore } from './studyStore';

/** Keeps the study at the decision where the replay stands. */
export function useStudyDecisionLoader(hand: ReplayHand | null) {
  const study = useStudyStore();
  const snapshotIndex = useReplay(replay => replay.getCurrentSnapshotIndex());
  const isStudied = useReplay(({ analysisData }) => isStudyAnalysis(hand?.analysis ?? analysisData));
  const handId = isStudied ? studyHandKey(hand) : null;
  useEffect(() => {
    if (handId !== null) void study.getState().loadDecision(handId, snapshotIndex);
  }, [study, handId, snapshotIndex]);
}

/** Under which id the service knows a hand. A stored hand has one only once it is there: its own number is another hand's. */
export function studyHandKey(hand: (ReplayHand & { remoteId?: HandId | null }) | null): HandId | null {
  if (!hand) return null;
  return hand.remote_id ?? hand.remoteId ?? (hand.id === undefined ? (hand._id ?? null) : null);
}
