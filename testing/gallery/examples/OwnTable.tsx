import { type ComponentProps, useState } from 'react';
import { createReplay, type ReplayHand, ReplayScope } from '../../../interface/replay';
import { PokerTable } from '../../../interface/table';

type OwnTableProps = ComponentProps<typeof PokerTable> & { hand?: ReplayHand };

/** A table that is moved by itself, whatever lies on others. Without a hand it is empty. */
export function OwnTable({ hand, ...table }: OwnTableProps) {
  const [replay] = useState(() => {
    const made = createReplay();
    if (hand) made.getState().initializeWithHand(hand, [hand], hand.analysis);
    return made;
  });
  return (
    <ReplayScope replay={replay}>
      <PokerTable {...table} />
    </ReplayScope>
  );
}
