import { expect, test } from 'vitest';
import type { DecisionSpot } from './decisionSpot';
import { PLAY_ANSWERS } from './playAnswers';
import type { CoachQuestion } from './question/coachQuestion';

/** Three of a kind on the river, checked to. */
test.each([
  ['by a check, since another size says little', [0.01, 0.98, 0.01], 'It wins 21.5bb, 3.3bb more than a check.'],
  ['by another size that is often played', [0, 0.6, 0.4], 'though it wins 0.2bb less, 0.9% of the pot.'],
  // Who mixes two plays gains nothing by either, so this is how far the solve is off.
  ['by no figure that speaks against the solver', [0, 0.6, 0.4], 'the solver does so 40% of the time.', 208],
])('a bet is measured %s', (_name, frequencies, compared, largeChips = 213) => {
  const own = { combo: '8s7s', frequencies, action_ev: [182, 215, largeChips], input_weight: 1 };
  const node = {
    board: ['8d', '8h', '3d', 'Ac', 'Ks'],
    history: ['X'],
    menu: ['X', 'B 158', 'B 317'],
    aggregate: frequencies,
    pot: 211,
    combos: { '87s': [own] },
  };
  const spot = { node, combo: '8s7s', slowPlay: () => null } as unknown as DecisionSpot;
  const question = { holdings: [], actions: [] } as unknown as CoachQuestion;
  expect(PLAY_ANSWERS.choice(spot, question)).toContain(compared);
});
