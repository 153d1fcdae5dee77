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
  const [isText, setIsText] = useState(false);
  useTableSounds();
  return (
    <div className={table.fitsHeight ? 'flex h-full flex-col' : undefined}>
      {hasHand && isText ? (
        <HandHistoryPane onLeave={() => setIsText(false)} />
      ) : (
        <DrawnTable
          {...table}
          corner={<IconButton icon={ScrollText} label="Hand history" onClick={() => setIsText(true)} />}
        />
      )}
      {hasHand && showControls && <ReplayControls />}
    </div>
  );
}
