import type { Card } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import type { StreetArtifact, StreetNode, StreetProblem } from '../solver/street';

/** What is played less often has hardly any hands, and rough values. */
export const LEAST_SHARE = 0.01;

/**
 * What is left to solve when an action has closed the street and a card has come. Both begin with exactly the hands that the
 * street before left them. Who did something that his range hardly ever does begins with all that he had before it: what is left
 * of it then is chance, and the other one would play as if he saw his cards. Null after a called all-in, since nobody bets any more.
 */
export function nextStreet(
  { metadata, viewer }: StreetArtifact,
  closing: { nodeIndex: number; actionIndex: number; card: Card },
): StreetProblem | null {
  const { nodeIndex, actionIndex, card } = closing;
  const node = viewer.nodes[nodeIndex];
  const edge = node?.edges[actionIndex];
  if (!node || !edge) throw new Error(`nextStreet: no action ${actionIndex} at node ${nodeIndex}`);
  if (viewer.board.includes(card)) throw new Error(`nextStreet: ${card} is on the board already`);
  if (edge.kind !== 'street_end') return null;

  const played = new Map(
    Object.values(node.combos)
      .flat()
      .map(({ combo, frequencies }) => [combo, frequencies[actionIndex]!]),
  );
  const line = [...stepsTo(node, viewer.nodes), { node, actionIndex }];
  const rangeOf = (side: SolveSide) => {
    const unusual = line.find(step => step.node.actor === side && step.node.aggregate[step.actionIndex]! < LEAST_SHARE);
    const shareOf = (combo: string) => (unusual || side !== node.actor ? 1 : played.get(combo)!);
    return (unusual?.node ?? node)[`range_${side}`]
      .filter(({ combo }) => !combo.includes(card))
      .map(({ combo, reach }): [string, number] => [combo, reach * shareOf(combo)]);
  };
  // The bet that was called is in the pot already, its answer is not.
  const callChips = Math.abs(node.stack_oop - node.stack_ip);
  return {
    board: [...viewer.board, card],
    positions: viewer.positions,
    profile: metadata.profile,
    potChips: node.pot + callChips,
    stackChips: Math.min(node.stack_oop, node.stack_ip),
    ranges: { oop: rangeOf('oop'), ip: rangeOf('ip') },
    betSizes: metadata.bet_sizes,
  };
}

type Step = { node: StreetNode; actionIndex: number };

/** The actions that lead to a decision. */
function stepsTo({ node_index }: StreetNode, nodes: readonly StreetNode[]): Step[] {
  for (const node of nodes) {
    const actionIndex = node.edges.findIndex(({ child_node_index }) => child_node_index === node_index);
    if (actionIndex !== -1) return [...stepsTo(node, nodes), { node, actionIndex }];
  }
  return [];
}
