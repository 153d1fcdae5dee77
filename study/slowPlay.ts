import { sumOf } from '../figures/sums';
import { isSizedAggression } from '../poker/actionCodes';
import { classifyCombo } from '../poker/comboClass';
import { comboEquityVsRange } from '../poker/rangeEquity';
import { otherSide, type SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { capitalized } from '../words/forms';
import { cardsOf } from './archetype';
import { reachOf } from './nodePolicy';
import { nounWords } from './playWords';
import { isDearBet } from './price/potOdds';
import { strongestOf, withoutCards } from './strongest';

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

/** Where the solver raises with fewer of its hands, its opponent has only learned to answer the very best ones. */
const HARDLY_RAISED = 0.03;

/**
 * Whether a strong hand raises where the solver hardly ever does. People go on with the better half of what they have bet, not only with
 * what beats the best hands, so such a raise wins more than the solve knows.
 */
export function isPaidByPeople(
  node: StreetNode,
  { combo }: Pick<SolveCombo, 'combo'>,
  code: string,
  chips: number,
): boolean {
  const { menu, board, aggregate, actor } = node;
  if (!menu.includes('F') || !isSizedAggression(code) || isDearBet(node, chips)) return false;
  const raised = sumOf([...menu.keys()], i => (isSizedAggression(menu[i]!) ? aggregate[i]! : 0));
  if (raised >= HARDLY_RAISED || classifyCombo(cardsOf(combo), board).tier !== 'strong') return false;
  const held = withoutCards(reachOf(node, otherSide(actor)), combo);
  const callers = strongestOf(held, reachOf(node, actor), board, 0.5);
  return (comboEquityVsRange(combo, callers, board)?.equity ?? 0) > 0.5;
}

/** "A call is no mistake either: ..." */
export const slowPlayWords = (play: string) =>
  `${capitalized(nounWords(play))} is no mistake either: ${
    /^(check|call)/.test(play)
      ? "strong hands and draws can still raise later, which this solve doesn't know"
      : 'the solver hardly ever raises here, so its opponent folds more to it than people do'
  }.`;
