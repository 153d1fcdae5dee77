import { progressStore } from '../progress/progressStore';
import { type NotesDocument, storedNotes } from '../replay';

/**
 * Stores what the player has written about a hand, on every screen in this way: each change at once, so that nothing is lost
 * when another hand comes or the window closes. `notes` is the text that the hand has from now on.
 */
export function storeNotes(handId: number, document: NotesDocument) {
  const notes = storedNotes(document);
  if (notes) void progressStore.getState().completeTask('takeNote');
  const isStored = window.ostelvan.db.updateHand(handId, { notes }).then(
    () => true,
    error => {
      console.error('Failed to save notes:', error);
      return false;
    },
  );
  return { notes, isStored };
}
