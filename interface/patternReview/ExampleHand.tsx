/*
 * Shows one example as a failure with a retry, a loading state or an opened hand, checked in that
 * order. An opened hand gets its own replay through ReplayScope, and OpenedHand has to be rendered
 * inside that scope because it takes the replay from there. It then winds the replay to the
 * decision and puts either the drill's answer or the coach beside the table.
 */
import { useLayoutEffect, useState } from 'react';
import { CoachInterface } from '../coach';
import { DrillResultPanel, GivenResult } from '../drillSpots';
import { HandAnalysisPanel, HandLoading } from '../handReview';
import { type LeakPatternExample, matchDecisionPoint } from '../patterns';
import { FailedState } from '../pieces/FailedState';
import { createReplay, type Replay, ReplayScope, useReplayStore } from '../replay';
import { useStudyDecisionLoader } from '../solves';
import { RangeScreen, useSolverHydration } from '../study';
import type { ExampleHandState, ReviewedHand } from './useExampleHand';

/** The hand of an example on a table of its own, right before the decision, with the coach beside it, or the answer to a drilled spot. */
export function ExampleHand({ example, hand, failure, retry }: ExampleHandState & { example: LeakPatternExample }) {
  // createReplay is handed over uncalled, so React runs it once per mount. The same replay is then
  // kept while examples change, and each new hand is loaded into it.
  const [replay] = useState(createReplay);
  if (failure) {
    return (
      <div className="m-auto">
        <FailedState title={failure} text="The others are not affected." onRetry={retry} />
      </div>
    );
  }
  if (!hand) {
    return (
      <div className="min-w-0 flex-1">
        <HandLoading />
      </div>
    );
  }
  return (
    <ReplayScope replay={replay}>
      <OpenedHand hand={hand} example={example} />
    </ReplayScope>
  );
}

const BESIDE =
  'w-[360px] shrink-0 border-line p-4 max-lg:w-full max-lg:border-t lg:border-l min-[1440px]:w-[380px] min-[1800px]:w-[440px]';

/**
 * A hand with a spot gets the answer to that drill, any other the coach. The coach is keyed by the
 * hand's id: another hand mounts a new one, while another decision in the same hand keeps it.
 */
function OpenedHand({ hand, example }: { hand: ReviewedHand; example: LeakPatternExample }) {
  useStartAtDecision(useReplayStore(), hand, example);
  useStudyDecisionLoader(hand);
  useSolverHydration();
  return (
    <div className="flex min-w-0 flex-1 max-lg:flex-col max-lg:overflow-y-auto">
      <div className="relative min-w-0 flex-1 max-lg:h-full max-lg:min-h-[24rem] max-lg:flex-none">
        <HandAnalysisPanel compactMode />
        <RangeScreen />
      </div>
      {hand.spot ? (
        <div className={`${BESIDE} lg:overflow-y-auto`}>
          {example.given ? (
            <GivenResult spot={hand.spot} given={example.given} />
          ) : (
            <DrillResultPanel spot={hand.spot} selectedAction={{ action: example.actual ?? '' }} />
          )}
        </div>
      ) : (
        <CoachInterface key={hand._id} className={`${BESIDE} max-lg:h-[28rem]`} />
      )}
    </div>
  );
}

/** What is found out later about the hand doesn't deal it again, or the replay would jump back. */
function useStartAtDecision(replay: Replay, hand: ReviewedHand, example: LeakPatternExample) {
  // A layout effect runs before the browser paints, so the table isn't seen at the start of the
  // hand before it jumps to the decision. Loading has to come before the jump.
  useLayoutEffect(() => {
    const { analysis = null, actionScript = [] } = hand;
    replay.getState().initializeWithHand(hand, [hand], analysis);
    // A drilled spot goes to the last action of its script: five actions give index 4, an absent
    // or empty script gives -1.
    if (example.spotId) return replay.getState().setCurrentActionIndex(actionScript.length - 1);
    const decision = matchDecisionPoint(analysis, example);
    // Without a matching decision the replay stays where loading the hand left it.
    if (decision) replay.getState().seekToDecision(decision.actionIndex);
  }, [replay, hand, example]);
}
