/*
 * Switches the replay's `viewMode` between the table and the ranges. `rangeViewAvailability`
 * decides from the hand and its analysis whether the button can be pressed, and also supplies the
 * reason that the tooltip gives when it can't.
 */
import { Grid3x3 } from 'lucide-react';
import { useShallow } from 'zustand/react/shallow';
import { COMMANDS } from '../../bridge/commands';
import { Button, KeyCaps } from '../pieces';
import { rangeViewAvailability, useReplay, useReplayStore } from '../replay';

/** Shows the solver's ranges in place of the table, or says why there are none. */
export function RangesButton() {
  const replay = useReplayStore();
  // `useShallow` compares the result field by field, so an equal object that was built anew does
  // not cause another render.
  const { enabled: hasRanges, reason } = useReplay(
    useShallow(({ hand, analysisData }) => rangeViewAvailability(hand, analysisData)),
  );
  const isShown = useReplay(state => state.viewMode === 'range');
  const isPreflop = useReplay(state => ['preflop', 'blinds'].includes(state.getCurrentStreet()));
  const text = isShown ? 'Back to the table' : 'Show the ranges';
  const hint = isPreflop ? 'The two ranges going to the flop' : 'Show the ranges behind this read';
  // The title lies on the span because a disabled button may get no pointer events, and the reason
  // is needed just then.
  return (
    <span title={hasRanges ? (isShown ? text : hint) : (reason ?? 'No solver solution for this spot')}>
      <Button
        look="quiet"
        icon={Grid3x3}
        disabled={!hasRanges}
        onClick={() => replay.getState().setViewMode(isShown ? 'table' : 'range', 'button')}
        className="h-8! px-3! in-[header]:@max-[47rem]:gap-0! in-[header]:@max-[47rem]:px-2!"
      >
        <span className="in-[header]:@max-[47rem]:sr-only">{text}</span>
        <span className="in-[header]:@max-[47rem]:hidden">
          <KeyCaps keys={[COMMANDS.ranges.toggle.keys[0]]} />
        </span>
      </Button>
    </span>
  );
}
