import type { State } from '../ground/state';

/** A graded mistake. A hand that is stored several times counts once, as it was graded last. */
export type StoredMistake = {
  hand_id: number;
  snapshot_index: number;
  street: string;
  /** Both are codes of the solve's menu. */
  played: string;
  best: string;
  /** In percent of the pot. */
  severity: number;
  loss_bb: number;
  pot_type: string;
  faces: 'bet' | 'raise' | null;
  hero_cards: string;
  board: string;
  /** "2026-12-24". Nobody knows when a hand was played that was told in words. */
  played_on: string | null;
  is_drilled: 0 | 1;
  is_reviewed: 0 | 1;
};

/** What is known of the graded hands of a user. Nothing here reads a stored analysis. */
export function openPatternStorage(state: State) {
  const readMistakes = state.prepare<[userId: string], StoredMistake>(`
    WITH latest AS MATERIALIZED (
      SELECT max(hand_id) AS hand_id FROM graded_hands WHERE user_id = ? GROUP BY played_hand
    )
    SELECT mistakes.*, played_on, is_drilled, reviewed_at IS NOT NULL AS is_reviewed
    FROM latest JOIN mistakes USING (hand_id) JOIN graded_hands USING (hand_id)
      LEFT JOIN reviewed_hands USING (user_id, played_hand)
    ORDER BY hand_id, snapshot_index
  `);
  const readDays = state.prepare<[userId: string, isDrilled: 0 | 1], { played_on: string }>(`
    SELECT DISTINCT played_on FROM graded_hands
    WHERE user_id = ? AND is_drilled = ? AND played_on IS NOT NULL ORDER BY played_on DESC
  `);
  return {
    mistakes: (userId: string): StoredMistake[] => readMistakes.all(userId),
    /** The days on which graded hands were played, the last one first. */
    days: (userId: string, isDrilled: boolean) =>
      readDays.all(userId, isDrilled ? 1 : 0).map(({ played_on }) => played_on),
  };
}
