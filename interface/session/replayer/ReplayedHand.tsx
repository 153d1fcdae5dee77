import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import type { HandRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { RangeScreen, useHandAnalysis } from '../../study';
import { PokerTable } from '../../table/PokerTable';
import { ReplayControls } from '../../table/replay/ReplayControls';
import { leaveHand } from '../chosenHand';
import { AnalyzeHandButton, RangesButton } from './HandActions';
import { HandAnalysisFailure } from './HandAnalysisFailure';
import { HandAnalysisProgress } from './HandAnalysisProgress';
import { HandHeader } from './HandHeader';
import { ReplayerFooter } from './ReplayerFooter';
import { SessionHandNotes } from './SessionHandNotes';
import { useSolvesOfHand } from './useSolvesOfHand';

type ReplayedHandProps = { hand: HandRow; isTableOnly: boolean; onLeaveTableOnly: () => void };

/** The hand on the table, with its tags and notes, or the upright table alone. */
export function ReplayedHand({ hand, isTableOnly, onLeaveTableOnly }: ReplayedHandProps) {
  const [hasNotes, setHasNotes] = useState(true);
  const analysis = useHandAnalysis(hand.id);
  const ranges = useSolvesOfHand();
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
  return (
    <>
      <HandHeader hand={hand} hasNotes={hasNotes} onToggleNotes={() => setHasNotes(!hasNotes)}>
        <RangesButton {...ranges} />
        <AnalyzeHandButton analysis={analysis} />
      </HandHeader>
      <HandAnalysisFailure error={analysis.error} />
      <div className="relative flex min-h-0 flex-1 flex-col @min-[1000px]:flex-row">
        {/* Notes stay beside it, but not below it. */}
        <RangeScreen className={classes('inset-0', hasNotes && '@min-[1000px]:right-[300px]')} />
        <div className="flex min-h-0 min-w-0 flex-1 flex-col px-4">
          <div className="relative min-h-0 flex-1 py-3">
            <PokerTable showControls={false} playerScale="default" fitsHeight />
            <HandAnalysisProgress analysis={analysis} />
          </div>
          <ReplayControls />
        </div>
        {hasNotes && <SessionHandNotes key={hand.id} hand={hand} />}
      </div>
      <ReplayerFooter way={COMMANDS.sessionHand.leaveHand} onLeave={leaveHand} />
    </>
  );
}
