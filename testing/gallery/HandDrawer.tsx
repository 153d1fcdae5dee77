/*
 * Puts a second hand on a table inside a drawer that a button opens. The hand gets a replay of its
 * own, and `ReplayScope` hands that replay to the table below it.
 */
import { useState } from 'react';
import { Button } from '../../interface/pieces/Button';
import { Drawer } from '../../interface/pieces/Drawer';
import { createReplay } from '../../interface/replay/createReplay';
import type { ReplayHand } from '../../interface/replay/hand/replayHand';
import { ReplayScope } from '../../interface/replay/ReplayScope';
import { PokerTable } from '../../interface/table/PokerTable';

/** Another hand on a table of its own, over the one of the page. */
export function HandDrawer({ hand }: { hand: ReplayHand }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button onClick={() => setOpen(true)}>Open another hand</Button>
      <Drawer isOpen={isOpen} onClose={() => setOpen(false)} title="Another hand" className="w-[720px]">
        <HandOnTable hand={hand} />
      </Drawer>
    </>
  );
}

function HandOnTable({ hand }: { hand: ReplayHand }) {
  // The initializer runs on mount, so the replay holds its hand before the table first renders. A
  // later change of `hand` does not reach it.
  const [replay] = useState(() => {
    const made = createReplay();
    made.getState().initializeWithHand(hand);
    return made;
  });
  return (
    <ReplayScope replay={replay}>
      <PokerTable />
    </ReplayScope>
  );
}
