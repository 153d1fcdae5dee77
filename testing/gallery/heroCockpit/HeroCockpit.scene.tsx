/*
 * Shows the narrow view of a hand within a replay of its own, started from that hand and its
 * analysis. The mere presence of `isSolved` in the address chooses the solved hand, so
 * `?isSolved=0` does too.
 */
import { useState } from 'react';
import { NarrowHand } from '../../../interface/drillReview/hand/NarrowHand';
import { createReplay, type ReplayHand, ReplayScope } from '../../../interface/replay';
import '../examples/coachService';
import { useSolvedHand } from '../examples/solvedDecision';
import { unsolvedHand } from '../examples/unsolvedHand';

export const room = 'window';

/** With a coach to ask about the hand. `?isSolved=1` has all figures instead. */
export const Scene = () =>
  new URLSearchParams(location.search).has('isSolved') ? <SolvedHand /> : <ShownHand hand={unsolvedHand} />;

function SolvedHand() {
  const { analysis, ...solved } = useSolvedHand() as unknown as ReplayHand;
  const { snapshots = [], decisionPointIndices } = analysis!;
  // Copies the snapshots instead of changing those of the hook. Of the analysis, only they and the
  // decision points go on.
  const unreferred = snapshots.map(snapshot => ({ ...snapshot, solverRef: null }));
  return <ShownHand hand={{ ...solved, analysis: { snapshots: unreferred, decisionPointIndices } }} />;
}

function ShownHand({ hand }: { hand: ReplayHand }) {
  // Runs at mounting alone, so a later `hand` doesn't replace the one in the replay.
  const [replay] = useState(() => {
    const made = createReplay();
    made.getState().initializeWithHand(hand, [hand], hand.analysis);
    return made;
  });
  return (
    <ReplayScope replay={replay}>
      <NarrowHand />
    </ReplayScope>
  );
}
