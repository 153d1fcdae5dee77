import { useEffect, useMemo, useState } from 'react';
import { type ReplayHand, useReplay, useReplayStore } from '../../replay';
import { studyHandKey } from '../../solves';
import { createNarrationSync } from './narrationSync';

/** Keeps the comments on the hand in view in step with the service, and has them written again. */
export function useNarrationSync(isMissing: boolean) {
  const replay = useReplayStore();
  const handId = useReplay(({ hand }) => studyHandKey(hand));
  const sessionId = useReplay(({ hand }) => hand?.session_id);
  const [retrying, setRetrying] = useState(false);
  const sync = useMemo(
    () =>
      handId === null
        ? null
        : createNarrationSync({
            handId: String(handId),
            sessionId,
            take(analysis) {
              const { hand, hands, replaceHand } = replay.getState();
              const isMeant = (one: ReplayHand | null) => String(studyHandKey(one)) === String(handId);
              if (!hand || !isMeant(hand)) return; // who comes back to it reads it anew
              // The list around a hand may hold only ids, or what lists show. The table needs all of it.
              if (hands.some(isMeant)) replaceHand({ ...hand, analysis });
              else replay.setState({ analysisData: analysis });
            },
            shown: () => replay.getState().hand?.analysis ?? replay.getState().analysisData,
            tellRetrying: setRetrying,
          }),
    [replay, handId, sessionId],
  );
  useEffect(() => {
    if (isMissing) void sync?.lookOnce();
  }, [sync, isMissing]);
  useEffect(
    () => () => {
      sync?.stop();
      setRetrying(false);
    },
    [sync],
  );
  return { retry: () => void sync?.retry(), retrying };
}
