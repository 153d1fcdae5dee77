import { createLive, useLive } from '../kit/live';
import { useAuthStore, whenAuthSettles } from './authStore';

type LiveOfUser<Value> = {
  /** What the log says when `read` fails. */
  failure: string;
  read: () => Promise<Value>;
  /** Who is signed out is told this, and nobody is asked. */
  signedOut: Value;
  /** Whether a value says that there is nothing. After a failed reading, such an older value is no longer shown. */
  isNothing: (value: Value) => boolean;
};

/**
 * What the service knows of the signed-in user, as a hook for every screen. Each user has his own. It is read whenever somebody
 * begins to show it, and stays when that fails.
 */
export function createLiveOfUser<Value>({ failure, read, signedOut, isNothing }: LiveOfUser<Value>) {
  const lives = new Map<string | null, ReturnType<typeof createLive<Value>>>();

  function liveOf(userId: string | null) {
    const known = lives.get(userId);
    if (known) return known;
    const live = createLive({
      failure,
      read: async () => {
        if (userId !== null) return read();
        await whenAuthSettles();
        return signedOut;
      },
      after: [], // no event: what moves under the pointer would be pressed by mistake
      settledMs: 0,
    });
    lives.set(userId, live);
    return live;
  }

  return () => {
    const userId = useAuthStore(({ isAuthenticated, user }) => (isAuthenticated ? (user?.sub ?? '') : null));
    const { data, hasFailed, reread } = useLive(liveOf(userId));
    return { data: hasFailed && data !== null && isNothing(data) ? null : data, hasFailed, reread };
  };
}
