import { useCallback } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { createStore } from 'zustand/vanilla';
import { authStore } from '../account/authStore';
import { analytics } from '../analytics';
import { progressStore } from '../progress/progressStore';

/** The player wants a file and isn't signed in. */
export const signInQuestion = createStore(() => ({ isAsked: false }));

const FROM_LIST = 'from the list';

/** Closes the file as going back would: it must not lie between the list and the screen before. */
export function useClosePlayerDossier() {
  const navigate = useNavigate();
  const { state } = useLocation();
  return () => (state === FROM_LIST ? navigate(-1) : navigate('/players', { replace: true }));
}

/** Opens the file of a player over the screen. Who is not signed in is asked to do that first. */
export function useOpenPlayerDossier() {
  const navigate = useNavigate();
  return useCallback(
    (name: string) => {
      if (!authStore.getState().isAuthenticated) return signInQuestion.setState({ isAsked: true });
      analytics.openPlayer(name);
      void progressStore.getState().completeTask('scoutOpponent');
      navigate(`/players/${encodeURIComponent(name)}`, { state: FROM_LIST });
    },
    [navigate],
  );
}
