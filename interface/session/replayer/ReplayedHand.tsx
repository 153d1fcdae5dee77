import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import type { HandRow } from '../../../bridge/rows';
import { PokerTable } from '../../table/PokerTable';
import { ReplayControls } from '../../table/replay/ReplayControls';
import { leaveHand } from '../chosenHand';
import { HandHeader } from './HandHeader';
import { ReplayerFooter } from './ReplayerFooter';
import { SessionHandNotes } from './SessionHandNotes';

type ReplayedHandProps = { hand: HandRow; isTableOnly: boolean; onLeaveTableOnly: () => void };

/** The hand on the table, with its tags and notes, or the upright table alone. */
export function ReplayedHand({ hand, isTableOnly, onLeaveTableOnly }: ReplayedHandProps) {
  const [hasNotes, setHasNotes] = useState(true);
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
      <HandHeader hand={hand} hasNotes={hasNotes} onToggleNotes={() => setHasNotes(!hasNotes)} />
      <div className="flex min-h-0 flex-1 flex-col @min-[1000px]:flex-row">
        <div className="flex min-h-0 min-w-0 flex-1 flex-col px-4">
          <div className="min-h-0 flex-1 py-3">
            <PokerTable showControls={false} playerScale="default" fitsHeight />
          </div>
          <ReplayControls />
        </div>
        {hasNotes && <SessionHandNotes key={hand.id} hand={hand} />}
      </div>
      <ReplayerFooter way={COMMANDS.sessionHand.leaveHand} onLeave={leaveHand} />
    </>
  );
}
