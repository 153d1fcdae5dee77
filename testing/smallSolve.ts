/*
 * Builds a fixed solve of five decisions by hand, without running a solver. Each call of
 * `smallSolve` makes new nodes, whose edges name their children by `node_index`, so an index and
 * the edges that point at it must change together. BOARD and the lists of frequencies are shared,
 * not copied, so tests should treat the result as read-only.
 */
import type { SolveViewerNode } from '../poker/solverNode';
import { handClassOfCombo } from '../poker/startingHands';

type NodeParts = Partial<SolveViewerNode> &
  Pick<SolveViewerNode, 'node_index' | 'actor' | 'history' | 'menu' | 'edges'>;

/** The board, the ranges and the strategy are the same everywhere: tests look at one thing at a time. */
const BOARD = ['Th', '7d', '2h'];
/**
 * Within one side each combo needs a starting-hand class of its own, because `node` keeps a single
 * combo per class. No combo uses a card of BOARD. Ah9h and Jh9h both hold the 9h, so they can't
 * meet in one deal.
 */
const RANGES = {
  oop: { KhQh: 1, '7c7s': 0.5, Ah9h: 1 },
  ip: { AcAd: 1, KcKd: 0.5, Jh9h: 0.25 },
};

/**
 * Fills in what the caller leaves out. The parts are spread last, so a pot or a stack given there
 * replaces the default: after a bet of 18 the pot is 55 + 18 = 73, and the bettor has 975 - 18 =
 * 957 left.
 */
function node({ menu, actor, ...parts }: NodeParts): SolveViewerNode {
  const combos: SolveViewerNode['combos'] = {};
  // An even split: three actions get 1/3 each, fold and call 0.5 each. The combos, the classes and
  // the aggregate of a node all hold this one array.
  const frequencies = menu.map(() => 1 / menu.length);
  for (const [combo, input_weight] of Object.entries(RANGES[actor])) {
    combos[handClassOfCombo(combo)] = [{ combo, frequencies, input_weight }];
  }
  // Reach isn't narrowed by earlier actions: KhQh still has 1 at node 2, although it checks only
  // half of the time at node 0.
  const reach = (range: Record<string, number>) => Object.entries(range).map(([combo, reach]) => ({ combo, reach }));
  return {
    menu,
    actor,
    board: BOARD,
    pot: 55,
    stack_oop: 975,
    stack_ip: 975,
    combos,
    classes: Object.fromEntries(Object.keys(combos).map(hand => [hand, frequencies])),
    aggregate: frequencies,
    range_oop: reach(RANGES.oop),
    range_ip: reach(RANGES.ip),
    ...parts,
  };
}

/** A flop on which BB and BTN can check, bet 1.8bb or go all-in, with the edges that a solve has. */
export const smallSolve = () => ({
  metadata: { profile: 'srp' },
  viewer: {
    board: BOARD,
    street: 'flop' as const,
    positions: { oop: 'BB', ip: 'BTN' },
    nodes: [
      node({
        node_index: 0,
        actor: 'oop',
        history: [],
        menu: ['X', 'B 18'],
        edges: [
          { action: 'X', kind: 'decision', child_node_index: 1 },
          { action: 'B 18', kind: 'decision', child_node_index: 4 },
        ],
      }),
      node({
        node_index: 1,
        actor: 'ip',
        history: ['X'],
        menu: ['X', 'B 18', 'A 975'],
        edges: [
          { action: 'X', kind: 'street_end' },
          { action: 'B 18', kind: 'decision', child_node_index: 2 },
          { action: 'A 975', kind: 'decision', child_node_index: 3 },
        ],
      }),
      node({
        node_index: 2,
        actor: 'oop',
        history: ['X', 'B 18'],
        menu: ['F', 'C'],
        edges: [
          { action: 'F', kind: 'terminal' },
          { action: 'C', kind: 'street_end' },
        ],
        pot: 73,
        stack_ip: 957,
      }),
      node({
        node_index: 3,
        actor: 'oop',
        history: ['X', 'A 975'],
        menu: ['F', 'C'],
        edges: [
          { action: 'F', kind: 'terminal' },
          { action: 'C', kind: 'terminal' },
        ],
        pot: 1030,
        stack_ip: 0,
      }),
      node({
        node_index: 4,
        actor: 'ip',
        history: ['B 18'],
        menu: ['F', 'C'],
        edges: [
          { action: 'F', kind: 'terminal' },
          { action: 'C', kind: 'street_end' },
        ],
        pot: 73,
        stack_oop: 957,
      }),
    ],
  },
});
