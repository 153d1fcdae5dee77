import { useAuthStore, whenAuthSettles } from '../account';
import { createLive, useLive } from '../kit/live';
import { apiClient } from '../service';
import { patternEntriesOf } from './leakPattern';

/**
 * The patterns of the signed-in user, in the order of the service. Who is signed out has none. They stay when a later reading
 * fails, but that there were none before says nothing then.
 */
export function usePatterns() {
  const userId = useAuthStore(({ isAuthenticated, user }) => (isAuthenticated ? (user?.sub ?? '') : null));
  const { data, hasFailed, reread } = useLive(patternsOf(userId));
  return { data: hasFailed && data?.length === 0 ? null : data, hasFailed, reread };
}

type PatternList = ReturnType<typeof createPatternList>;
/** Each user has his own, which every screen shows at once when he comes back to it. */
const lists = new Map<string | null, PatternList>();

function patternsOf(userId: string | null): PatternList {
  const list = lists.get(userId) ?? createPatternList(userId);
  lists.set(userId, list);
  return list;
}

const createPatternList = (userId: string | null) =>
  createLive({
    failure: '[LeakPatterns] fetch error',
    read: async () => {
      if (userId !== null) return patternEntriesOf((await apiClient.get('/v1/leak-patterns')).data);
      await whenAuthSettles();
      return [];
    },
    after: [], // rows that change their places under the pointer would open the wrong pattern
    settledMs: 0,
  });
