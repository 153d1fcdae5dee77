import { useCallback } from 'react';
import { useNavigate } from 'react-router';
import { authStore } from '../account/authStore';
import { analytics } from '../analytics';
import { progressStore } from '../progress/progressStore';

/** Opens the file of a player over the screen. Who is not signed in is asked to do that first. */
export function useOpenPlayerDossier() {
  const navigate = useNavigate();
  return useCallback(
    (name: string) => {
      const { isAuthenticated, login } = authStore.getState();
      if (!isAuthenticated) return void login();
      analytics.openPlayer(name);
      void progressStore.getState().completeTask('scoutOpponent');
      // The list and the file over it are one step: going back from either leaves the screen.
      navigate(`/players/${encodeURIComponent(name)}`, { replace: true });
    },
    [navigate],
  );
}
