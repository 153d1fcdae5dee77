import { otherSide } from '../../poker/solverNode';
import { reachOf } from '../nodePolicy';
import { comparedWith } from '../strengths';
import type { DecisionSpot } from './decisionSpot';
import { beside, weigh } from './makeUp';

/** How many of the other one's hands the player's beats before more cards come. */
export function shareBeaten({ combo, node }: DecisionSpot): number {
  const others = beside(combo, reachOf(node, otherSide(node.actor)));
  const differenceOf = comparedWith(combo, node.board);
  return weigh(others.filter(one => differenceOf(one.combo) < 0)) / weigh(others);
}
