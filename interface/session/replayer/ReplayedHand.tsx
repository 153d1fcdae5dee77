import { useState } from 'react';
import type { HandRow } from '../../../bridge/rows';
import { PokerTable } from '../../table/PokerTable';
import { ReplayControls } from '../../table/replay/ReplayControls';
import { HandHeader } from './HandHeader';
import { HandNotes } from './HandNotes';
import { ReplayerFooter } from './ReplayerFooter';

/** The hand on the table, with its tags and notes, or the upright table alone. */
export function ReplayedHand({ hand, isTableOnly }: { hand: HandRow; isTableOnly: boolean }) {
  const [hasNotes, setHasNotes] = useState(true);
  if (isTableOnly) {
    return (
      <>
        <div className="min-h-0 flex-1 p-4">
          <PokerTable showControls={false} playerScale="default" fitsHeight forceVertical />
        </div>
        <ReplayerFooter />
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
        {hasNotes && <HandNotes key={hand.id} hand={hand} />}
      </div>
      <ReplayerFooter />
    </>
  );
}
