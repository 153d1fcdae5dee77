/*
 * Builds a replay around the solved hand with the given snapshot as its only decision, and hands
 * that hand to the children. They find the replay through the scope around them.
 */
import { type ReactNode, useMemo } from 'react';
import type { DecisionSnapshot } from '../../../bridge/service';
import { createReplay, type HandAnalysisRecord, type ReplayHand, ReplayScope } from '../../../interface/replay';
import { useSolvedHand } from './solvedDecision';

type DecisionReplayProps = {
  snapshot: DecisionSnapshot;
  analysis?: HandAnalysisRecord;
  children: (hand: ReplayHand) => ReactNode;
};

/** A replay of the solved hand that points at a decision, for what follows the replay around it. */
export function DecisionReplay({ snapshot, analysis, children }: DecisionReplayProps) {
  const solved = useSolvedHand() as unknown as ReplayHand;
  // Seeking comes after loading, since the decision it points at is part of what is loaded. A new
  // snapshot or analysis object makes a new replay and loses its position.
  const replay = useMemo(() => {
    const made = createReplay();
    // The last flop decision of the hand lends its place, and the snapshot is attached there as
    // number 0.
    const { actionIndex } = solved.analysis!.decisionPointIndices!.findLast(({ street }) => street === 'FLOP')!;
    const decisionPointIndices = [{ actionIndex, snapshotIndex: 0 }];
    // Spread last, so a given analysis can override the snapshots and the points.
    made.getState().initializeWithHand(solved, [], { snapshots: [snapshot], decisionPointIndices, ...analysis });
    made.getState().seekToDecision(actionIndex);
    return made;
  }, [solved, snapshot, analysis]);
  return <ReplayScope replay={replay}>{children(solved)}</ReplayScope>;
}
