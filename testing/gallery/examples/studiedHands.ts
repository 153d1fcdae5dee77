import type { ShortHand } from '../../shortHand';

/** With few hands in both ranges and short stacks, so that a street is solved in a second or two. */
export const studiedHands: [ShortHand, ShortHand] = [
  {
    hero: 'UTG',
    cards: 'AhAd',
    board: 'Qs7s2c5h9d',
    preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
    flop: 'SB x, UTG x',
    turn: 'SB x, UTG b16, SB c',
    river: 'SB x, UTG x',
    stacks: { SB: 50, UTG: 50 },
  },
  {
    hero: 'SB',
    cards: 'AhKh',
    board: 'Ks7d2c',
    preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
    flop: 'SB x, UTG b12, SB f',
    stacks: { SB: 60, UTG: 60 },
  },
];
