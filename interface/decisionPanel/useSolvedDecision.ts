import { useEffect, useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { snapshotWithRead } from '../../reads/snapshot/snapshotWithRead';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { unknownReason, withKnownFigures } from '../../study/noGrade';
import { isRareLine } from '../../study/rareLine';
import { nodeAt } from '../../study/solves';
import { keepEqual } from '../kit/keepEqual';
import { useReplay, useReplayStore } from '../replay';
import { type LedgerReadState, useStudyRead } from '../solveReads';
import { studyHandKey, useStudy, useStudyDecisionLoader } from '../solves';
import { heroComboOf } from '../solves/heroCombo';

/** The player's decision as its solve has it: the node, his hand there, and what the worker has read of them. */
export type SolvedDecision = {
  /** Null where the decision has no solve, or as long as it isn't there. */
  node: SolveViewerNode | null;
  artifactId: string | null;
  positions: Record<SolveSide, string> | null;
  combo: string | null;
  read: LedgerReadState;
  /** Figures are on their way. */
  isHydrating: boolean;
};

/**
 * Reads the decision in view, and brings into the analysis around what the solves of the hand know beyond it: the figures of the
 * decision, and the ranges from before the flop.
 */
export function useSolvedDecision(): SolvedDecision {
  const replay = useReplayStore();
  const hand = useReplay(state => state.hand);
  const analysis = useReplay(state => state.analysisData);
  const snapshot = useReplay(state => state.getCurrentSnapshot());
  const snapshotIndex = useReplay(state => state.getCurrentSnapshotIndex());
  useStudyDecisionLoader(hand);
  const study = useStudy(
    useShallow(({ handId, snapshotIndex, status, artifact, solverRef, heroSide, playerRanges }) => ({
      handId,
      snapshotIndex,
      status,
      artifact,
      solverRef,
      heroSide,
      playerRanges,
    })),
  );
  const isOfHand = study.handId !== null && String(study.handId) === String(studyHandKey(hand));
  const isKnown = Boolean(snapshot?.solverRef) && unknownReason(snapshot?.noGrade) === null;
  const isWanted = isKnown && !snapshot?.solverTags;
  const { artifact, solverRef, heroSide } = study;
  const isRead = isOfHand && study.status === 'ready' && study.snapshotIndex === snapshotIndex;
  const combo = useMemo(
    () => (isRead && artifact && solverRef ? heroComboOf(artifact, solverRef.nodeIndex, hand, heroSide) : null),
    [isRead, artifact, solverRef, hand, heroSide],
  );
  // Wherever the player looks meanwhile, this is his decision.
  const own = (isRead && isKnown && artifact && solverRef && nodeAt(artifact.viewer, solverRef.nodeIndex)) || null;
  // An analysis of earlier days doesn't know that there is nothing to tell.
  const isRare = own !== null && isRareLine(own);
  const node = isRare ? null : own;
  const place = node && solverRef;
  const read = useStudyRead(place ? { artifactId: place.solveKey, nodeIndex: place.nodeIndex, combo } : null);
  const { status } = read;

  // The study forgets the ranges at each step, the analysis must not.
  const playerRanges = (isOfHand && study.playerRanges) || null;
  useEffect(() => {
    if (!analysis) return;
    const known = analysis.playerRanges ?? null;
    const ranges = playerRanges ? keepEqual(known, playerRanges) : known;
    const isAnswered = isWanted && status === 'ready' && snapshot !== null;
    if (ranges === known && !isAnswered && !isRare) return;
    const newsOf = (one: DecisionSnapshot) =>
      isRare ? { ...one, noGrade: 'rare' as const } : isAnswered ? snapshotWithRead(one, read) : one;
    const snapshots = analysis.snapshots?.map(one => (one === snapshot ? newsOf(one) : one));
    replay.getState().setAnalysisData({
      ...analysis,
      snapshots: snapshots && withKnownFigures(snapshots),
      playerRanges: ranges,
    });
  }, [replay, analysis, playerRanges, snapshot, isWanted, isRare, status, read]);

  const isReading = Boolean(place) && status !== 'ready' && status !== 'failed';
  return {
    node,
    artifactId: place ? place.solveKey : null,
    positions: artifact?.viewer.positions ?? null,
    combo,
    read,
    isHydrating: isWanted && (study.status === 'loading' || isReading),
  };
}
