import { useEffect, useLayoutEffect, useState } from 'react';
import { createReplay, type HandAnalysisRecord, type ReplayHand, ReplayScope } from '../replay';
import { PokerTable } from '../table';
import { useReplayKeys } from '../table/controls/replayMoves';

type HandReplayProps = { hand: ReplayHand; analysis: HandAnalysisRecord | null };

/** The hand on a table of its own. */
export function HandReplay({ hand, analysis }: HandReplayProps) {
  const [replay] = useState(createReplay);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what is newly known of the same hand doesn't deal it again
  useLayoutEffect(() => replay.getState().initializeWithHand(hand, [hand]), [replay, hand.id]);
  useEffect(() => replay.getState().setAnalysisData(analysis), [replay, analysis]);
  return (
    <ReplayScope replay={replay}>
      <Table />
    </ReplayScope>
  );
}

function Table() {
  useReplayKeys();
  return (
    <div className="min-h-0 flex-1">
      <PokerTable playerScale="default" fitsHeight />
    </div>
  );
}
