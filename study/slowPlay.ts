import { classifyCombo } from '../poker/comboClass';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { capitalized } from '../words/forms';
import { cardsOf } from './archetype';
import { nounWords } from './playWords';

/**
 * Whether a call or a check waits with a hand that may raise later. What it wins beyond the pot comes from later bets, and there a solve
 * has no raises, so it undervalues waiting. Set against solves of all next cards, such a call wins as much as a raise or more. With a
 * made hand a check does so now and then, on the flop alone, and not with one pair. A draw may always wait, but not where it should fold.
 */
export function canWait(
  { board, menu, pot }: Pick<StreetNode, 'board' | 'menu' | 'pot'>,
  { combo, action_ev: evs }: Pick<SolveCombo, 'combo' | 'action_ev'>,
  code: string,
): boolean {
  if (board.length === 5 || !['X', 'C'].includes(code)) return false;
  const ev = evs![menu.indexOf(code)]!;
  const { tier, flushDraw, straightDraw } = classifyCombo(cardsOf(combo), board);
  if (flushDraw || straightDraw) return ev >= 0;
  return ev >= pot && (code === 'C' || (board.length === 3 && tier === 'strong'));
}

/** "A call is no mistake either: ..." */
export const slowPlayWords = (play: string) =>
  `${capitalized(nounWords(play))} is no mistake either: strong hands and draws can still raise later, which this solve doesn't know.`;
