/*
 * Checks walking through a small solved tree and cleaning its frequencies. One root node with
 * three actions serves every test, with two more nodes as its possible children. Its figures are
 * chosen so that pots, ranges and averages can be worked out by hand. The last test also checks
 * that the shared root stays unchanged, since the others rely on it.
 */
import { expect, test } from 'vitest';
import {
  findChildNode,
  type SolveViewerNode,
  stepSolverNode,
  streetClosingActions,
  thresholdNodeFrequencies,
} from './solverNode';

/**
 * There is no edge for 'F', so that child can be found only by its history. The hand 72o has an
 * input weight of 0.
 */
const root: SolveViewerNode = {
  node_index: 0,
  history: ['B 33'],
  menu: ['F', 'C', 'R 90'],
  edges: [
    { action: 'C', kind: 'street_end' },
    { action: 'R 90', kind: 'decision', child_node_index: 2 },
  ],
  actor: 'ip',
  combos: {
    AKo: [{ combo: 'AhKd', frequencies: [0, 0.75, 0.25], input_weight: 1 }],
    QQ: [
      { combo: 'QsQd', frequencies: [0.005, 0.595, 0.4], input_weight: 3 },
      { combo: 'QcQd', frequencies: [1, 0, 0], input_weight: 1 },
    ],
    '72o': [{ combo: '7c2d', frequencies: [1, 0, 0], input_weight: 0 }],
  },
  classes: {},
  aggregate: [],
  range_oop: [{ combo: 'TcTd', reach: 0.5 }],
  range_ip: [
    { combo: 'QsQd', reach: 0.5 },
    { combo: 'KdAh', reach: 1 },
    { combo: 'QcQd', reach: 1 },
  ],
  board: ['Ah', '7c', '2s'],
  pot: 100,
  stack_oop: 840,
  stack_ip: 900,
};
const folded = { ...root, node_index: 1, history: ['Bet 33', 'F'] };
/**
 * This history doesn't continue the root's, so only the edge's child index can lead here.
 */
const raised = { ...root, node_index: 2, history: ['elsewhere'] };
const viewer = { nodes: [root, folded, raised] };

test('an action leads along its edge, or to the node with its history', () => {
  expect(findChildNode(viewer, root, 'Raise 90')).toBe(raised);
  expect(findChildNode(viewer, root, 'F')).toBe(folded);
  expect(findChildNode(viewer, root, 'C')).toBeNull();
});

// The call costs the difference of the stacks, 900 - 840 = 60, which goes from the actor's stack
// to the pot. Only the actor's range shrinks: QsQd keeps 0.5 * 0.595 = 0.2975, KdAh finds its
// share under AhKd, and QcQd never calls and drops out.
test('a call ends the street, fills the pot and keeps the combos that call', () => {
  expect(stepSolverNode(viewer, root, 'C')).toEqual({
    action: 'C',
    child_node_index: null,
    closes_street: true,
    pot: 160,
    stack_oop: 840,
    stack_ip: 840,
    oop_range: 'TcTd:0.5000000000',
    ip_range: 'KdAh:0.7500000000,QsQd:0.2975000000',
  });
  expect(stepSolverNode(viewer, root, 'R 90')).toMatchObject({ child_node_index: 2, closes_street: false, pot: 100 });
  // A street closes only when both ranges are there.
  expect(stepSolverNode(viewer, { ...root, range_oop: null }, 'C').closes_street).toBe(false);
  expect(streetClosingActions(viewer, root).map(step => step.history)).toEqual([['B 33', 'Call']]);
  expect(() => stepSolverNode(viewer, root, 'X')).toThrow('Action X is not in node 0');
});

test('rare actions give their share to the others', () => {
  const { combos, classes, aggregate } = thresholdNodeFrequencies(root, 0.01);
  expect(combos.QQ![0]!.frequencies[0]).toBe(0);
  // Dropping 0.005 leaves 0.995, and dividing by that brings the sum back to 1.
  expect(combos.QQ![0]!.frequencies[1]).toBeCloseTo(0.595 / 0.995);
  // Weighted by input, QQ folds (3 * 0 + 1 * 1) / 4. Over all hands it is 1 / 5, as 72o weighs
  // nothing and so gets no class entry either.
  expect(classes.QQ![0]).toBeCloseTo(0.25);
  expect(Object.keys(classes)).toEqual(['AKo', 'QQ']);
  expect(aggregate[0]).toBeCloseTo(0.2);
  // When every action falls below the threshold, the most played one takes everything.
  expect(thresholdNodeFrequencies(root, 0.8).combos.AKo![0]!.frequencies).toEqual([0, 1, 0]);
  expect(root.combos.QQ![0]!.frequencies[0]).toBe(0.005);
});
