/*
 * Reads the hands of one session in the order of their ids, with the hero's result and readable
 * labels from the dimension tables.
 */
import type { HandResultRow } from '../../../insights/sessions/sessionData';
import type { Connection } from '../../database/connection';

/** How the hands of a session went for the hero, those without a decision of his included. */
export function prepareSessionHands(db: Connection) {
  // The board is joined with LEFT JOIN, so a hand without a flop class stays in the list with a
  // null texture.
  const readResults = db.prepare<[sessionId: number], HandResultRow>(`
    SELECT
      hand_id AS handId, hero_result_bb_x100 AS heroResultBbX100, position.label AS posLabel, family.label AS potFamilyLabel,
      saw_showdown AS sawShowdown, saw_flop AS sawFlop, eff_stack_bb_x10 AS effStackBbX10, texture AS boardTexture
    FROM hand_fact_v1
    JOIN dim_position AS position ON position.id = hero_pos_id
    JOIN dim_pot_family AS family ON family.id = pot_family_id
    LEFT JOIN dim_board_class AS board ON board.id = flop_board_class_id
    WHERE session_id = ? ORDER BY hand_id
  `);
  return { getHandResults: (sessionId: number) => readResults.all(sessionId) };
}
