import type { TagBlock } from '../../readWorker/tags/tagBlock';
import { normalizeSolverAction } from './solverBlockForSnapshot';

/** What is said of a decision that the coach has no words for. Null as long as nothing is known of it. */
export function solverPreferenceLine(block: TagBlock | null, isForHand: boolean): string | null {
  const actions = isForHand ? block?.comboStrategy?.topActions : block?.optimalStrategy.actionFrequencies;
  const [first] = actions?.toSorted((a, b) => b.frequency - a.frequency) ?? [];
  if (!first) return null;
  const subject = isForHand ? 'this hand' : 'the range';
  const { actionType } = normalizeSolverAction(first);
  return `The solver prefers ${actionType} with ${subject} at ${Math.round(first.frequency)}%. The full solver read below explains the range and hand-level mechanisms behind that policy.`;
}
