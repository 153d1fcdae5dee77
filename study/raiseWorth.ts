import { isSizedAggression } from '../poker/actionCodes';
import { comboEquityVsRange } from '../poker/rangeEquity';
import { otherSide, type SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { strongHandsOf } from './strongHands';

/**
 * What each action wins with a hand, as far as a solve can know it. A river raise that only better hands call wins by what folds to it,
 * and nobody knows how much people fold there. So it counts no more than the best other play.
 */
export function knownValues(node: StreetNode, { combo, action_ev: evs }: SolveCombo): number[] {
  const { menu, board, actor } = node;
  if (board.length < 5 || !menu.includes('F')) return evs!;
  const equity = comboEquityVsRange(combo, strongHandsOf(node, otherSide(actor)), board);
  if (!equity || equity.equity >= 0.5) return evs!;
  const isRaise = (i: number) => isSizedAggression(menu[i]!);
  const other = Math.max(...evs!.filter((_, i) => !isRaise(i)));
  return evs!.map((ev, i) => (isRaise(i) ? Math.min(ev, other) : ev));
}
