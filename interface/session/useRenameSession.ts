import { useAction } from '../kit/action';
import { sessionLists } from '../sessions/sessionsStore';
import { openSession } from './openSession';

/** The new title is shown once it is stored, here and in the archive. */
export const useRenameSession = (id: number) =>
  useAction('Failed to rename session', async (title: string) => {
    await window.ostelvan.db.updateSession(id, { title });
    openSession.setState(({ session }) => ({ session: session?.id === id ? { ...session, title } : session }));
    void sessionLists.reread();
  });
