import type { State } from '../ground/state';

/** A mistake in a graded hand. A hand that is stored several times counts once, as it was graded last. */
export type HandMistakeRow = {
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
  /** Nobody knows when a hand was played that was told in words. */
  played_on: string | null;
  is_drilled: 0 | 1;
  is_reviewed: 0 | 1;
  session: string | null;
};

/** A wrong answer to a drilled spot. Both plays are words: "bet", "allin". */
export type SpotMistakeRow = {
  spot_id: string;
  street: string;
  played: string;
  best: string;
  hero_cards: string;
  /** JSON */
  board: string;
  played_on: string;
  session: string;
  /** JSON: the answer with its verdict. */
  given: string;
  /** Null where nobody has priced the answer. */
  loss_bb: number | null;
  severity: number | null;
};

const MS_PER_MINUTE = 60_000;
/** A day of play ends at six in the morning, as for graded hands. */
const NIGHT_MS = 6 * 60 * MS_PER_MINUTE;
/** From UTC to the day of play, by today's clock. To ask for the local time of thousands of answers takes too long. */
const offsetMs = () => -new Date().getTimezoneOffset() * MS_PER_MINUTE - NIGHT_MS;

/** What is known of a user's graded decisions, without any stored analysis. Days are written "2026-12-24". */
export function openPatternStorage(state: State) {
  const readHandMistakes = state.prepare<[userId: string], HandMistakeRow>(`
    WITH latest AS MATERIALIZED (
      SELECT max(hand_id) AS hand_id FROM graded_hands WHERE user_id = ? GROUP BY played_hand
    )
    SELECT mistakes.*, played_on, is_drilled, reviewed_at IS NOT NULL AS is_reviewed,
      CAST(coalesce(drill_hands.session_id, hands.session_id) AS TEXT) AS session
    FROM latest JOIN mistakes USING (hand_id) JOIN graded_hands USING (hand_id) JOIN hands ON hands.id = hand_id
      LEFT JOIN drill_hands USING (hand_id)
      LEFT JOIN reviewed_hands
        ON reviewed_hands.user_id = graded_hands.user_id AND reviewed_hands.played_hand = graded_hands.played_hand
    ORDER BY hand_id, snapshot_index
  `);
  const readHandDays = state.prepare<[userId: string, isDrilled: 0 | 1], { day: string }>(`
    SELECT DISTINCT played_on AS day FROM graded_hands
    WHERE user_id = ? AND is_drilled = ? AND played_on IS NOT NULL ORDER BY day DESC
  `);
  const readSpotMistakes = state.prepare<[offsetMs: number, userId: string], SpotMistakeRow>(`
    SELECT spot_id, lower(attempt ->> '$.street') AS street, attempt ->> '$.selectedActionType' AS played,
      attempt ->> '$.optimalAction' AS best, attempt ->> '$.heroCards' AS hero_cards, attempt -> '$.board' AS board,
      date((created_at_ms + ?) / 1000, 'unixepoch') AS played_on, attempt ->> '$.sessionId' AS session,
      attempt ->> '$.lossBb' AS loss_bb, attempt ->> '$.lossPct' AS severity,
      json_object(
        'selectedAction', attempt -> '$.selectedAction', 'selectedSizeBB', attempt -> '$.selectedSizeBB',
        'sizingResult', attempt -> '$.sizingResult', 'resultTone', attempt -> '$.resultTone',
        'resultBanner', attempt -> '$.resultBanner', 'resultSubtext', attempt -> '$.resultSubtext',
        'optimalAction', attempt -> '$.optimalAction'
      ) AS given
    FROM drill_attempts
    WHERE user_id = ? AND result = 'incorrect'
      -- Calls of short stacks were offered once, though no solve knows what they are worth.
      AND NOT (concept = 'preflop-reshove-vs-open' AND attempt ->> '$.selectedActionType' = 'call')
    ORDER BY id DESC
  `);
  const readSpotDays = state.prepare<[offsetMs: number, userId: string], { day: string }>(`
    SELECT date(day * 86400, 'unixepoch') AS day FROM (
      SELECT DISTINCT CAST(created_at_ms + ? AS INTEGER) / 86400000 AS day FROM drill_attempts WHERE user_id = ?
    ) ORDER BY day DESC
  `);
  const dayOf = ({ day }: { day: string }) => day;
  return {
    handMistakes: (userId: string) => readHandMistakes.all(userId),
    /** The days on which graded hands were played, or drilled, the last one first. */
    handDays: (userId: string, isDrilled: boolean) => readHandDays.all(userId, isDrilled ? 1 : 0).map(dayOf),
    spotMistakes: (userId: string) => readSpotMistakes.all(offsetMs(), userId),
    spotDays: (userId: string) => readSpotDays.all(offsetMs(), userId).map(dayOf),
  };
}
