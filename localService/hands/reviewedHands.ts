import type { State } from '../ground/state';

/** The hands that their player has marked as looked at. He marks the played hand, so every copy of it is marked. */
export function openReviewedHands(state: State) {
  const read = state.prepare<[handId: string], { reviewed_at: string }>(`
    SELECT reviewed_at FROM hands JOIN reviewed_hands USING (user_id, played_hand) WHERE id = ?
  `);
  const mark = state.prepare(`
    INSERT OR IGNORE INTO reviewed_hands SELECT user_id, played_hand, ? FROM hands WHERE id = ?
  `);
  const unmark = state.prepare(`
    DELETE FROM reviewed_hands WHERE (user_id, played_hand) = (SELECT user_id, played_hand FROM hands WHERE id = ?)
  `);
  return {
    reviewedAt: (handId: string) => read.get(handId)?.reviewed_at ?? null,
    mark: state.transaction((handIds: readonly string[], isReviewed: boolean) => {
      const now = new Date().toISOString();
      for (const id of handIds) isReviewed ? mark.run(now, id) : unmark.run(id);
    }),
  };
}
