import { useMemo } from 'react';
import { useAuthStore } from '../../account/authStore';
import { createLive, useLive } from '../../kit/live';
import { apiClient } from '../../service';

const LISTED = { limit: 50, offset: 0 };

/** The hands that the player had analysed singly, newest first. Each user has a list of his own. */
export function useAnalyzedHands() {
  const userId = useAuthStore(({ isAuthenticated, user }) => (isAuthenticated ? (user?.sub ?? '') : null));
  return useLive(useMemo(() => analyzedHandsOf(userId), [userId]));
}

const analyzedHandsOf = (userId: string | null) =>
  createLive({
    failure: '[Analyze] Error fetching analyzed hands',
    read: async () => {
      if (userId === null) return [];
      return (await apiClient.get('/v1/my-analyzed-hands', { params: LISTED })).data.data.hands;
    },
    after: [],
    settledMs: 0,
  });
