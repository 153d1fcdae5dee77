import { useEffect, useMemo, useState } from 'react';
import { useReplay, useReplayStore } from '../../replay';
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
              const { hands, replaceHand } = replay.getState();
              const hand = hands.find(one => String(studyHandKey(one)) === String(handId));
              if (hand) replaceHand({ ...hand, analysis });
            },
            shown: () => replay.getState().hand?.analysis,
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
