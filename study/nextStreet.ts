import type { Card } from '../poker/cards';
import type { SolveSide } from '../poker/solverNode';
import type { StreetArtifact, StreetProblem, StreetReach } from '../solver/street';

/**
 * What is left to solve when an action has closed the street and a card has come. Both begin with exactly the hands that the
 * street before left them. Null after a called all-in, since nobody bets any more.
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
  const rangeOf = (side: SolveSide, range: StreetReach[]) =>
    range
      .filter(({ combo }) => !combo.includes(card))
      .map(({ combo, reach }): [string, number] => [combo, side === node.actor ? reach * played.get(combo)! : reach]);
  // The bet that was called is in the pot already, its answer is not.
  const callChips = Math.abs(node.stack_oop - node.stack_ip);
  return {
    board: [...viewer.board, card],
    positions: viewer.positions,
    profile: metadata.profile,
    potChips: node.pot + callChips,
    stackChips: Math.min(node.stack_oop, node.stack_ip),
    ranges: { oop: rangeOf('oop', node.range_oop), ip: rangeOf('ip', node.range_ip) },
    betSizes: metadata.bet_sizes,
  };
}
