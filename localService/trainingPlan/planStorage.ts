import type { DrillSignature, TrainingPlan } from '../../drills/trainingPlan';
import type { State } from '../ground/state';

export type StoredPlan = { plan: TrainingPlan; madeAtMs: number };
/** A drilled hand that has been graded. */
export type Rep = { signature: DrillSignature; gradedAtMs: number };

export function openPlanStorage(state: State) {
  const insert = state.prepare(`
    INSERT INTO training_plans (user_id, made_at_ms, is_early, plan) VALUES (
      @userId, @madeAtMs, EXISTS (SELECT 1 FROM sessions WHERE user_id = @userId AND study_status = 'running'), @plan
    )
  `);
  // Whoever has started one of its drills wants to find it again.
  const removeEarly = state.prepare(`
    DELETE FROM training_plans WHERE is_early AND id = (SELECT max(id) FROM training_plans WHERE user_id = @userId)
      AND NOT EXISTS (
        SELECT 1 FROM drill_sessions
        WHERE user_id = @userId AND config ->> '$.seedSource' = 'signature' AND started_at_ms >= made_at_ms
      )
  `);
  const readLast = state.prepare<[userId: string], { made_at_ms: number; plan: string }>(
    'SELECT made_at_ms, plan FROM training_plans WHERE user_id = ? ORDER BY id DESC LIMIT 2',
  );
  // Most users have far more graded hands than drilled ones, so it begins with their sessions.
  const readReps = state.prepare<[userId: string, sinceMs: number], { signature: string; graded_at_ms: number }>(`
    SELECT config -> '$.signature' AS signature, graded_at_ms
    FROM drill_sessions CROSS JOIN drill_hands ON session_id = drill_sessions.id
      CROSS JOIN graded_hands USING (hand_id) CROSS JOIN first_gradings USING (user_id, played_hand)
    WHERE drill_sessions.user_id = ? AND config ->> '$.seedSource' = 'signature' AND graded_at_ms >= ?
    ORDER BY graded_at_ms
  `);
  const readNews = state.prepare<{ userId: string; sinceMs: number }, { id: string }>(`
    SELECT CAST(hand_id AS TEXT) AS id FROM first_gradings JOIN graded_hands USING (user_id, played_hand)
    WHERE user_id = @userId AND graded_at_ms > @sinceMs
    UNION ALL SELECT spot_id FROM drill_attempts WHERE user_id = @userId AND created_at_ms > @sinceMs
  `);
  return {
    add: (userId: string, { plan, madeAtMs }: StoredPlan) =>
      void insert.run({ userId, madeAtMs, plan: JSON.stringify(plan) }),
    /** The first mistakes of a session make a poor plan. As long as nobody has begun it, a better one can take its place. */
    removeEarly: (userId: string) => void removeEarly.run({ userId }),
    /** The newest plan, and the one before it. */
    lastPlans: (userId: string): StoredPlan[] =>
      readLast.all(userId).map(({ plan, made_at_ms }) => ({ plan: JSON.parse(plan), madeAtMs: made_at_ms })),
    /** In the order in which they were graded. */
    repsSince: (userId: string, sinceMs: number): Rep[] =>
      readReps.all(userId, sinceMs).map(({ signature, graded_at_ms }) => ({
        signature: JSON.parse(signature),
        gradedAtMs: graded_at_ms,
      })),
    /** Hands that were graded for the first time, and spots that were answered. */
    idsSince: (userId: string, sinceMs: number) => new Set(readNews.all({ userId, sinceMs }).map(({ id }) => id)),
  };
}
