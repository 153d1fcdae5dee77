import { isSizedAggression } from '../poker/actionCodes';
import { comboEquityVsRange } from '../poker/rangeEquity';
import type { SolveCombo } from '../poker/solverNode';
import { otherSide } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { reachOf } from './nodePolicy';

/** Of those who bet the river and are raised, so many go on, with their best hands. */
const GO_ON = 1 / 3;

/**
 * What each action wins with a hand, as far as a solve can know it. A river raise that only better hands call wins by what folds to it,
 * and nobody knows how much people fold there. So it counts no more than the best other play.
 */
export function knownValues(node: StreetNode, { combo, action_ev: evs }: SolveCombo): number[] {
  const { menu, board, actor } = node;
  const isRaise = (i: number) => isSizedAggression(menu[i]!);
  if (board.length < 5 || !menu.includes('F')) return evs!;
  const equity = comboEquityVsRange(combo, reachOf(node, otherSide(actor)), board)?.equity ?? 1;
  // Of those who go on, more than half beat him.
  if (equity >= 1 - GO_ON / 2) return evs!;
  const other = Math.max(...evs!.filter((_, i) => !isRaise(i)));
  return evs!.map((ev, i) => (isRaise(i) ? Math.min(ev, other) : ev));
}
