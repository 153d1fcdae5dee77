/*
 * Checks the words for a play whose result beats that of the solver's more frequent choice.
 */
import { expect, test } from 'vitest';
import type { DecisionSpot } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';
import { sourceWords } from './sourceAnswer';

test('a fold that the solver mostly makes is no mistake, though a call wins a little', () => {
  // Both lists follow the menu, fold before call. The call is measured against the fold: 12 chips
  // are 1.2bb, and 12 of the 995 in the pot are 1.2%.
  const own = { combo: 'KsKh', frequencies: [0.66, 0.34], action_ev: [0, 12], input_weight: 1 };
  const node = {
    board: ['Ah', '7c', '4d', '9s'],
    history: ['X', 'B 300'],
    menu: ['F', 'C'],
    aggregate: own.frequencies,
    pot: 995,
    combos: { KK: [own] },
  };
  const spot = { node, combo: 'KsKh', decision: { row: { playedActionId: 'F' } } } as unknown as DecisionSpot;
  const question = { explained: 'asGood', figures: ['1.2'], holdings: [], actions: [], condition: null };
  expect(sourceWords(spot, question as unknown as CoachQuestion)).toMatch(
    /^\*\*Both are true\.\*\* A call wins 1\.2bb, and a fold wins nothing\..*1\.2% of the pot/,
  );
});
