/*
 * Shows a floating toolbar while at least one hand is selected, and applies its actions to the
 * whole selection. The selection is kept in the library store, where the bar reads its count and
 * the actions read the ids themselves, so no ids are passed along here. Tagging, deleting and
 * clearing all end with an empty selection, and that is what takes the bar away again.
 */
import { Check, Tag, Trash2 } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { COMMANDS } from '../../bridge/commands';
import { countOf } from '../../words/forms';
import { useCommands } from '../commands/useCommands';
import { allHandTags } from '../handTags/handTags';
import { useAction } from '../kit/action';
import { enterMainList } from '../kit/mainList';
import { appear } from '../look/motion';
import { Button } from '../pieces/Button';
import { Menu } from '../pieces/Menu';
import { confirmDialog } from '../questions/confirmDialog';
import { useToast } from '../toasts/ToastProvider';
import { deleteSelected, library, select, tagSelected, useLibrary } from './library';

/** What can be done with all selected hands at once, also with those that the list doesn't show. */
export function SelectionBar() {
  // The selector gives a boolean, so the store causes a new render here only when the selection
  // becomes empty or stops being so, not with each further hand.
  const isSelecting = useLibrary(state => state.selectedIds.size > 0);
  // The condition stands inside AnimatePresence, which must stay mounted itself to keep a removed
  // bar until its exit animation has ended.
  return <AnimatePresence>{isSelecting && <Bar />}</AnimatePresence>;
}

function Bar() {
  const count = useLibrary(state => state.selectedIds.size);
  const tagAll = useAction('Failed to update tags', tagSelected, { message: 'Failed to save the tags' });
  const deleteAll = useDeletion();
  // The commands get the same functions as the buttons, so deleting by key asks the same question
  // first.
  useCommands(COMMANDS.librarySelection, { endSelection, deleteSelected: deleteAll });

  return (
    <div className="pointer-events-none absolute inset-x-0 bottom-6 z-20 flex justify-center px-4">
      <motion.div
        {...appear}
        role="toolbar"
        aria-label="Selected hands"
        className="pointer-events-auto flex items-center gap-1 rounded-xl border border-line-strong bg-raised p-1.5 shadow-raised"
      >
        <p className="type-small flex items-center gap-2 px-3 font-medium">
          <Check size={16} strokeWidth={1.75} className="text-accent" aria-hidden />
          {count.toLocaleString()} selected
        </p>
        <Menu
          placement="top-start"
          header={<p className="type-caption px-3 py-2 text-text-2">Add tag to {countOf(count, 'hand')}</p>}
          items={allHandTags().map(({ id, icon, label }) => ({
            label: `${icon} ${label}`,
            // tagSelected empties the selection when it is through, so this choice also makes the
            // bar go.
            choose: () => void tagAll(id),
          }))}
        >
          <Button look="quiet" icon={Tag} className="px-3!">
            Tag
          </Button>
        </Menu>
        <Button look="danger" icon={Trash2} title="Delete selected hands (Del)" className="px-3!" onClick={deleteAll}>
          Delete
        </Button>
        <Button look="quiet" className="px-3!" onClick={endSelection}>
          Clear
        </Button>
      </motion.div>
    </div>
  );
}

function useDeletion() {
  const toasts = useToast();
  const deleteAll = useAction('[HandLibrary] bulk delete failed', deleteSelected, {
    message: 'Failed to delete hands',
  });
  return async () => {
    // Counted before the question and the deletion, because deleteSelected empties the selection
    // and the toast would otherwise speak of 0 hands.
    const count = library.getState().selectedIds.size;
    const isMeant = await confirmDialog({
      title: count === 1 ? 'Delete hand?' : `Delete ${countOf(count, 'hand')}?`,
      message: `This will permanently remove ${count === 1 ? 'this hand' : `these ${countOf(count, 'hand')}`} and all derived analysis and VOV spot data. This can't be undone.`,
      confirmLabel: 'Delete',
      variant: 'danger',
    });
    // A refusal in the dialog stops here before deleteAll is called at all.
    if (isMeant && (await deleteAll())) {
      toasts.success(count === 1 ? 'Hand deleted' : `${countOf(count, 'hand')} deleted`);
      enterMainList({ preventScroll: true });
    }
  };
}

function endSelection() {
  // The pressed button goes away with the bar, so the main list is entered next to keep the
  // keyboard in a useful place.
  select([]);
  enterMainList({ preventScroll: true });
}
