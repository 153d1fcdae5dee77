import { ArrowLeft } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { Button } from '../../pieces/Button';
import { HandHistoryText } from './HandHistoryText';

/** The text of the hand where its table was. It scrolls with the keys, while the arrows still step from hand to hand. */
export function HandHistoryPane({ onLeave }: { onLeave: () => void }) {
  const pane = useRef<HTMLElement>(null);
  useCommands(COMMANDS.tableCover, { close: onLeave });
  useEffect(() => pane.current!.focus({ preventScroll: true }), []);
  return (
    <section ref={pane} tabIndex={-1} aria-label="Hand history" className="min-h-0 flex-1 overflow-y-auto outline-none">
      <header className="sticky top-0 bg-ground">
        <Button look="quiet" icon={ArrowLeft} className="h-8! px-2!" onClick={onLeave}>
          Back to the table
        </Button>
      </header>
      <HandHistoryText />
    </section>
  );
}
