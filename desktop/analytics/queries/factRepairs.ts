import type { HandRow } from '../../../bridge/rows';
import type { NoActionFact } from '../../../classification/facts';
import type { Connection } from '../../database/connection';
import { prepareInsert } from '../../database/queries/rowWrites';

/** `hasOnlyHero`: an earlier version classified the hero's decisions alone. */
export type HandWithoutNoActionFacts = Pick<HandRow, 'id' | 'session_id' | 'raw_data'> & { hasOnlyHero: 0 | 1 };

/** What the repairs of stored facts read and write. */
export function prepareFactRepairs(db: Connection) {
  type Hand = [handId: number];
  const reads = [
    db.prepare<Hand, object>('SELECT * FROM hand_fact_v1 WHERE hand_id = ?'),
    db.prepare<Hand, object>('SELECT * FROM spot_fact_v1 WHERE hand_id = ? ORDER BY id'),
    db.prepare<Hand, object>('SELECT * FROM no_action_fact_v1 WHERE hand_id = ? ORDER BY rowid'),
  ];
  // No-action facts go with their hand fact.
  const deletes = ['spot_fact_v1', 'hand_fact_v1'].map(table =>
    db.prepare<Hand>(`DELETE FROM ${table} WHERE hand_id = ?`),
  );
  const findStepEnd = db.prepare<[afterId: number, hands: number], { lastId: number | null }>(`
    SELECT MAX(hand_id) AS lastId
    FROM (SELECT hand_id FROM hand_fact_v1 WHERE hand_id > ? ORDER BY hand_id LIMIT ?)
  `);
  const findIncomplete = db.prepare<[afterId: number, lastId: number], HandWithoutNoActionFacts>(`
    SELECT id, hands.session_id, raw_data, NOT EXISTS (
      SELECT 1 FROM spot_fact_v1 WHERE hand_id = hands.id AND actor_is_hero = 0
    ) AS hasOnlyHero
    FROM hand_fact_v1 AS fact JOIN hands ON id = fact.hand_id
    WHERE fact.hand_id > ? AND fact.hand_id <= ?
      AND NOT EXISTS (SELECT 1 FROM no_action_fact_v1 WHERE hand_id = fact.hand_id)
      AND players_dealt > (SELECT COUNT(DISTINCT actor_name) FROM spot_fact_v1 WHERE hand_id = fact.hand_id)
  `);
  const insertNoActionFact = prepareInsert<NoActionFact>(db, 'no_action_fact_v1', [
    'hand_id',
    'session_id',
    'ts',
    'actor_name',
    'actor_is_hero',
    'result_bb_x100',
  ]);
  const readIdlers = db.prepare<[], { actor_name: string }>('SELECT DISTINCT actor_name FROM no_action_fact_v1');
  const readEverybody = db.prepare<[], { actor_name: string }>(`
    SELECT actor_name FROM spot_fact_v1
    UNION SELECT actor_name FROM no_action_fact_v1
    UNION SELECT player_name FROM player_stats_v1
  `);

  return {
    /** The rows of a hand as they were stored, in order: the hand, its decisions, and who had none. */
    getFactsOfHand: (handId: number) => reads.flatMap(read => read.all(handId)),
    deleteFactsOfHand: (handId: number) => {
      for (const statement of deletes) statement.run(handId);
    },

    /**
     * Among the next classified hands, those in which somebody had no decision and no fact says so. `lastId` is where the
     * following step begins, null behind the last hand.
     */
    findHandsWithoutNoActionFacts(afterId: number, hands: number) {
      const { lastId } = findStepEnd.get(afterId, hands)!;
      return { lastId, hands: lastId === null ? [] : findIncomplete.all(afterId, lastId) };
    },
    insertNoActionFacts: (facts: NoActionFact[]) => db.transact(() => facts.forEach(insertNoActionFact)),

    getActorsWithoutDecision: () => readIdlers.all().map(row => row.actor_name),
    /** Who has facts, or statistics from earlier ones. */
    getAllActors: () => readEverybody.all().map(row => row.actor_name),
  };
}
