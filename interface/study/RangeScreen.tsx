import { useEffect, useRef } from 'react';
import { COMMANDS } from '../../bridge/commands';
import { useCommands } from '../commands/useCommands';
import { classes } from '../look';
import { useReplay, useReplayStore } from '../replay';
import { isDrillHandWithSolver } from '../replay/hand/handDecisions';
import { rangeViewAvailability } from '../replay/hand/rangeViewAvailability';
import { useStudyStore } from '../solves/studyStore';
import { DecisionRangesView } from './decisionRanges/DecisionRangesView';
import { HandHistoryPanel } from './story/HandHistoryPanel';

/** `className` says where it lies. Without it, it covers the next element around it that has a position. */
type RangeScreenProps = { className?: string };

/**
 * The solver's ranges in place of the table, while the replay's `viewMode` is "range". Whoever places it has the key T, and
 * Escape leads back to the table before it leaves the hand.
 */
export function RangeScreen(props: RangeScreenProps) {
  const replay = useReplayStore();
  const isShown = useReplay(state => state.viewMode === 'range');
  const canShow = useReplay(state => rangeViewAvailability(state.hand, state.analysisData).enabled);
  const toggle = () => replay.getState().setViewMode(isShown ? 'table' : 'range', 'hotkey');
  useCommands(COMMANDS.ranges, { toggle: isShown || canShow ? toggle : null });
  return isShown && <ShownRanges {...props} onLeave={() => replay.getState().setViewMode('table')} />;
}

function ShownRanges({ className = 'inset-0', onLeave }: RangeScreenProps & { onLeave: () => void }) {
  const screen = useRef<HTMLElement>(null);
  const study = useStudyStore();
  const hasOwnRanges = useReplay(({ hand, analysisData }) => isDrillHandWithSolver(hand, analysisData));
  useCommands(COMMANDS.tableCover, { close: onLeave });
  useEffect(() => {
    study.getState().setRangeScreenShown(true);
    return () => study.getState().setRangeScreenShown(false);
  }, [study]);
  useEffect(() => {
    const before = document.activeElement;
    screen.current!.focus({ preventScroll: true });
    return () => {
      if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, []);

  return (
    <section
      ref={screen}
      tabIndex={-1}
      aria-label="Ranges"
      data-range-screen
      className={classes('@container absolute z-20 bg-ground outline-none', className)}
    >
      {hasOwnRanges ? <DecisionRangesView onLeave={onLeave} /> : <HandHistoryPanel onLeave={onLeave} />}
    </section>
  );
}
