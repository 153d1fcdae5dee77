import { classifyCombo } from '../poker/comboClass';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { capitalized } from '../words/forms';
import { cardsOf } from './archetype';
import { nounWords } from './playWords';

/**
 * Whether a call or a check waits with a strong hand. What it wins beyond the pot comes from later bets, and there a solve has no
 * raises, so it undervalues waiting. Set against solves of all next cards, such a call wins as much as a raise or more. A check does so
 * now and then, on the flop alone, and not with one pair.
 */
export function isSlowPlay(
  { board, menu, pot }: Pick<StreetNode, 'board' | 'menu' | 'pot'>,
  { combo, action_ev: evs }: Pick<SolveCombo, 'combo' | 'action_ev'>,
  code: string,
): boolean {
  if (evs![menu.indexOf(code)]! < pot) return false;
  if (code === 'C') return board.length < 5;
  return code === 'X' && board.length === 3 && classifyCombo(cardsOf(combo), board).tier === 'strong';
}

/** "A call is no mistake either: ..." */
export const slowPlayWords = (play: string) =>
  `${capitalized(nounWords(play))} is no mistake either: a hand this strong can still raise later, which this solve doesn't know.`;
