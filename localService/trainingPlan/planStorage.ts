import type { DrillSignature, TrainingPlan } from '../../drills/trainingPlan';
import type { State } from '../ground/state';

/** `place` counts whatever a user practises, so it tells what came first, whatever the clock said. */
export type StoredPlan = { plan: TrainingPlan; place: number };
/** A drilled hand that has been graded. */
export type Rep = { signature: DrillSignature; place: number; gradedAtMs: number };

/** The place of a row of another table, by its columns `user_id` and `id`. */
const placeOf = (kind: 'drill' | 'plan', table: string) =>
  `(SELECT place FROM practice_steps AS step WHERE step.user_id = ${table}.user_id AND kind = '${kind}' AND name = ${table}.id)`;

export function openPlanStorage(state: State) {
  const insert = state.prepare(`
    INSERT INTO training_plans (user_id, made_at_ms, is_early, plan) VALUES (
      @userId, @nowMs,
      EXISTS (SELECT 1 FROM sessions WHERE user_id = @userId AND study_status = 'running')
        OR EXISTS (SELECT 1 FROM old_prices JOIN drill_attempts ON id = attempt_id WHERE user_id = @userId),
      @plan
    )
  `);
  // Whoever has started one of its drills wants to find it again.
  const removeEarly = state.prepare(`
    DELETE FROM training_plans WHERE is_early AND id = (SELECT max(id) FROM training_plans WHERE user_id = @userId)
      AND NOT EXISTS (
        SELECT 1 FROM drill_sessions
        WHERE user_id = @userId AND config ->> '$.seedSource' = 'signature'
          AND ${placeOf('drill', 'drill_sessions')} > ${placeOf('plan', 'training_plans')}
      )
  `);
  const readLast = state.prepare<[userId: string], { place: number; plan: string }>(
    `SELECT ${placeOf('plan', 'training_plans')} AS place, plan FROM training_plans WHERE user_id = ? ORDER BY id DESC LIMIT 2`,
  );
  // Most users have far more graded hands than drilled ones, so it begins with their sessions.
  const readReps = state.prepare<
    [userId: string, since: number],
    { signature: string; place: number; graded_at_ms: number }
  >(`
    SELECT config -> '$.signature' AS signature, place, graded_at_ms
    FROM drill_sessions CROSS JOIN drill_hands ON session_id = drill_sessions.id
      CROSS JOIN graded_hands USING (hand_id) CROSS JOIN first_gradings USING (user_id, played_hand)
      CROSS JOIN practice_steps AS step ON step.user_id = first_gradings.user_id AND kind = 'grading' AND name = played_hand
    WHERE drill_sessions.user_id = ? AND config ->> '$.seedSource' = 'signature' AND place > ?
    ORDER BY place
  `);
  const readNews = state.prepare<{ userId: string; since: number }, { id: string }>(`
    SELECT CAST(hand_id AS TEXT) AS id
    FROM practice_steps AS step JOIN graded_hands ON graded_hands.user_id = step.user_id AND played_hand = name
    WHERE step.user_id = @userId AND kind = 'grading' AND place > @since
    UNION ALL SELECT spot_id FROM practice_steps AS step JOIN drill_attempts ON drill_attempts.id = name
    WHERE step.user_id = @userId AND kind = 'answer' AND place > @since
  `);
  return {
    add: (userId: string, plan: TrainingPlan) =>
      void insert.run({ userId, nowMs: Date.now(), plan: JSON.stringify(plan) }),
    /** The first mistakes of a session make a poor plan. As long as nobody has begun it, a better one can take its place. */
    removeEarly: (userId: string) => void removeEarly.run({ userId }),
    /** The newest plan, and the one before it. */
    lastPlans: (userId: string): StoredPlan[] =>
      readLast.all(userId).map(({ plan, place }) => ({ plan: JSON.parse(plan), place })),
    /** In the order in which they were graded. */
    repsSince: (userId: string, place: number): Rep[] =>
      readReps.all(userId, place).map(({ signature, place, graded_at_ms }) => ({
        signature: JSON.parse(signature),
        place,
        gradedAtMs: graded_at_ms,
      })),
    /** Hands that were graded for the first time, and spots that were answered. */
    idsSince: (userId: string, place: number) => new Set(readNews.all({ userId, since: place }).map(({ id }) => id)),
  };
}
