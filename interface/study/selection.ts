import type { SolveViewerNode } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import { nodeAt, type SolveArtifact, type StudySelection } from '../../study/solves';

export const FIRST_SELECTION: StudySelection = { nodeIndex: 0, handClass: 'AA', combo: null };

/** What is chosen when a solve is opened. `ownComboAt` knows the player's own cards, where he is the one to act. */
export function defaultStudySelection(
  { viewer }: SolveArtifact,
  nodeIndex: number | null,
  ownComboAt: (node: SolveViewerNode) => string | null,
): StudySelection {
  const node = nodeAt(viewer, nodeIndex) ?? viewer.nodes[0];
  if (!node) return FIRST_SELECTION;
  const combo = ownComboAt(node);
  return combo ? { nodeIndex: node.node_index, handClass: handClassOfCombo(combo), combo } : defaultNodeSelection(node);
}

export function defaultNodeSelection(node: SolveViewerNode): StudySelection {
  const handClass = Object.keys(node.classes)[0] ?? Object.keys(node.combos)[0] ?? 'AA';
  return { nodeIndex: node.node_index, handClass, combo: mainCombo(node, handClass) };
}

/** The combo of a starting hand that is there most often. */
export function mainCombo({ combos }: SolveViewerNode, handClass: string): string | null {
  const entries = combos[handClass] ?? [];
  const most = Math.max(0, ...entries.map(({ input_weight }) => input_weight));
  return (entries.find(({ input_weight }) => most > 0 && input_weight === most) ?? entries[0])?.combo ?? null;
}
