import { sessionLists } from '../sessions/sessionsStore';
import { useToast } from '../toasts/ToastProvider';
import { openSession } from './openSession';

/** The new title is shown once it is stored, here and in the archive. */
export function useRenameSession(id: number) {
  const toast = useToast();
  return async (title: string) => {
    try {
      await window.ostelvan.db.updateSession(id, { title });
      openSession.setState(({ session }) => ({ session: session?.id === id ? { ...session, title } : session }));
      void sessionLists.reread();
    } catch (error) {
      console.error('Failed to rename session:', error);
      toast.error('Failed to rename session');
    }
  };
}
