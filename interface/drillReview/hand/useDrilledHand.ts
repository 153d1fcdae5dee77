import { useEffect, useReducer, useState } from 'react';
import { isStudyUnfinished } from '../../drillPlay/grading/handScore';
import { type ReplayHand, toldDecisionOf, useReplay, useReplayStore } from '../../replay';
import { apiClient } from '../../service';
import type { JourneyEntry } from '../journey';

/** Hands that were open before, by their id. */
export type ReadHands = Map<string, ReplayHand>;

/**
 * Brings the hand of an entry to the replay around it. What is newly known of the hand on the table doesn't deal it again.
 * `logged`: what the log says of a hand that can't be read.
 */
export function useDrilledHand({ handId, narrationStatus, tlDr }: JourneyEntry, readHands: ReadHands, logged: string) {
  const replay = useReplayStore();
  const [failure, setFailure] = useState<{ handId: string; text: string } | null>(null);
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const isReady = useReplay(({ hand }) => hand !== null && isSame(hand, handId));

  // biome-ignore lint/correctness/useExhaustiveDependencies: a comment that arrives, and another attempt, read the hand anew
  useEffect(() => {
    let isWanted = true;
    const show = (hand: ReplayHand) => {
      const { hand: shown, replaceHand, initializeWithHand, setCurrentActionIndex, seekToDecision } = replay.getState();
      if (shown && isSame(shown, handId)) return replaceHand(hand);
      initializeWithHand(hand, [hand], hand.analysis ?? null);
      const told = toldDecisionOf(hand);
      if (told === null) setCurrentActionIndex(0);
      else seekToDecision(told);
    };
    setFailure(null);
    const { hand: shown } = replay.getState();
    const known = readHands.get(handId);
    if (known && !(shown && isSame(shown, handId))) show(known);
    if (!known || isStudyUnfinished(known)) {
      readHand(handId).then(
        hand => {
          readHands.set(handId, hand);
          if (isWanted) show(hand);
        },
        error => {
          console.error(logged, error);
          if (isWanted) setFailure({ handId, text: (error as Error)?.message || 'Could not load this hand.' });
        },
      );
    }
    return () => {
      isWanted = false;
      // Remembers the hand with the conversation that it has by now.
      const [left] = replay.getState().hands;
      if (left && isSame(left, handId) && readHands.has(handId)) readHands.set(handId, left);
    };
  }, [replay, readHands, handId, narrationStatus, tlDr, attempt]);

  return { isReady, failure: !isReady && failure?.handId === handId ? failure!.text : null, retry };
}

const isSame = ({ _id, remote_id }: ReplayHand, handId: string) =>
  String(_id) === String(handId) || String(remote_id) === String(handId);

async function readHand(handId: string): Promise<ReplayHand> {
  const { data: body } = await apiClient.get(`/v1/hands/${encodeURIComponent(handId)}`);
  const hand = (body?.data ?? body) as ReplayHand | undefined;
  if (!hand?._id) throw new Error('empty hand response');
  return hand;
}
