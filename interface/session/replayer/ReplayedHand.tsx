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
        <div className="min-h-0 flex-1 overflow-y-auto p-4">
          <PokerTable showControls={false} playerScale="default" forceVertical />
        </div>
        <ReplayerFooter />
      </>
    );
  }
  return (
    <>
      <HandHeader hand={hand} hasNotes={hasNotes} onToggleNotes={() => setHasNotes(!hasNotes)} />
      <div className="flex min-h-0 flex-1 flex-col overflow-y-auto @min-[1000px]:flex-row">
        <div className="flex min-w-0 flex-1 flex-col px-4">
          {/* The table is no higher than its room. A narrow one stands upright, and scrolls. */}
          <div className="flex min-h-[340px] flex-1 flex-col justify-center pt-4 @min-[640px]:[container-type:size]">
            <div className="mx-auto w-full max-w-[170cqh]">
              <PokerTable showControls={false} playerScale="default" />
            </div>
          </div>
          <ReplayControls />
        </div>
        {hasNotes && <HandNotes key={hand.id} hand={hand} />}
      </div>
      <ReplayerFooter />
    </>
  );
}
