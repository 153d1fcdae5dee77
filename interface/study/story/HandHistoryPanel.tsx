/*
 * Shows the solve of the current decision with a foldable history of the hand beside it. The hand,
 * its analysis and the place in it all come from the replay store: choosing a decision in the
 * history seeks the replay, and the new index then reaches both the history and the solve. Only
 * whether the history is open is kept here.
 */
import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useMemo, useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { classes } from '../../look';
import { IconButton, KeyCaps } from '../../pieces';
import { useReplay, useReplayStore } from '../../replay';
import { rangeViewAvailability } from '../../replay/hand/rangeViewAvailability';
import { studyHandKey } from '../../solves/useStudyDecisionLoader';
import { SolveMethodDialog } from '../method/SolveMethodDialog';
import { State } from '../SolveStateView';
import { StudyDecisionPanel } from '../StudyDecisionPanel';
import { HandHistoryTable } from './HandHistoryTable';
import { heroDecisionSnapshots } from './heroDecisions';
import { storyHandFromReplay } from './storyHand';

/** The solve of the decision on the table, and beside it the hand's history, which leads from one decision to the next. */
export function HandHistoryPanel({ onLeave }: { onLeave: () => void }) {
  // The store itself is needed for `getState()` when the history seeks. The values to draw are
  // selected through `useReplay`.
  const replay = useReplayStore();
  const hand = useReplay(state => state.hand);
  const analysis = useReplay(state => state.analysisData);
  // Worked out within the selector, so moves of the replay that stay at the same decision give the
  // same number.
  const decisionIndex = useReplay(state => state.getCurrentSnapshotIndex());
  // Without a hand this is null, and neither the toggle nor the table is drawn. The memo also
  // keeps the object the same between renders, which the table's own memo depends on.
  const story = useMemo(() => hand && storyHandFromReplay(hand), [hand]);
  const snapshots = useMemo(() => heroDecisionSnapshots(analysis), [analysis]);
  // Tied to no hand, so stepping to another one leaves the history open or closed as it was.
  const [isOpen, setOpen] = useState(false);
  // The next hand may have no solve. The study would go on showing the one before.
  const { enabled, reason } = rangeViewAvailability(hand, analysis);
  // Null here switches the whole panel: the method button goes, and `reason`, or `NO_SOLVE` if
  // there is none, takes the place of the solve.
  const handId = enabled ? studyHandKey(hand) : null;

  // The outer strip reserves the space: narrow as a rule, 300px when the history is open and the
  // container has at least 900px. The open aside is 300px in both cases, so below that width it
  // covers part of the solve. `data-open` has to be undefined when closed, because React would
  // write `false` out as an attribute and the `has` selector would still match it.
  return (
    <div className="relative flex h-full min-h-0">
      {/* In a narrow place it lies over the solve, which keeps its size. */}
      <div className="w-12 shrink-0 @min-[900px]:has-[[data-open]]:w-[300px]">
        <aside
          aria-label="Hand history"
          data-open={isOpen || undefined}
          className={classes(
            'flex h-full flex-col border-line border-r',
            isOpen ? 'absolute inset-y-0 left-0 z-10 w-[300px] bg-ground' : 'w-12',
          )}
        >
          <header className={classes('flex shrink-0 items-center gap-2 p-2', !isOpen && 'flex-col')}>
            {story && (
              <IconButton
                icon={isOpen ? PanelLeftClose : PanelLeftOpen}
                label={isOpen ? 'Hide the hand history' : 'Show the hand history'}
                aria-expanded={isOpen}
                onClick={() => setOpen(!isOpen)}
              />
            )}
            {isOpen && <h2 className="type-small flex-1 font-semibold">This hand</h2>}
            {handId !== null && <SolveMethodDialog />}
          </header>
          <div className="min-h-0 flex-1 overflow-y-auto">
            {story && isOpen && (
              <HandHistoryTable
                hand={story}
                decisionIndex={decisionIndex}
                snapshots={snapshots}
                onDecisionChange={replay.getState().seekToSnapshotIndex}
              />
            )}
          </div>
          <button
            type="button"
            title="Back to the table"
            onClick={onLeave}
            className="type-small -outline-offset-2 flex min-h-12 shrink-0 items-center justify-center gap-2 border-line border-t text-text-2 transition hover:bg-card-hover hover:text-text"
          >
            <KeyCaps keys={[COMMANDS.ranges.toggle.keys[0]]} />
            <span className={classes(!isOpen && 'sr-only')}>Back to the table</span>
          </button>
        </aside>
      </div>
      <div className="relative min-w-0 flex-1">
        {handId === null ? (
          <div className="grid h-full place-items-center overflow-y-auto p-6">
            <State eyebrow="Ranges" title={reason ?? NO_SOLVE}>
              Step to another hand, or go back to the table.
            </State>
          </div>
        ) : (
          <StudyDecisionPanel handId={handId} decisionIndex={decisionIndex} />
        )}
      </div>
    </div>
  );
}

/**
 * May stand below the component, since it is read only when that renders.
 */
const NO_SOLVE = 'No solver solution for this spot';
