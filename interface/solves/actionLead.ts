import { actionKey, formatActionCode } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { findChildNode, type SolveNodes, type SolveViewerNode } from '../../poker/solverNode';
import { type ArtifactParent, type GraphArtifact, nodeAt } from '../../study/solves';
import { type StudiedSolves, solveOf } from './solveGraph';

/** An action at a node of a solve. */
export type TakenAction = Pick<ArtifactParent, 'artifactId' | 'nodeIndex' | 'action'>;

/** Where an action leads. Null where the hand ends, or the solve knows nothing further. */
export type ActionLead =
  | { to: 'decision'; artifactId: string; nodeIndex: number }
  | { to: 'street'; artifactId: string }
  | { to: 'next card'; after: TakenAction }
  | null;

/** The end of a street leads to the next one as it was played, and whoever is there already may choose another card. */
export function actionLead(taken: TakenAction, solves: StudiedSolves, shownId: string | null): ActionLead {
  const { artifactId, nodeIndex, action } = taken;
  const viewer = solveOf(solves, artifactId)?.job.result?.viewer;
  const node = viewer && nodeAt(viewer, nodeIndex);
  if (!node) return null;
  const child = findChildNode(viewer, node, action);
  if (child) return { to: 'decision', artifactId, nodeIndex: child.node_index };
  if (!closesStreet(viewer, node, action)) return null;
  const shown = shownId === null ? undefined : solveOf(solves, shownId);
  const played = shown && isAfter(shown, taken) ? undefined : playedAfter(taken, solves);
  return played ? { to: 'street', artifactId: played.id } : { to: 'next card', after: taken };
}

/** The street that a card leads to. Undefined as long as it is not solved. */
export const streetWithCard = (taken: TakenAction, card: Card, solves: StudiedSolves): GraphArtifact | undefined =>
  [askedAfter(taken, card, solves), playedAfter(taken, solves)].find(street => street?.parent?.runout === card);

/** The same, but only if the player has asked for it. */
export const askedAfter = (taken: TakenAction, card: Card, { graph }: StudiedSolves) =>
  Object.values(graph.artifacts).find(street => isAfter(street, taken) && street.parent!.runout === card);

const playedAfter = (taken: TakenAction, { playedArtifacts }: StudiedSolves) =>
  Object.values(playedArtifacts).find(street => isAfter(street, taken));

const isAfter = ({ parent }: GraphArtifact, { artifactId, nodeIndex, action }: TakenAction) =>
  parent?.artifactId === artifactId && parent.nodeIndex === nodeIndex && actionKey(parent.action) === actionKey(action);

/** Whether the next card comes after an action. A called all-in before the river ends the betting: nothing is left to solve. */
function closesStreet(viewer: SolveNodes, node: SolveViewerNode, code: string): boolean {
  const isPassive = ['Check', 'Call'].includes(formatActionCode(code));
  const isTerminal = node.edges.some(({ action, kind }) => action === code && kind === 'terminal');
  const hasBothRanges = Boolean(node.range_oop?.length && node.range_ip?.length);
  return isPassive && !isTerminal && hasBothRanges && findChildNode(viewer, node, code) === null;
}
