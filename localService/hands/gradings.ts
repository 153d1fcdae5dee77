import type { State } from '../ground/state';

/** The graded hands and their mistakes in rows of their own, which follow the stored analyses. */
export function prepareGradings(state: State) {
  const remove = state.prepare('DELETE FROM graded_hands WHERE hand_id = ?');
  const insertHand = state.prepare('INSERT INTO graded_hands SELECT * FROM gradings WHERE hand_id = ?');
  const insertMistakes = state.prepare('INSERT INTO mistakes SELECT * FROM graded_mistakes WHERE hand_id = ?');
  const insertFirst = state.prepare(`
    INSERT OR IGNORE INTO first_gradings SELECT user_id, played_hand, ? FROM graded_hands WHERE hand_id = ?
  `);
  return {
    /** An analysis is stored several times while it grows, so its mistakes take the place of the earlier ones. */
    renew(handId: string) {
      for (const step of [remove, insertHand, insertMistakes]) step.run(handId);
      insertFirst.run(Date.now(), handId);
    },
  };
}
