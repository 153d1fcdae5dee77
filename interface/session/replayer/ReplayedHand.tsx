import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import type { HandRow } from '../../../bridge/rows';
import { useCoachOpening } from '../../coach';
import { classes } from '../../look/classes';
import { RangeScreen } from '../../study';
import { useHandAnalysis } from '../../studyRuns';
import { ReplayControls } from '../../table/controls/ReplayControls';
import { PokerTable } from '../../table/PokerTable';
import { leaveHand } from '../chosenHand';
import { AnalyzeHandButton, RangesButton } from './HandActions';
import { HandAnalysisFailure } from './HandAnalysisFailure';
import { HandAnalysisProgress } from './HandAnalysisProgress';
import { HandHeader } from './HandHeader';
import { ReplayerFooter } from './ReplayerFooter';
import { SessionCoach } from './SessionCoach';
import { useSolvesOfHand } from './useSolvesOfHand';

type ReplayedHandProps = {
  hand: HandRow;
  /** For the coach beside the table. */
  hasRoom: boolean;
  isTableOnly: boolean;
  onLeaveTableOnly: () => void;
};

/** The hand on the table, with its tags and what is said about it, or the upright table alone. */
export function ReplayedHand({ hand, hasRoom, isTableOnly, onLeaveTableOnly }: ReplayedHandProps) {
  const [isChosen, setChosen] = useState<boolean | null>(null);
  const hasCoach = isChosen ?? hasRoom;
  useCoachOpening(() => setChosen(true));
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
      <HandHeader hand={hand} hasCoach={hasCoach} onToggleCoach={() => setChosen(!hasCoach)}>
        <RangesButton {...ranges} />
        <AnalyzeHandButton analysis={analysis} />
      </HandHeader>
      <HandAnalysisFailure error={analysis.error} />
      <div className="relative flex min-h-0 flex-1">
        <RangeScreen
          className={classes('inset-0', hasCoach && hasRoom && 'right-[300px] @min-[1400px]:right-[500px]')}
        />
        <div className="flex min-h-0 min-w-0 flex-1 flex-col px-4">
          <div className="relative min-h-0 flex-1 py-3">
            <PokerTable showControls={false} playerScale="default" fitsHeight />
            <HandAnalysisProgress analysis={analysis} />
          </div>
          <ReplayControls />
        </div>
        {hasCoach && <SessionCoach key={hand.id} hand={hand} isOver={!hasRoom} />}
      </div>
      <ReplayerFooter way={COMMANDS.sessionHand.leaveHand} onLeave={leaveHand} />
    </>
  );
}
