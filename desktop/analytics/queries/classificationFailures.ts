import type { Connection } from '../../database/connection';

export type ClassificationFailure = { handId: number; error: string };

const LONGEST_ERROR = 500;

/** Hands that could not be classified. They are left alone until the next start. */
export function prepareClassificationFailures(db: Connection) {
  const record = db.prepare<[handId: number, error: string]>(`
    INSERT INTO vov_classification_failures (hand_id, error) VALUES (?, ?)
    ON CONFLICT (hand_id) DO UPDATE SET error = excluded.error, failed_at = CURRENT_TIMESTAMP
  `);
  const count = db.prepare<[], { failures: number }>(`
    SELECT COUNT(*) AS failures FROM vov_classification_failures
    WHERE hand_id IN (SELECT id FROM hands) AND hand_id NOT IN (SELECT hand_id FROM hand_fact_v1)
  `);
  // Without a condition it would write to an empty table too, and every other process would take its answers for outdated.
  const forget = db.prepare<[]>('DELETE FROM vov_classification_failures WHERE TRUE');

  return {
    recordClassificationFailures: (failures: ClassificationFailure[]) =>
      db.transact(() => {
        for (const { handId, error } of failures) record.run(handId, error.slice(0, LONGEST_ERROR));
      }),
    /** Failures of hands that are still there, and still without facts. */
    countClassificationFailures: () => count.get()?.failures ?? 0,
    forgetClassificationFailures: () => void forget.run(),
  };
}
