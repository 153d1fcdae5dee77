import { useEffect, useLayoutEffect } from 'react';
import { useReplay, useReplayStore } from '../replay';

/** Below a table there is a box for questions only while somebody would answer them. */
export function useCoachPresence(isThere = true) {
  const replay = useReplayStore();
  useLayoutEffect(() => {
    if (!isThere) return;
    replay.setState(({ coaches }) => ({ coaches: coaches + 1 }));
    return () => replay.setState(({ coaches }) => ({ coaches: coaches - 1 }));
  }, [replay, isThere]);
}

/** A question was written in that box, and nobody has taken it yet. */
export const useIsAsked = () => useReplay(({ pendingChatMessage }) => pendingChatMessage !== null);

/** For a screen whose coach column can be closed: a question opens it, and the column then answers. */
export function useCoachOpening(open: () => void) {
  useCoachPresence();
  const isAsked = useIsAsked();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each question
  useEffect(() => {
    if (isAsked) open();
  }, [isAsked]);
}
