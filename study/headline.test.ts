import { expect, test } from 'vitest';
import { readShortHand } from '../testing/shortHand';
import { solvedHeadline } from './headline';
import { heroDecisions } from './heroDecisions';

test.each([
  ['CO', 'The all-in on the flop cost 9bb; the solver would fold'],
  ['BTN', 'The call on the flop cost 9bb; the solver would fold'],
])('for his last chips %s has played this: %s', (hero, headline) => {
  const hand = readShortHand({
    hero,
    cards: 'JsJh',
    board: 'Ks7d2c5h9s',
    stacks: { CO: 20, BTN: 20 },
    preflop: 'CO r2.5, BTN c',
    flop: 'CO b17.5, BTN c',
  });
  const misstep = { snapshotIndex: 1, street: 'FLOP', playedActionId: '', bestActionId: 'F', evLoss: 9, severity: 9 };
  expect(solvedHeadline(heroDecisions(hand), [{ ...misstep, label: 'mistake' }], 1)).toBe(headline);
});
