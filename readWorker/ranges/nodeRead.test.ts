/*
 * Checks what a node read says at single decisions of one small solve, and how boards and reads
 * are sorted into bands. The reads come through one helper, which may alter the solve's nodes
 * first, then builds the graph, the forest and the read in that order. The last table takes a real
 * read and replaces only the figures under test.
 */
import { expect, test } from 'vitest';
import { graphArtifactOf } from '../../interface/solves/solveGraph';
import type { SolveViewerNode } from '../../poker/solverNode';
import { smallSolve } from '../../testing/smallSolve';
import { buildSolveForest } from '../nodes/solveForest';
import { classifyBoardTexture, classifyNodeRead } from './classifyNodeRead';
import { buildNodeRead } from './nodeRead';

/**
 * The change has to run before the graph is made from the solve, or the forest would not be built
 * from the altered nodes.
 */
function readNode(id: string, change: (nodes: SolveViewerNode[]) => void = () => {}) {
  const solve = smallSolve();
  change(solve.viewer.nodes);
  const street = graphArtifactOf(solve, 'flop');
  const forest = buildSolveForest({ artifacts: { street } }, street)!;
  return buildNodeRead(forest, forest.nodeAt(id)!);
}

test('the player to act is measured against the other range', () => {
  const read = readNode('0')!;
  expect(read).toMatchObject({ actor: 'ip', board: ['Th', '7d', '2h'], price: null, spr: 17.73 });
  expect(read.rangeEquity).toBeGreaterThan(0.3);
  expect(read.equityCurves!.villain[0]!.combo).toBe('7c7s');
  // Jh9h has four hearts with Th and 2h, and an 8 would complete 7-8-9-T-J.
  expect(read.fineComp.hero.map(({ desc, tier, combos }) => [desc, tier, combos])).toEqual([
    ['overpair', 'pair', ['AcAd', 'KcKd']],
    ['jack_high+lower_flush_draw+gutshot', 'draw', ['Jh9h']],
  ]);
});

test('a bet that a solve leaves out of the pot has its price all the same', () => {
  // The second read puts the pot and the bettor's stack back to what they were before the bet.
  const [inPot, outside] = [
    readNode('0-1'),
    readNode('0-1', ([, before, facing]) => Object.assign(facing!, { pot: before!.pot, stack_ip: before!.stack_ip })),
  ].map(read => read!.price);
  // Both figures fit a pot of 55 before the bet: 18 / (55 + 18 + 18) = 0.1978 and 55 / (55 + 18) =
  // 0.7534.
  expect(inPot).toMatchObject({ betLabel: 'B 18', toCall: 18, requiredEq: 0.1978, mdf: 0.7534 });
  expect(outside).toEqual(inPot);
});

test('nobody’s range gives no read, and a hand with a board card is nobody’s', () => {
  // The board holds the Th, so the root's only combo is blocked and its range is empty.
  const combos = [{ combo: 'ThTs', input_weight: 1, frequencies: [1, 0] }];
  const range = [{ combo: 'ThTs', reach: 1 }];
  expect(readNode('root', ([root]) => Object.assign(root!, { combos: { TT: combos }, range_oop: range }))).toBeNull();
});

test.each([
  ['AhKd7c', 'dry', 1, 0, 0],
  ['Ah2c3d', 'wet', 1, 0, 1],
  ['JsTh8d', 'wet', 1, 0, 1],
  ['7c7d2h', 'dry', 1, 1, 0],
  ['9h8h2c', 'semi_wet', 2, 0, 0],
  ['9h4hKh', 'wet', 3, 0, 0],
])('the texture of %s', (board, band, value, paired, connected) => {
  expect(classifyBoardTexture(board.match(/../g)!)).toEqual({
    id: 'texture',
    band,
    value,
    detail: { paired, connected },
  });
});

test.each([
  [0.52, 0, 'slight_hero'],
  [0.5, 0.05, 'slight_hero'],
  [0.5, 0.03, 'neutral'],
  [0.48, -0.05, 'slight_villain'],
  [0.56, 0, 'strong_hero'],
])('a range with %s equity and %s more of the nuts', (rangeEquity, nuts, band) => {
  const read = readNode('0')!;
  // Both sides start from the same profile, so that they differ in nut share alone.
  const profile = (nut_share: number) => ({
    ...read.boardMap.ip,
    pct_profile: { ...read.boardMap.ip.pct_profile, nut_share },
  });
  const boardMap = { ...read.boardMap, ip: profile(0.1 + nuts), oop: profile(0.1) };
  expect(classifyNodeRead({ ...read, rangeEquity, boardMap }).advantage.band).toBe(band);
});
