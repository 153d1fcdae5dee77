import { ScrollText } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../pieces/IconButton';
import { useReplay } from '../replay/replayStore';
import { ReplayControls } from './controls/ReplayControls';
import { DrawnTable, type DrawnTableProps } from './DrawnTable';
import { HandHistoryPane } from './history/HandHistoryPane';
import { useTableSounds } from './sounds/useTableSounds';

type PokerTableProps = Omit<DrawnTableProps, 'corner'> & { showControls?: boolean };

/** The hand of the replay around it: on the table, or as a text in its place. */
export function PokerTable({ showControls = true, ...table }: PokerTableProps) {
  const hasHand = useReplay(replay => replay.hand !== null);
  // A drilled spot has no text of its own: its story stands beside the table.
  const hasText = useReplay(replay => replay.hand?.header?.room !== 'drill');
  const [isText, setIsText] = useState(false);
  useTableSounds();
  return (
    <div className={table.fitsHeight ? 'flex h-full flex-col' : undefined}>
      {hasHand && isText ? (
        <HandHistoryPane onLeave={() => setIsText(false)} />
      ) : (
        <DrawnTable
          {...table}
          corner={hasText && <IconButton icon={ScrollText} label="Hand history" onClick={() => setIsText(true)} />}
        />
      )}
      {hasHand && showControls && <ReplayControls />}
    </div>
  );
}
