/*
 * Turns a stored verdict back into the props of the result panel, which then shows it in place of
 * a newly judged one.
 */
import type { GivenVerdict } from '../../../bridge/service';
import type { DrillSpot } from '../../../drills/drillSpot';
import { readAnswer } from '../../../drills/readAnswer';
import { DrillResultPanel } from './DrillResultPanel';

/** An answer of another day with the verdict that the player read then. */
export function GivenResult({ spot, given }: { spot: DrillSpot; given: GivenVerdict }) {
  const { selectedAction, selectedSizeBB, sizingResult } = given;
  // Whether the answer was all-in is worked out again from the spot, the action and the size.
  const { isAllIn } = readAnswer(spot, selectedAction, selectedSizeBB);
  return (
    <DrillResultPanel
      spot={spot}
      selectedAction={{ action: selectedAction, sizeBB: selectedSizeBB, sizingResult, isAllIn }}
      frozenResult={given}
    />
  );
}
