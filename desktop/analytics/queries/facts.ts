import type { HandRow } from '../../../bridge/rows';
import type { ClassificationResult } from '../../../classification/classifyHand';
import type { HandFact, NoActionFact, SpotFact } from '../../../classification/facts';
import type { Connection } from '../../database/connection';

/** A stored hand that waits for its facts. */
export type UnclassifiedHand = Pick<HandRow, 'id' | 'raw_data' | 'session_id' | 'timestamp'>;

/** What is known of every decision. A hand is classified when it has a row in `hand_fact_v1`. */
export function prepareFacts(db: Connection) {
  const insertHandFact = prepareFactInsert<HandFact>(db, 'INSERT INTO hand_fact_v1');
  const insertSpotFact = prepareFactInsert<SpotFact>(db, 'INSERT INTO spot_fact_v1');
  const insertNoActionFact = prepareFactInsert<NoActionFact>(db, 'INSERT OR IGNORE INTO no_action_fact_v1');

  const findClassified = db.prepare<[handIds: string], { hand_id: number }>(
    'SELECT hand_id FROM hand_fact_v1 WHERE hand_id IN (SELECT value FROM json_each(?))',
  );
  const findWithoutFacts = db.prepare<[handIds: string], { id: number }>(`
    SELECT id FROM hands
    WHERE id IN (SELECT value FROM json_each(?)) AND id NOT IN (SELECT hand_id FROM hand_fact_v1)
  `);
  const countClassified = db.prepare<[], { hands: number }>('SELECT COUNT(*) AS hands FROM hand_fact_v1');
  const IS_UNCLASSIFIED = `
    id NOT IN (SELECT hand_id FROM hand_fact_v1) AND id NOT IN (SELECT hand_id FROM vov_classification_failures)
  `;
  // The plus keeps SQLite from reading the table itself, with all its long texts, because that is in order already.
  const findUnclassified = db.prepare<[], { id: number }>(`SELECT id FROM hands WHERE ${IS_UNCLASSIFIED} ORDER BY +id`);
  const findSessions = db.prepare<[], { session_id: number }>(
    `SELECT DISTINCT session_id FROM hands WHERE ${IS_UNCLASSIFIED}`,
  );
  const readHands = db.prepare<[handIds: string], UnclassifiedHand>(
    'SELECT id, raw_data, session_id, timestamp FROM hands WHERE id IN (SELECT value FROM json_each(?)) ORDER BY id',
  );
  // The plus makes SQLite list the ids from an index. Else it looks each one up in the table with the long texts.
  const NO_HAND = 'hand_id NOT IN (SELECT +id FROM hands)';
  const findDeleted = db.prepare<[], { hand_id: number }>(`SELECT hand_id FROM hand_fact_v1 WHERE ${NO_HAND}`);
  const deleteSpotFacts = db.prepare<[handIds: string]>(
    'DELETE FROM spot_fact_v1 WHERE hand_id IN (SELECT value FROM json_each(?))',
  );
  const purgeSpotFacts = db.prepare<[]>(`DELETE FROM spot_fact_v1 WHERE ${NO_HAND}`);
  const purgeHandFacts = db.prepare<[]>(`DELETE FROM hand_fact_v1 WHERE ${NO_HAND}`);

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
    /** Those of the hands that are stored and have none. */
    getHandIdsWithoutFacts: (handIds: number[]) =>
      new Set(findWithoutFacts.all(JSON.stringify(handIds)).map(({ id }) => id)),
    countClassifiedHands: () => countClassified.get()?.hands ?? 0,
    /** Oldest first. Hands that failed are not among them. */
    getUnclassifiedHandIds: () => findUnclassified.all().map(({ id }) => id),
    getUnclassifiedSessionIds: () => findSessions.all().map(hand => hand.session_id),
    getHandsForClassification: (handIds: number[]) => readHands.all(JSON.stringify(handIds)),

    /** Hands that are gone, but still count as classified. */
    getDeletedHandIds: () => findDeleted.all().map(({ hand_id }) => hand_id),
    deleteSpotFacts: (handIds: number[]) => void deleteSpotFacts.run(JSON.stringify(handIds)),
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
