import type { OldProfiles } from '../../bridge/service';
import type { State } from '../ground/state';

/** A hand, the review of a session or the answer to a drilled spot. */
export type JudgedKind = 'hand' | 'review' | 'answer';
export type OldJudgement = { place: number; userId: string; kind: JudgedKind; id: string };

// The last things come first, and a session is reviewed after its hands. Who imports a night stores its hands at once, so they
// belong to the time of the first.
const GATHER = `
  DELETE FROM old_judgements;
  WITH studied AS MATERIALIZED (
    SELECT id, user_id, session_id, created_at FROM hands WHERE analysis IS NOT NULL
  )
  INSERT INTO old_judgements (user_id, kind, id) SELECT user_id, kind, id FROM (
    SELECT user_id, 'hand' AS kind, id, min(created_at) OVER (PARTITION BY coalesce(session_id, -id)) AS at FROM studied
    UNION ALL
    SELECT user_id, 'review', session_id, min(created_at) FROM studied WHERE session_id IS NOT NULL GROUP BY session_id
    UNION ALL
    SELECT user_id, 'answer', id, strftime('%Y-%m-%dT%H:%M:%fZ', created_at_ms / 1000.0, 'unixepoch') FROM drill_attempts
  ) ORDER BY at DESC, kind, id DESC;
  -- Plans follow, unless somebody has begun them.
  UPDATE training_plans SET is_early = 1;
`;

/** What was judged by older rules. Whatever ends the service, the next start finds what is left. */
export function openOldJudgements(state: State) {
  const readVersion = state.prepare<[], number>('SELECT judgement_version FROM service').pluck();
  const writeVersion = state.prepare('UPDATE service SET judgement_version = ?');
  const readNext = state.prepare<[], OldJudgement>(`
    SELECT place, user_id AS userId, kind, CAST(id AS TEXT) AS id FROM old_judgements ORDER BY place LIMIT 1
  `);
  const remove = state.prepare('DELETE FROM old_judgements WHERE place = ?');
  const findOf = state.prepare<[userId: string], object>('SELECT 1 FROM old_judgements WHERE user_id = ? LIMIT 1');
  const readOldProfiles = state.prepare<{ userId: string }, OldProfiles>(`
    SELECT 'session' AS kind, CAST(id AS TEXT) AS id FROM old_judgements JOIN sessions USING (id)
    WHERE old_judgements.user_id = @userId AND kind = 'review' AND instr(villain_profiles, '"hints":') = 0
    UNION ALL
    SELECT 'hand', CAST(id AS TEXT) FROM old_judgements JOIN hands USING (id)
    WHERE old_judgements.user_id = @userId AND kind = 'hand' AND session_id IS NULL AND instr(villain_profiles, '"hints":') = 0
  `);
  return {
    /** For the start of the service: all that was judged by other rules than these. */
    gather: state.transaction((version: number) => {
      if (readVersion.get() === version) return;
      state.exec(GATHER);
      writeVersion.run(version);
    }),
    next: () => readNext.get() ?? null,
    remove: ({ place }: OldJudgement) => void remove.run(place),
    /** What the hands of a user are still to be judged with, though it says nothing of single decisions. */
    oldProfilesOf: (userId: string) => readOldProfiles.all({ userId }),
    hasAnyOf: (userId: string) => findOf.get(userId) !== undefined,
  };
}
