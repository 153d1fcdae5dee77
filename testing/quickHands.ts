import type { ShortHand } from './shortHand';

/** Hands for tests that really solve: the smallest ranges that the charts have and short stacks take a second or two. */
export const FOLDED_NUTS: ShortHand = {
  hero: 'SB',
  cards: 'KhKd',
  board: 'Ks7d2c5h9s',
  preflop: 'UTG r2.5, SB r11, UTG r24, SB c',
  flop: 'SB x, UTG x',
  turn: 'SB x, UTG x',
  river: 'SB x, UTG b16, SB f',
  stacks: { SB: 50, UTG: 50 },
};
export const RAISED_NUTS: ShortHand = { ...FOLDED_NUTS, river: 'SB x, UTG b16, SB r26, UTG f' };
export const CHECKED_ACES: ShortHand = {
  ...FOLDED_NUTS,
  hero: 'UTG',
  cards: 'AhAd',
  board: 'Qs7s2c5h9d',
  turn: 'SB x, UTG b16, SB c',
  river: 'SB x, UTG x',
};
