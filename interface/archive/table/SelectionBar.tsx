/*
 * Shows a floating toolbar while at least one row is selected. The selection lives in the
 * archive's visit and not here, so flagging, deleting and cancelling all work on that shared set
 * of keys. Flagging and cancelling end the selection through the same function, which the
 * archive's commands can call too.
 */
import { Trash2 } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { enterMainList } from '../../kit/mainList';
import { appear } from '../../look/motion';
import { Button } from '../../pieces/Button';
import { archiveVisit, select, useArchiveVisit } from '../archiveVisit';
import { FLAG_LOOKS, FLAG_NAMES } from '../flagLooks';
import { type FlagName, flagKey } from '../sessionFlags';
import { useArchiveActions } from '../useArchiveActions';

/** What can be done with all selected rows at once. */
export function SelectionBar() {
  // A boolean and not the count, so that further selected rows redraw only the bar.
  // AnimatePresence has to stay mounted around the bar, or it could not animate its leaving.
  const isSelecting = useArchiveVisit(visit => visit.selectedKeys.size > 0);
  return <AnimatePresence>{isSelecting && <Bar />}</AnimatePresence>;
}

/**
 * The command that ends the selection is registered by the bar itself, and so only while something
 * is selected.
 */
function Bar() {
  const count = useArchiveVisit(visit => visit.selectedKeys.size);
  const { toggleFlag, deleteSelected } = useArchiveActions();
  useCommands(COMMANDS.archive, { endSelection });

  function flagSelected(flag: FlagName) {
    // Read at the moment of the click, and copied into an array before the selection is cleared.
    // The toggling is not awaited, so the bar goes at once.
    const { selectedKeys } = archiveVisit.getState();
    void toggleFlag([...selectedKeys].map(flagKey), flag);
    endSelection();
  }

  return (
    <div className="@container pointer-events-none absolute inset-x-0 bottom-6 z-20 flex justify-center px-4">
      <motion.div
        {...appear}
        role="toolbar"
        aria-label="Selected sessions"
        className="pointer-events-auto flex flex-wrap items-center gap-1 rounded-xl border border-line-strong bg-raised p-1.5 shadow-raised @max-[600px]:[&_svg]:hidden"
      >
        <p className="type-small px-3 font-medium">{count} selected</p>
        {FLAG_NAMES.map(name => (
          <Button
            key={name}
            look="quiet"
            icon={FLAG_LOOKS[name].icon}
            className="px-3!"
            onClick={() => flagSelected(name)}
          >
            {FLAG_LOOKS[name].give}
          </Button>
        ))}
        <Button look="danger" icon={Trash2} className="px-3!" onClick={deleteSelected}>
          Delete
        </Button>
        <Button look="quiet" className="px-3!" onClick={endSelection}>
          Cancel
        </Button>
      </motion.div>
    </div>
  );
}

/**
 * Clearing the selection takes the bar away together with the button just pressed, so the main
 * list is entered again afterwards.
 */
function endSelection() {
  select([]);
  enterMainList({ preventScroll: true });
}
