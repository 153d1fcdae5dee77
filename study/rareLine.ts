import type { SolveViewerNode } from '../poker/solverNode';

/** What is left of a range after a rarer line is chance: neither player has learned to play against it. */
const LEAST_SHARE = 0.0005;

type Reach = { reach: number; root_weight?: number };

/** Whether one of the players practically never comes here. Then nothing that a solve holds of the node means anything. */
export const isRareLine = ({ range_oop, range_ip }: Pick<SolveViewerNode, 'range_oop' | 'range_ip'>) =>
  [range_oop, range_ip].some(range => shareThatComes(range ?? []) < LEAST_SHARE);

/** Of all that a player had when the street began. */
export function shareThatComes(range: readonly Reach[]): number {
  let [come, began] = [0, 0];
  for (const { reach, root_weight = reach } of range) {
    come += reach;
    began += root_weight;
  }
  return began > 0 ? come / began : 1;
}
