/*
 * Turns a solved hand into the shape of an older record and shows it on the table with the range
 * screen. The record goes into a replay store of the scene's own, which is taken to the last
 * decision and switched to the range view. Table and screen stand in that store's scope, so the
 * page's own replay is left alone.
 */
import { useState } from 'react';
import type { ServiceHand } from '../../../bridge/service';
import { createReplay, type HandAnalysisRecord, type ReplayHand, ReplayScope } from '../../../interface/replay';
import { RangeScreen } from '../../../interface/study';
import { PokerTable } from '../../../interface/table';
import { useSolvedHand } from '../examples/solvedDecision';

export const room = 'window';

/** A drilled hand as it was analysed before the studies, which holds its ranges itself. */
export function Scene() {
  const hand = useSolvedHand();
  // React keeps the store that the first render makes, so later renders don't take the user back
  // to the start. The hand goes in first, since the decision is sought within it. With no
  // decisions the seek is skipped.
  const [replay] = useState(() => {
    const made = createReplay();
    const older = olderHand(hand);
    made.getState().initializeWithHand(older, [older], older.analysis);
    const flop = older.analysis?.decisionPointIndices?.at(-1);
    if (flop) made.getState().seekToDecision(flop.actionIndex);
    made.getState().setViewMode('range');
    return made;
  });
  return (
    <ReplayScope replay={replay}>
      <div className="relative h-full">
        <PokerTable fitsHeight />
        <RangeScreen />
      </div>
    </ReplayScope>
  );
}

/**
 * Keeps only the decisions and the snapshots of the analysis and drops its other fields. In each
 * snapshot the solver's reference gives way to a flag, which is false where the reference was
 * null. A hand without an analysis ends up with an empty list of snapshots.
 */
function olderHand({ analysis, ...hand }: ServiceHand): ReplayHand {
  const { snapshots = [], decisionPointIndices } = analysis ?? {};
  const older = {
    decisionPointIndices,
    snapshots: snapshots.map(({ solverRef, ...snapshot }) => ({ ...snapshot, hasSolverData: solverRef !== null })),
  };
  return { ...hand, source: 'drill-play', analysis: older as HandAnalysisRecord };
}
