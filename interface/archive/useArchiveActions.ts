/*
 * Holds what can be done to rows: marking them, deleting one or the selected ones, and joining the
 * nights of a file into a collection or parting them. Each action is wrapped in useAction with its
 * own message for a failure. Those that change sessions follow one order: ask where something
 * would be lost, change the database, then reread the lists that the screens draw from. A refused
 * question ends the action before anything is written.
 */
import type { SessionRow } from '../../bridge/rows';
import { useAction } from '../kit/action';
import { enterMainList } from '../kit/mainList';
import { confirmDialog } from '../questions/confirmDialog';
import { confirmDeleteSession, countedHands } from '../sessions/confirmDeleteSession';
import { knownSessions, sessionLists } from '../sessions/sessionsStore';
import { archiveVisit, preview, select } from './archiveVisit';
import { selectionToDelete } from './deletion.view';
import { toggleFlag } from './sessionFlags';
import { groupTitle, type SessionGroup } from './sessionGroups';

/** What the player can do to rows. */
export const useArchiveActions = () => ({
  toggleFlag: useAction('Failed to save the mark', toggleFlag),
  deleteGroup: useAction('Failed to delete session', deleteGroup),
  deleteSelected: useAction('Failed to delete sessions', deleteSelected),
  setCollection: useAction('Failed to change collection', setCollection),
});

async function deleteGroup(group: SessionGroup) {
  const { sitting, sessions } = group;
  const name = groupTitle(group);
  // Both ways ask the question themselves and answer whether the deletion went ahead, so a refusal
  // leaves the lists and the focus as they are.
  const isDeleted = sitting
    ? await confirmDeleteSession(sitting.id, { name, links: knownSessions().links })
    : await deleteSession(sessions[0]!, name);
  if (isDeleted) await showWithoutDeleted();
}

async function deleteSession({ id, hand_count }: SessionRow, name: string) {
  const isConfirmed = await confirmDialog({
    title: 'Delete Session',
    subject: countedHands(name, hand_count),
    message: 'This will permanently delete this session and all its hands. This cannot be undone.',
    confirmLabel: 'Delete',
    variant: 'danger',
  });
  // Awaited before the answer is given, so a failed deletion throws and the lists are not reread
  // as though it had worked.
  if (isConfirmed) await window.ostelvan.db.deleteSession(id);
  return isConfirmed;
}

async function deleteSelected() {
  // The selected keys become the ids to delete; everything else that comes back is the wording of
  // the question.
  const { sessionIds, ...question } = selectionToDelete(archiveVisit.getState().selectedKeys, knownSessions());
  if (!(await confirmDialog({ ...question, confirmLabel: 'Delete All', variant: 'danger' }))) return;
  await window.ostelvan.db.deleteSessions(sessionIds);
  // Cleared only after the deletion has succeeded. A failure leaves the selection standing for
  // another try.
  select([]);
  await showWithoutDeleted();
}

/** The keys go on from the row that has come to the place of the deleted one. */
async function showWithoutDeleted() {
  // The lists must be new before the focus moves, or it could land on the deleted row.
  await sessionLists.reread();
  enterMainList({ preventScroll: true });
}

/** Keeps the nights of one file together in a row of its own, or gives each night its row back. */
async function setCollection(session: SessionRow, isCollection: boolean) {
  if (isCollection && hasReviewedNight(session) && !(await confirmMerge())) return;
  await window.ostelvan.db.setSessionCollection(session.id, isCollection);
  // Moves an open summary to the row key of the session itself, and opens none where none was
  // open.
  if (archiveVisit.getState().previewedKey) preview(`s${session.id}`);
  await sessionLists.reread();
}

function hasReviewedNight({ id }: SessionRow) {
  const { links, sittings } = knownSessions();
  // The links lead from the session to its sittings. One of them that is analyzed or has a remote
  // id is enough for the question; a session without links is never asked about.
  const nights = new Set(links.filter(link => link.session_id === id).map(link => link.sitting_id));
  return sittings.some(sitting => nights.has(sitting.id) && (sitting.analysis_complete === 1 || sitting.remote_id));
}

const confirmMerge = () =>
  confirmDialog({
    title: 'Keep this file together?',
    message:
      'Some of its nights already have a review. Merging them into one collection removes those reviews; you can analyze the collection as a whole.',
    confirmLabel: 'Keep together',
  });
