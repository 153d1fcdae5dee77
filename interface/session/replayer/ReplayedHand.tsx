/*
 * Lays out the hand that is being replayed, in one of two forms: an upright table alone with a
 * footer, or the full view with header, table, ranges, controls and coach. The coach's state and
 * the state of the analysis are read once here and handed down, so the header button, the ranges
 * and the coach panel agree. The view mode in the replay store decides which footer is shown and
 * where its way back leads.
 */
import { COMMANDS } from '../../../bridge/commands';
import type { HandRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { useReplay, useReplayStore } from '../../replay';
import { RangeScreen, RangesButton } from '../../study';
import { useHandAnalysis } from '../../studyRuns';
import { ReplayControls } from '../../table/controls/ReplayControls';
import { PokerTable } from '../../table/PokerTable';
import { leaveHand } from '../chosenHand';
import { AnalyzeHandButton } from './HandActions';
import { HandAnalysisFailure } from './HandAnalysisFailure';
import { HandAnalysisProgress } from './HandAnalysisProgress';
import { HandHeader } from './HandHeader';
import { RangesFooter, ReplayerFooter } from './ReplayerFooter';
import { SessionCoach } from './SessionCoach';
import { useSolvesOfHand } from './useSolvesOfHand';
import { useWorkbench } from './useWorkbench';

type ReplayedHandProps = {
  hand: HandRow;
  paneWidthPx: number;
  isTableOnly: boolean;
  onLeaveTableOnly: () => void;
};

/** The hand on the table, with its tags and what is said about it, or the upright table alone. */
export function ReplayedHand({ hand, paneWidthPx, isTableOnly, onLeaveTableOnly }: ReplayedHandProps) {
  // The width decides whether the coach stands beside the hand or over it. In a pane of 800 px he
  // fits beside the table, which needs 700, but not beside the ranges, which need 1000.
  const coach = useWorkbench(paneWidthPx);
  const analysis = useHandAnalysis(hand.id);
  useSolvesOfHand();
  // The store itself is needed for the footer's click, which sets the mode without subscribing
  // this component to anything more.
  const replay = useReplayStore();
  const areRangesShown = useReplay(({ viewMode }) => viewMode === 'range');
  // This return has to stay below the hooks, since React needs them in the same order on each
  // render. It also means that the solves are still followed while the table stands alone.
  if (isTableOnly) {
    return (
      <>
        <div className="min-h-0 flex-1 p-4">
          <PokerTable showControls={false} playerScale="default" fitsHeight forceVertical />
        </div>
        <ReplayerFooter way={COMMANDS.sessionHand.leaveTableOnly} onLeave={onLeaveTableOnly} />
      </>
    );
  }
  // The range screen is inset on the right by 300 px, or 500 px in a wide pane, when the coach is
  // beside it. These are the widths of the coach panel, so change them together.
  return (
    <>
      <HandHeader hand={hand} hasCoach={coach.isOpen} onToggleCoach={coach.toggle}>
        <RangesButton />
        <AnalyzeHandButton analysis={analysis} />
      </HandHeader>
      <HandAnalysisFailure error={analysis.error} />
      <div className="relative flex min-h-0 flex-1">
        <RangeScreen className={classes('inset-0', coach.isBeside && 'right-[300px] @min-[1400px]:right-[500px]')} />
        <div className="flex min-h-0 min-w-0 flex-1 flex-col px-4">
          <div className="relative min-h-0 flex-1 py-3">
            <PokerTable showControls={false} playerScale="default" fitsHeight />
            <HandAnalysisProgress analysis={analysis} />
          </div>
          <ReplayControls />
        </div>
        {coach.isOpen && <SessionCoach hand={hand} isOver={!coach.isBeside} />}
      </div>
      {areRangesShown ? (
        <RangesFooter onBack={() => replay.getState().setViewMode('table')} />
      ) : (
        <ReplayerFooter way={COMMANDS.sessionHand.leaveHand} onLeave={leaveHand} />
      )}
    </>
  );
}
