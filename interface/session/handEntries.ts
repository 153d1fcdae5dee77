import { storeNotes } from '../notes';
import type { NotesDocument } from '../replay/hand/storedNotes';
import { type HandEntries, openSession, useOpenSession } from './openSession';

/** What the player has entered for a hand during this visit. */
export const useHandEntries = (id: number) => useOpenSession(state => state.entries.get(id));

/** The tags are shown once they are stored. */
export async function saveTags(id: number, ids: string[]) {
  const tags = JSON.stringify(ids);
  await window.ostelvan.db.updateHand(id, { tags });
  enter(id, { tags });
}

/** A text that can't be stored stays. */
export async function saveNotes(id: number, document: NotesDocument) {
  const { notes, isStored } = storeNotes(id, document);
  enter(id, { notes });
  const hasUnsavedNotes = !(await isStored);
  if (openSession.getState().entries.get(id)?.notes === notes) enter(id, { hasUnsavedNotes });
}

const enter = (id: number, changes: HandEntries) =>
  openSession.setState(({ entries }) => ({ entries: new Map(entries).set(id, { ...entries.get(id), ...changes }) }));
