import { Activity, useEffect, useRef } from 'react';
import { COMMANDS } from '../../bridge/commands';
import { useCommands } from '../commands/useCommands';
import { classes } from '../look';
import { KeyCaps } from '../pieces';
import { useReplay, useReplayStore } from '../replay';
import { isDrillHandWithSolver } from '../replay/hand/handDecisions';
import { rangeViewAvailability } from '../replay/hand/rangeViewAvailability';
import { useStudyStore } from '../solves/studyStore';
import { DecisionRangesView } from './decisionRanges/DecisionRangesView';
import { COACH_COLUMN, useColumnVisit, useRangePeek } from './rangePeek';
import { HandHistoryPanel } from './story/HandHistoryPanel';

/** `className` says where it lies. Without it, it covers the next element around it that has a position. */
type RangeScreenProps = { className?: string };

/**
 * The solver's ranges in place of the table, while the replay's `viewMode` is "range", and for a moment while somebody points at
 * words about hands in them. Whoever places it has the key T, and Escape leads back to the table before it leaves the hand.
 */
export function RangeScreen(props: RangeScreenProps) {
  const replay = useReplayStore();
  const isKept = useReplay(state => state.viewMode === 'range');
  const canShow = useReplay(state => rangeViewAvailability(state.hand, state.analysisData).enabled);
  const { isPeeking, end } = useRangePeek(canShow && !isKept);
  const toggle = () => replay.getState().setViewMode(isKept ? 'table' : 'range', 'hotkey');
  useCommands(COMMANDS.ranges, { toggle: isKept || canShow ? toggle : null, leave: isKept ? toggle : null });
  const leave = () => replay.getState().setViewMode('table');
  const isShown = isKept || isPeeking;
  const isNear = useColumnVisit(canShow);
  return (
    (isShown || isNear) && (
      <Activity mode={isShown ? 'visible' : 'hidden'}>
        <ShownRanges {...props} isPeek={!isKept} onLeave={isKept ? leave : end} />
      </Activity>
    )
  );
}

type ShownRangesProps = RangeScreenProps & { isPeek: boolean; onLeave: () => void };

function ShownRanges({ className = 'inset-0', isPeek, onLeave }: ShownRangesProps) {
  const screen = useRef<HTMLElement>(null);
  const replay = useReplayStore();
  const study = useStudyStore();
  const hasOwnRanges = useReplay(({ hand, analysisData }) => isDrillHandWithSolver(hand, analysisData));
  useCommands(COMMANDS.tableCover, { close: onLeave });
  useEffect(() => {
    study.getState().setRangeScreenShown(true);
    return () => {
      study.getState().setRangeScreenShown(false);
      study.getState().setPinnedClaim(null);
    };
  }, [study]);
  useEffect(() => {
    if (isPeek) return; // or the word that shows them would lose it
    const before = document.activeElement;
    screen.current!.focus({ preventScroll: true });
    return () => {
      // What the column said beside the table is written anew.
      const isThere = before?.isConnected && before !== document.body;
      const next = isThere ? before : document.querySelector(COACH_COLUMN);
      if (next instanceof HTMLElement) next.focus({ preventScroll: true });
    };
  }, [isPeek]);

  return (
    <section
      ref={screen}
      tabIndex={-1}
      aria-label="Ranges"
      data-range-screen
      onPointerDown={isPeek ? () => replay.getState().setViewMode('range', 'range_peek') : undefined}
      className={classes('@container absolute z-20 bg-ground outline-none', className)}
    >
      {hasOwnRanges ? <DecisionRangesView onLeave={onLeave} /> : <HandHistoryPanel onLeave={onLeave} />}
      {isPeek && (
        <p className="type-small pointer-events-none absolute bottom-3 left-15 flex items-center gap-2 rounded-full border border-line-strong bg-raised-2 px-3 py-1.5 shadow-raised">
          Click to stay on the ranges
          <KeyCaps keys={[COMMANDS.ranges.toggle.keys[0]]} />
        </p>
      )}
    </section>
  );
}
