/*
 * Checks what the choice answer measures the solver's bet by: a check, another size that is often
 * played, or the size that the player bet.
 */
import { expect, test } from 'vitest';
import type { DecisionSpot } from './decisionSpot';
import { PLAY_ANSWERS } from './playAnswers';
import type { CoachQuestion } from './question/coachQuestion';

/** Three of a kind on the river, checked to. */
test.each([
  ['by a check, since another size says little', null, [0.01, 0.98, 0.01], 'It wins 21.5bb, 3.3bb more than a check.'],
  ['by another size that is often played', null, [0, 0.6, 0.4], 'A bet of 31.7bb is no mistake either'],
  ['by the size that was bet', 'B 317', [0.01, 0.98, 0.01], '0.2bb more than a bet of 31.7bb.'],
])('a bet is measured %s', (_name, playedActionId, frequencies, compared) => {
  // Both lists follow the order of the menu. Values are in tenths of a big blind: 215 reads as
  // 21.5bb, and 215 - 182 gives the 3.3bb over a check.
  const own = { combo: '8s7s', frequencies, action_ev: [182, 215, 213], input_weight: 1 };
  const node = {
    board: ['8d', '8h', '3d', 'Ac', 'Ks'],
    history: ['X'],
    menu: ['X', 'B 158', 'B 317'],
    aggregate: frequencies,
    pot: 211,
    combos: { '87s': [own] },
  };
  const decision = { row: { playedActionId } };
  // Null matches no play's code. If either compared play were the slow play, the answer would
  // leave the comparison out.
  const spot = { node, combo: '8s7s', decision, slowPlay: () => null } as unknown as DecisionSpot;
  const question = { holdings: [], actions: [], size: null } as unknown as CoachQuestion;
  expect(PLAY_ANSWERS.choice(spot, question)).toContain(compared);
});
