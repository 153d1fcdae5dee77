import type { Card } from '../poker/cards';
import { classifyCombo } from '../poker/comboClass';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { capitalized } from '../words/forms';
import { cardsOf } from './archetype';
import { nounWords } from './playWords';

/**
 * Whether a call or a check waits with a strong hand. What it wins beyond the pot comes from later bets, and there a solve has no
 * raises, so it undervalues waiting. Set against solves of all next cards, such calls win as much as a raise or more.
 */
export function isSlowPlay(
  { board, menu, pot }: Pick<StreetNode, 'board' | 'menu' | 'pot'>,
  { combo, action_ev: evs }: Pick<SolveCombo, 'combo' | 'action_ev'>,
  code: string,
): boolean {
  if (evs![menu.indexOf(code)]! < pot) return false;
  return code === 'C' ? board.length < 5 : code === 'X' && board.length === 3 && isHidden(combo, board);
}

/**
 * Checks do so only on the flop, where two bets are left, and only with hands that nobody reckons with: two pair or better, made by
 * both own cards. One pair and trips are too many for that.
 */
function isHidden(combo: string, board: readonly Card[]): boolean {
  const { tier, desc } = classifyCombo(cardsOf(combo), board);
  return tier === 'strong' && !desc.startsWith('trips');
}

/** "A call is no mistake either: ..." */
export const slowPlayWords = (play: string) =>
  `${capitalized(nounWords(play))} is no mistake either: a hand this strong can still raise later, which this solve doesn't know.`;
