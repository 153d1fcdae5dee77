/*
 * Keeps the reviewed mark of the open hand and changes it on the server. Changes are held per hand
 * id on top of what was loaded, so they last while the player moves between examples.
 */
import { useState } from 'react';
import { useAction } from '../kit/action';
import { usePatterns } from '../patterns';
import { apiClient } from '../service';
import type { ReviewedHand } from './useExampleHand';

export type ReviewedMark = { isReviewed: boolean; isBusy: boolean; toggle: () => void };

/** Whether the player has marked the hand as looked at. Null until it is there. */
export function useReviewedHands(hand: ReviewedHand | null): ReviewedMark | null {
  const { reread } = usePatterns();
  /** What he has changed since the hands were read. */
  const [marks, setMarks] = useState<ReadonlyMap<string, boolean>>(new Map());
  const [isBusy, setBusy] = useState(false);
  const send = useAction(
    '[LeakPatternReview] review toggle failed',
    (handId: string, reviewed: boolean) => apiClient.post('/v1/hands/reviewed', { handIds: [handId], reviewed }),
    { message: 'The hand could not be marked' },
  );
  const handId = hand?._id;
  if (!handId) return null;
  // A local false must win over a loaded reviewedAt, and ?? lets it, as it passes over null and
  // undefined only.
  const isReviewed = marks.get(handId) ?? Boolean(hand.reviewedAt);

  async function toggle() {
    if (isBusy || !handId) return;
    const mark = (reviewed: boolean) => setMarks(known => new Map(known).set(handId, reviewed));
    setBusy(true);
    // Shown before the answer arrives and put back if sending fails. The reread isn't awaited, so
    // the button is free again without waiting for it.
    mark(!isReviewed);
    if (await send(handId, !isReviewed)) void reread();
    else mark(isReviewed);
    setBusy(false);
  }
  return { isReviewed, isBusy, toggle };
}
