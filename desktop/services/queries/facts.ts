import type { ClassificationResult } from '../../../classification/classifyHand';
import type { HandFact, NoActionFact, SpotFact } from '../../../classification/facts';
import type { Connection } from '../connection';

/** A stored hand that waits for its facts. */
export type UnclassifiedHand = { id: number; raw_data: string; session_id: number };

/** What is known of every decision. A hand is classified when it has a row in `hand_fact_v1`. */
export function prepareFacts(db: Connection) {
  const insertHandFact = prepareFactInsert<HandFact>(db, 'INSERT INTO hand_fact_v1');
  const insertSpotFact = prepareFactInsert<SpotFact>(db, 'INSERT INTO spot_fact_v1');
  const insertNoActionFact = prepareFactInsert<NoActionFact>(db, 'INSERT OR IGNORE INTO no_action_fact_v1');

  const findClassified = db.prepare<[handIds: string], { hand_id: number }>(
    'SELECT hand_id FROM hand_fact_v1 WHERE hand_id IN (SELECT value FROM json_each(?))',
  );
  const countClassified = db.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hand_fact_v1');
  // The plus keeps SQLite from reading the table itself, with all its long texts, because that is in order already.
  const findUnclassified = db.prepare<[], { id: number }>(`
    SELECT id FROM hands
    WHERE id NOT IN (SELECT hand_id FROM hand_fact_v1) AND id NOT IN (SELECT hand_id FROM vov_classification_failures)
    ORDER BY +id
  `);
  const readHands = db.prepare<[handIds: string], UnclassifiedHand>(
    'SELECT id, raw_data, session_id FROM hands WHERE id IN (SELECT value FROM json_each(?)) ORDER BY id',
  );
  const findActors = db.prepare<[{ sessionIds: string }], { actor_name: string }>(`
    WITH
      wanted AS (SELECT value AS id FROM json_each(@sessionIds)),
      wanted_hands AS (SELECT id FROM hands WHERE session_id IN wanted)
    SELECT actor_name FROM spot_fact_v1 WHERE session_id IN wanted OR hand_id IN wanted_hands
    UNION
    SELECT actor_name FROM no_action_fact_v1 WHERE session_id IN wanted OR hand_id IN wanted_hands
  `);
  const findSessionsOfDeleted = db.prepare<[], { session_id: number }>(
    'SELECT DISTINCT session_id FROM hand_fact_v1 WHERE hand_id NOT IN (SELECT id FROM hands)',
  );
  const purgeSpotFacts = db.prepare<[]>('DELETE FROM spot_fact_v1 WHERE hand_id NOT IN (SELECT id FROM hands)');
  const purgeHandFacts = db.prepare<[]>('DELETE FROM hand_fact_v1 WHERE hand_id NOT IN (SELECT id FROM hands)');

  return {
    /** Stores the facts of all the hands or of none. A hand that has facts already is an error. */
    insertClassificationBatch: (results: ClassificationResult[]) =>
      db.transact(() => {
        for (const { handFact, spotFacts, noActionFacts } of results) {
          insertHandFact(handFact);
          spotFacts.forEach(insertSpotFact);
          noActionFacts.forEach(insertNoActionFact);
        }
      }),

    getClassifiedHandIds: (handIds: number[]) =>
      new Set(findClassified.all(JSON.stringify(handIds)).map(({ hand_id }) => hand_id)),
    countClassifiedHands: () => countClassified.get()?.hands ?? 0,
    /** Oldest first. Hands that failed are not among them. */
    getUnclassifiedHandIds: () => findUnclassified.all().map(({ id }) => id),
    getHandsForClassification: (handIds: number[]) => readHands.all(JSON.stringify(handIds)),

    /** Everybody whose statistics hold hands of these sessions. Ask before the sessions are deleted. */
    getAffectedActorsForSessions(sessionIds: number[]) {
      const actors = findActors.all({ sessionIds: JSON.stringify(sessionIds) });
      return actors.map(({ actor_name }) => actor_name).filter(name => name !== '');
    },

    /** The sessions of hands that are gone, but not their facts. */
    getSessionsOfDeletedHands: () => findSessionsOfDeleted.all().map(({ session_id }) => session_id),
    /** Deletes the facts of hands that are gone. */
    purgeOrphanFacts: () =>
      db.transact(() => ({
        spotFactsDeleted: purgeSpotFacts.run().changes,
        handFactsDeleted: purgeHandFacts.run().changes,
      })),
  };
}

/** The facts of a table all have the same columns: those of the first one make the statement. */
function prepareFactInsert<Fact extends object>(db: Connection, insertInto: string) {
  let insert: { run: (...values: unknown[]) => unknown } | undefined;
  return (fact: Fact) => {
    insert ??= db.prepare(`
      ${insertInto} (${Object.keys(fact).join(', ')}) VALUES (${Object.keys(fact).fill('?').join(', ')})
    `);
    insert.run(...Object.values(fact));
  };
}
