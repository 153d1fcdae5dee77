import { actionSizeOf } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import type { SolveCombo } from '../../poker/solverNode';
import type { StreetNode } from '../../solver/street';
import { leastLossBb } from '../grading';
import type { SolvedMove } from '../handLine';
import { reachOf } from '../nodePolicy';

/** A larger bet than that is another one, and asks for another answer than the solver's largest. */
export const MOST_ABOVE = 1.25;

/**
 * Whether the solve has no answer to the bet that was made, whatever the hero did. On the river that is where calling is right against
 * its own bet and wrong against the one that was made, or the other way round. Before, nobody can tell that from the price alone, so
 * it is each bet far above its largest.
 */
export function isAnswerOfPrice(
  faced: Pick<SolvedMove, 'code' | 'isNearest' | 'chips'> | undefined,
  node: StreetNode,
  { combo, action_ev: evs }: Pick<SolveCombo, 'combo' | 'action_ev'>,
): boolean {
  const [fold, call] = [node.menu.indexOf('F'), node.menu.indexOf('C')];
  if (!faced?.code || !faced.isNearest || !evs || fold < 0 || call < 0) return false;
  if (node.board.length < 5) return faced.chips > MOST_ABOVE * actionSizeOf(faced.code);
  const equity = comboEquityVsRange(combo, reachOf(node, node.actor === 'oop' ? 'ip' : 'oop'), node.board);
  if (!equity) return false;
  const moreChips = faced.chips - actionSizeOf(faced.code);
  const solvedGain = evs[call]! - evs[fold]!;
  const playedGain = solvedGain + moreChips * (2 * equity.equity - 1);
  return (
    solvedGain * playedGain < 0 &&
    chipsToBb(Math.abs(solvedGain - playedGain)) >= leastLossBb('inaccuracy', chipsToBb(node.pot))
  );
}
