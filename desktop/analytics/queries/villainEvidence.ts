import { VOV_ACTION } from '../../../classification/dimensions';
import { THREE_BET_SPOTS } from '../../../classification/spotIds';
import type { Connection } from '../../database/connection';

/** The hands that are judged: those of some sessions, or only those stored before one of them. */
export type EvidenceScope = { sessionIds: number[]; beforeHandId?: number | null };

/** A decision in a hand that an opponent showed. */
export type ShownDecision = {
  name: string;
  handId: number;
  streetId: number;
  potBbX10: number;
  resultBbX100: number;
  linePrefix: string | null;
};

/** What opponents did in some sessions. */
export function prepareVillainEvidence(db: Connection) {
  type Values = { names: string; sessionIds: string; beforeHandId: number | null };
  // It begins with the decisions of the sessions. Left alone, SQLite goes through every hand of the library.
  const inScope = (condition: string) => `
    FROM json_each(@sessionIds) AS session CROSS JOIN spot_fact_v1 ON session_id = session.value
    WHERE ${condition} AND +actor_name IN (SELECT value FROM json_each(@names))
      AND (@beforeHandId IS NULL OR +hand_id < @beforeHandId) AND +hand_id IN (SELECT hand_id FROM hand_fact_v1)
  `;
  const countThreeBets = db.prepare<[Values], { name: string; threeBets: number }>(`
    SELECT actor_name AS name, COUNT(*) AS threeBets
    ${inScope(`+spot_type_id IN (${THREE_BET_SPOTS}) AND taken_action_id IN (${VOV_ACTION.RAISE}, ${VOV_ACTION.JAM})`)}
    GROUP BY 1
  `);
  const readShown = db.prepare<[Values], ShownDecision>(`
    SELECT
      actor_name AS name, hand_id AS handId, street_id AS streetId, pot_bb_x10 AS potBbX10,
      result_bb_x100 AS resultBbX100, line_prefix AS linePrefix
    ${inScope('went_to_showdown = 1 AND known_cards = 1')} ORDER BY +hand_id, spot_fact_v1.id
  `);
  const valuesOf = (names: string[], { sessionIds, beforeHandId = null }: EvidenceScope): Values => ({
    names: JSON.stringify(names),
    sessionIds: JSON.stringify([...new Set(sessionIds)]),
    beforeHandId,
  });

  return {
    /** How often each of them 3-bet. Who never did is missing. */
    getThreeBetCounts: (names: string[], scope: EvidenceScope) =>
      new Map(countThreeBets.all(valuesOf(names, scope)).map(({ name, threeBets }) => [name, threeBets])),
    /** In the order of play. */
    getShownDecisions: (names: string[], scope: EvidenceScope) => readShown.all(valuesOf(names, scope)),
  };
}
