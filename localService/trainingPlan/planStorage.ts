import type { DrillSignature, TrainingPlan } from '../../drills/trainingPlan';
import type { State } from '../ground/state';

/** `place` counts whatever a user practises, so it tells what came first, whatever the clock said. */
export type StoredPlan = { plan: TrainingPlan; place: number };
/** A drilled hand that has been graded. */
export type Rep = { handId: string; signature: DrillSignature; place: number; gradedAtMs: number };

/** The place of a row of another table, by its columns `user_id` and `id`. */
const placeOf = (kind: 'drill' | 'plan', table: string) =>
  `(SELECT place FROM practice_steps AS step WHERE step.user_id = ${table}.user_id AND kind = '${kind}' AND name = ${table}.id)`;

export function openPlanStorage(state: State) {
  const insert = state.prepare(`
    INSERT INTO training_plans (user_id, made_at_ms, is_early, plan) VALUES (
      @userId, @nowMs,
      EXISTS (SELECT 1 FROM sessions WHERE user_id = @userId AND study_status = 'running')
        OR EXISTS (SELECT 1 FROM old_judgements WHERE user_id = @userId),
      @plan
    )
  `);
  // A plan stays once one of its drills was started: the player wants to find it again.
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
  const readPlanBefore = state.prepare<[userId: string, place: number], { place: number; plan: string }>(`
    SELECT ${placeOf('plan', 'training_plans')} AS place, plan FROM training_plans
    WHERE user_id = ? AND place < ? ORDER BY id DESC LIMIT 1
  `);
  const readDrill = state.prepare<
    { userId: string; id: string },
    { began: number; ended_at_ms: number | null; last: number | null }
  >(`
    SELECT ${placeOf('drill', 'drill_sessions')} AS began, ended_at_ms, (
      SELECT max(place) FROM drill_hands JOIN practice_steps AS step
        ON step.user_id = drill_sessions.user_id AND kind = 'grading' AND name = CAST(hand_id AS TEXT)
      WHERE session_id = drill_sessions.id
    ) AS last
    FROM drill_sessions WHERE id = @id AND user_id = @userId
  `);
  // Most users have far more graded hands than drilled ones, so it begins with their sessions. A hand that was graded once counts,
  // also where newer rules don't grade it any more.
  const readReps = state.prepare<
    [userId: string, since: number],
    { hand_id: number; signature: string; place: number; graded_at_ms: number }
  >(`
    SELECT hand_id, config -> '$.signature' AS signature, place, graded_at_ms
    FROM drill_sessions CROSS JOIN drill_hands ON session_id = drill_sessions.id
      CROSS JOIN first_gradings
        ON first_gradings.user_id = drill_sessions.user_id AND played_hand = CAST(hand_id AS TEXT)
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
  const toPlan = ({ plan, place }: { plan: string; place: number }): StoredPlan => ({ plan: JSON.parse(plan), place });
  return {
    add: (userId: string, plan: TrainingPlan) =>
      void insert.run({ userId, nowMs: Date.now(), plan: JSON.stringify(plan) }),
    /** The first mistakes of a session make a poor plan. As long as nobody has begun it, a better one can take its place. */
    removeEarly: (userId: string) => void removeEarly.run({ userId }),
    /** The newest plan, and the one before it. */
    lastPlans: (userId: string): StoredPlan[] => readLast.all(userId).map(toPlan),
    /** The plan that there was when a drill began, and the place of the last hand that counts for it there. */
    planOfDrill(userId: string, drillId: string): (StoredPlan & { until: number }) | null {
      const drill = readDrill.get({ userId, id: drillId });
      const plan = drill && readPlanBefore.get(userId, drill.began);
      if (!plan) return null;
      const until = drill.ended_at_ms === null ? Number.MAX_SAFE_INTEGER : (drill.last ?? drill.began);
      return { ...toPlan(plan), until };
    },
    /** In the order in which they were graded. */
    repsSince: (userId: string, place: number): Rep[] =>
      readReps.all(userId, place).map(({ hand_id, signature, place, graded_at_ms }) => ({
        handId: String(hand_id),
        signature: JSON.parse(signature),
        place,
        gradedAtMs: graded_at_ms,
      })),
    /** Hands that were graded for the first time, and spots that were answered. */
    idsSince: (userId: string, place: number) => new Set(readNews.all({ userId, since: place }).map(({ id }) => id)),
  };
}
