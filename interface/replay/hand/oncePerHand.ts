import type { ReplayHand } from './replayHand';

/**
 * Works an answer out once for each hand and gives the very same answer from then on, so that readers may compare it by
 * identity. No hand is kept alive by it.
 */
export function oncePerHand<Answer>(workOut: (hand: ReplayHand) => Answer) {
  const answers = new WeakMap<ReplayHand, { answer: Answer }>();
  return (hand: ReplayHand): Answer => {
    const known = answers.get(hand);
    if (known) return known.answer;
    const answer = workOut(hand);
    answers.set(hand, { answer });
    return answer;
  };
}
