import { formatActionCode } from '../../../poker/actionCodes';
import { findChildNode, type SolveNodes, type SolveViewerNode } from '../../../poker/solverNode';

/** Whether the next card comes after an action. A called all-in before the river ends the betting: nothing is left to solve. */
export function closesStreet(viewer: SolveNodes, node: SolveViewerNode, code: string): boolean {
  const isPassive = ['Check', 'Call'].includes(formatActionCode(code));
  const isTerminal = node.edges.some(({ action, kind }) => action === code && kind === 'terminal');
  const hasBothRanges = Boolean(node.range_oop?.length && node.range_ip?.length);
  return isPassive && !isTerminal && hasBothRanges && findChildNode(viewer, node, code) === null;
}
