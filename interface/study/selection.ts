import type { SolveViewerNode } from '../../poker/solverNode';
import { nodeAt, type SolveArtifact, type StudySelection } from '../../study/solves';

export const FIRST_SELECTION: StudySelection = { nodeIndex: 0, handClass: 'AA', combo: null };

/** What the player holds at a node, where he is the one to act. The solve may not have got there with his very cards. */
export type OwnHandAt = (node: SolveViewerNode) => Pick<StudySelection, 'handClass' | 'combo'> | null;

/** What is chosen when a solve is opened: first of all the player's own hand. */
export function defaultStudySelection(
  { viewer }: SolveArtifact,
  nodeIndex: number | null,
  ownHandAt: OwnHandAt,
): StudySelection {
  const node = nodeAt(viewer, nodeIndex) ?? viewer.nodes[0];
  if (!node) return FIRST_SELECTION;
  const own = ownHandAt(node);
  return own ? { nodeIndex: node.node_index, ...own } : defaultNodeSelection(node);
}

function defaultNodeSelection(node: SolveViewerNode): StudySelection {
  const handClass = Object.keys(node.classes)[0] ?? Object.keys(node.combos)[0] ?? 'AA';
  return { nodeIndex: node.node_index, handClass, combo: mainCombo(node, handClass) };
}

/** The combo of a starting hand that is there most often. */
export function mainCombo({ combos }: SolveViewerNode, handClass: string): string | null {
  const entries = combos[handClass] ?? [];
  const most = Math.max(0, ...entries.map(({ input_weight }) => input_weight));
  return (entries.find(({ input_weight }) => most > 0 && input_weight === most) ?? entries[0])?.combo ?? null;
}
