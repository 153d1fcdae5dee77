/*
 * Finds the hero's own cards among the combos of a solve node, and the side he plays. Both lookups
 * fall back on the first node of the solve when the index finds none. The side is worked out
 * first, because heroComboAtNode uses it to rule out nodes where the other side acts.
 */
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { swapComboCards } from '../../poker/startingHands';
import { type DecisionRef, nodeAt, type SolveArtifact } from '../../study/solves';
import type { ReplayHand } from '../replay';

/** The hero's own cards as the node lists them. Null where he doesn't act, or would not have got to with them. */
export function heroComboAtNode(
  node: SolveViewerNode | null | undefined,
  hand: ReplayHand | null,
  heroSide: SolveSide | null,
): string | null {
  const { card1, card2 } = hand?.preflopSummary?.cards ?? {};
  // An unknown side rules nothing out: the cards are then looked up whoever acts.
  if (!node || !card1 || !card2 || (heroSide && node.actor !== heroSide)) return null;
  // The node may list the two cards in either order. What is returned is the node's spelling, so
  // it can be matched against its combos.
  const own = [card1 + card2, swapComboCards(card1 + card2)];
  const entries = Object.values(node.combos).flat();
  return entries.find(({ combo, input_weight }) => input_weight > 0 && own.includes(combo))?.combo ?? null;
}

export const heroComboOf = (
  { viewer }: SolveArtifact,
  nodeIndex: number | null,
  hand: ReplayHand | null,
  heroSide: SolveSide | null,
) => heroComboAtNode(nodeAt(viewer, nodeIndex) ?? viewer.nodes[0], hand, heroSide);

export function heroSideOf({ viewer }: SolveArtifact, ref: DecisionRef, nodeIndex: number | null): SolveSide | null {
  if (ref.heroSeat === 'oop' || ref.heroSeat === 'ip') return ref.heroSeat;
  // Without a seat in the ref, whoever acts at the node is taken for the hero.
  return (nodeAt(viewer, nodeIndex) ?? viewer.nodes[0])?.actor ?? null;
}
