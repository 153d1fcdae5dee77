import type { Connection } from '../connection';

/** What the analytics know of a hand as a whole. It goes in one transaction with the hand; their other facts follow. */
export function prepareHandFacts(db: Connection) {
  const findPlayers = db.prepare<[{ handIds: string }], { actor_name: string }>(`
    WITH wanted AS (SELECT value AS hand_id FROM json_each(@handIds))
    SELECT actor_name FROM spot_fact_v1 WHERE hand_id IN wanted
    UNION
    SELECT actor_name FROM no_action_fact_v1 WHERE hand_id IN wanted
  `);
  const remove = db.prepare<[handIds: string]>(
    'DELETE FROM hand_fact_v1 WHERE hand_id IN (SELECT value FROM json_each(?))',
  );

  return {
    /** Everybody who was dealt into these hands. */
    getPlayersOfHands: (handIds: number[]) =>
      findPlayers.all({ handIds: JSON.stringify(handIds) }).map(({ actor_name }) => actor_name),
    /** Without its hand fact a hand counts as not classified, and its decisions count nowhere. */
    deleteHandFacts: (handIds: number[]) => void remove.run(JSON.stringify(handIds)),
  };
}
