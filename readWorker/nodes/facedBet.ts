import { isAggressive, type ReadNode } from './readNode';
import { type SolveForest, stepBefore } from './solveForest';

/** The bet or raise that a player has to answer. Amounts are solver chips. */
export type FacedBet = {
  label: string;
  toCall: number;
  /** Whether the node's pot holds the bet already. Solves write it so, others may not. */
  isInPot: boolean;
  requiredEquity: number;
  /** How much of his range a player must defend, or any two cards win by the bet. */
  mdf: number;
};

export function facedBetAt(forest: SolveForest, node: ReadNode): FacedBet | null {
  const step = stepBefore(node.id);
  const before = step && forest.nodeAt(step.id);
  const action = before?.menu[step!.slot];
  if (!action || !isAggressive(action)) return null;

  const added = before.stacks[before.actor] - node.stacks[before.actor];
  const isInPot = added > 0 && Math.abs(before.pot + added - node.pot) < Math.max(1, 0.02 * added);
  // An action's size is the total of the street, of which the caller may have paid a part.
  const toCall = isInPot ? Math.abs(node.stacks.oop - node.stacks.ip) : action.chips;
  if (!(toCall > 0)) return null;
  const { label } = action;
  return isInPot
    ? { label, toCall, isInPot, requiredEquity: toCall / (node.pot + toCall), mdf: before.pot / node.pot }
    : { label, toCall, isInPot, requiredEquity: toCall / (node.pot + 2 * toCall), mdf: node.pot / (node.pot + toCall) };
}
