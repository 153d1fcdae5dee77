import { solvedHand } from '../solvedHand';

/** The hand of the widgets, really solved: top pair folds to a small bet. Small ranges make it quick. */
export const solvedDecision = () =>
  solvedHand({
    hero: 'SB',
    cards: 'AhKh',
    board: 'Ks7d2c5h9s',
    preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
    flop: 'SB x, UTG b12, SB f',
    stacks: { SB: 60, UTG: 60 },
  });
