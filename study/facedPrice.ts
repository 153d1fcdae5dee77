import { actionSizeOf } from '../poker/actionCodes';
import { comboEquityVsRange } from '../poker/rangeEquity';
import type { SolveCombo } from '../poker/solverNode';
import type { StreetNode } from '../solver/street';
import { INACCURACY_FROM_PCT } from './grading';
import type { SolvedMove } from './handLine';
import { reachOf } from './nodePolicy';

/**
 * Whether calling on the river is right against the bet of the solve and wrong against the one that was made, or the other way round.
 * Then the solve has no answer, whatever the hero did. Before the river, what still comes counts for more than the price.
 */
export function isAnswerOfPrice(
  faced: Pick<SolvedMove, 'code' | 'isNearest' | 'chips'> | undefined,
  node: StreetNode,
  { combo, action_ev: evs }: Pick<SolveCombo, 'combo' | 'action_ev'>,
): boolean {
  const [fold, call] = [node.menu.indexOf('F'), node.menu.indexOf('C')];
  if (!faced?.code || !faced.isNearest || !evs || fold < 0 || call < 0 || node.board.length < 5) return false;
  const equity = comboEquityVsRange(combo, reachOf(node, node.actor === 'oop' ? 'ip' : 'oop'), node.board);
  if (!equity) return false;
  const moreChips = faced.chips - actionSizeOf(faced.code);
  const solvedGain = evs[call]! - evs[fold]!;
  const playedGain = solvedGain + moreChips * (2 * equity.equity - 1);
  const leastChips = (node.pot * INACCURACY_FROM_PCT) / 100;
  return solvedGain * playedGain < 0 && Math.abs(solvedGain - playedGain) >= leastChips;
}
