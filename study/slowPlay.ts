import { classifyCombo } from '../poker/comboClass';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { capitalized } from '../words/forms';
import { cardsOf } from './archetype';
import { nounWords } from './playWords';

/**
 * Whether a check or a call waits with a very strong hand, one that both own cards make: everybody reckons with trips on a paired
 * board. What it wins beyond the pot comes from later bets, and there a solve has no raises, so it undervalues waiting. On the turn
 * that is true of calls alone: who checks there misses one of the two bets that are left.
 */
export function isSlowPlay(
  { board, menu, pot }: StreetNode,
  { combo, action_ev: evs }: SolveCombo,
  code: string,
): boolean {
  const waits = code === 'C' ? board.length < 5 : code === 'X' && board.length === 3;
  if (!waits || evs![menu.indexOf(code)]! < pot) return false;
  const { tier, desc } = classifyCombo(cardsOf(combo), board);
  return tier === 'strong' && !desc.startsWith('trips');
}

/** "A call is no mistake either: ..." */
export const slowPlayWords = (play: string) =>
  `${capitalized(nounWords(play))} is no mistake either: a hand this strong can still raise later, which this solve doesn't know.`;
