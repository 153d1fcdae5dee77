import type { SolveCombo } from '../poker/solverNode';
import { orderedCombo } from '../solver/hands';
import type { StreetNode, StreetReach } from '../solver/street';
import { renameSuits, type SuitMap } from '../solver/suits';

/** The node as it looks in the suits of a hand. */
export function nodeInSuits(node: StreetNode, suits: SuitMap): StreetNode {
  const rename = <Entry extends { combo: string }>(entry: Entry): Entry => ({
    ...entry,
    combo: comboInSuits(entry.combo, suits),
  });
  const combos = Object.entries(node.combos).map(([handClass, members]): [string, SolveCombo[]] => [
    handClass,
    members.map(rename),
  ]);
  return {
    ...node,
    board: node.board.map(card => renameSuits(card, suits)),
    combos: Object.fromEntries(combos),
    range_oop: node.range_oop.map(rename<StreetReach>),
    range_ip: node.range_ip.map(rename<StreetReach>),
  };
}

export const comboInSuits = (combo: string, suits: SuitMap) => orderedCombo(renameSuits(combo, suits));
