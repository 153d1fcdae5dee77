/*
 * Deletes a session or a sitting through one hook, which picks the name and the deleting function
 * by `kind`. Both functions take the id and a callback that leaves the page, and both answer
 * whether the deletion went ahead. The toast and the new reading of the archive follow only then.
 */
import { useNavigate } from 'react-router';
import { useAction } from '../kit/action';
import { confirmDialog } from '../questions/confirmDialog';
import { confirmDeleteSession, countedHands } from '../sessions/confirmDeleteSession';
import { sessionLists } from '../sessions/sessionsStore';
import { useToast } from '../toasts/ToastProvider';
import { openSession, type SessionContainer } from './openSession';
import { sessionGameLabel } from './sessionGameLabel';

/** Asks, leaves the page and deletes. The archive is read again when the hands are gone. */
export function useDeleteSession({ kind, id }: SessionContainer) {
  const navigate = useNavigate();
  const toast = useToast();
  const leave = () => navigate('/sessions');
  const [name, remove] = kind === 'sitting' ? ['Night', deleteSitting] : ['Session', deleteSession];

  return useAction(`Failed to delete ${name.toLowerCase()}`, async () => {
    // Whoever declines stays on the page and sees no toast.
    if (!(await remove(id, leave))) return;
    toast.success(`${name} deleted`);
    await sessionLists.reread();
  });
}

const deleteSitting = (id: number, beforeDelete: () => void) =>
  confirmDeleteSession(id, { name: sessionGameLabel(openSession.getState().session!), beforeDelete });

async function deleteSession(id: number, beforeDelete: () => void) {
  const session = openSession.getState().session!; // its title bar has the button
  const isConfirmed = await confirmDialog({
    title: 'Delete Session',
    subject: countedHands(sessionGameLabel(session), session.hand_count),
    message: 'Delete this session and all its hands? This cannot be undone.',
    confirmLabel: 'Delete',
    variant: 'danger',
  });
  if (!isConfirmed) return false;
  // Leaves only after the yes, but before the hands go, so that the page does not stand there
  // without its session.
  beforeDelete();
  await window.ostelvan.db.deleteSession(id);
  return true;
}
