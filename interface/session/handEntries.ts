import { progressStore } from '../progress/progressStore';
import { hasNotes } from '../table/hand/storedNotes';
import { type HandEntries, openSession, useOpenSession } from './openSession';

/** What the player has entered for a hand during this visit. */
export const useHandEntries = (id: number) => useOpenSession(state => state.entries.get(id));

/** The tags are shown once they are stored. */
export async function saveTags(id: number, ids: string[]) {
  const tags = JSON.stringify(ids);
  await window.ostelvan.db.updateHand(id, { tags });
  enter(id, { tags });
}

/** Every change is stored at once, so that nothing is lost when the window closes. A text that can't be stored stays. */
export async function saveNotes(id: number, notes: string) {
  enter(id, { notes });
  if (hasNotes(notes)) void progressStore.getState().completeTask('takeNote');
  const hasUnsavedNotes = await window.ostelvan.db.updateHand(id, { notes }).then(
    () => false,
    error => {
      console.error('Failed to save notes:', error);
      return true;
    },
  );
  if (openSession.getState().entries.get(id)?.notes === notes) enter(id, { hasUnsavedNotes });
}

const enter = (id: number, changes: HandEntries) =>
  openSession.setState(({ entries }) => ({ entries: new Map(entries).set(id, { ...entries.get(id), ...changes }) }));
