/*
 * Checks how solves of a hand are turned into linked streets and read back as what the hero did.
 * The tests start from `smallSolve()`, wrap it in graph entries keyed by made-up solve keys, and
 * compare the links, paths and ranges that come out. Some tests build on a state that they change
 * midway, so the order of their lines matters. Expected ranges are exact text, weights included,
 * so a change in how weights are written shows up here too.
 */
import { expect, test } from 'vitest';
import { smallSolve } from '../../testing/smallSolve';
import type { ReplayHand } from '../replay';
import { remapArtifactSuits } from './artifactSuits';
import { heroComboOf } from './heroCombo';
import { type PlayedAnalysis, playedActionAtNode, playedSolvePath } from './playedPath';
import { continuationRoot, runoutRequest } from './runoutRequest';
import { artifactChain, graphArtifactOf, graphFromArtifact, linkPlayedStreets } from './solveGraph';

/**
 * Holds nothing but the two hole cards; the cast stands in for the rest of a `ReplayHand`, so code
 * under test that reads more of it would find it undefined.
 */
const hand = (card1: string, card2: string) => ({ preflopSummary: { cards: { card1, card2 } } }) as ReplayHand;

// Weights are written with ten decimals. The check for `ip_range` stops after `AcAd:1` and so
// doesn't depend on them.
test('a solve begins with the ranges of its first node', () => {
  const { root } = graphFromArtifact(smallSolve(), 'key').artifacts.key!;
  expect(root).toMatchObject({ pot: 55, next_to_act: 'oop', preset: 'srp', positions: { oop: 'BB', ip: 'BTN' } });
  expect(root.oop_range).toBe('7c7s:0.5000000000,Ah9h:1.0000000000,KhQh:1.0000000000');
  expect(root.ip_range).toContain('AcAd:1');
});

// Hearts and spades trade places, which turns the flop Th 7d 2h into Ts 7d 2s. A map that changes
// no suit has to hand back the very same object, even where it leaves out clubs and diamonds.
test('a solve in other suits shows the cards of the hand', () => {
  const solve = smallSolve();
  const suitMap = { h: 's', s: 'h', c: 'c', d: 'd' };
  const { viewer } = remapArtifactSuits(solve, suitMap);
  expect(viewer.board).toEqual(['Ts', '7d', '2s']);
  expect(viewer.nodes[0]!.combos['77']![0]!.combo).toBe('7c7h');
  expect(viewer.nodes[0]!.range_oop!.map(({ combo }) => combo)).toContain('QsKs'); // the lower rank first
  expect(remapArtifactSuits(solve, { h: 'h', s: 's' })).toBe(solve);
  expect(remapArtifactSuits(solve, suitMap).viewer).toBe(viewer); // worked out once
});

// Node 0 is where `oop` acts, so the same cards give null at node 1. With `input_weight` at 0 the
// combo can't be in the range, and the last call finds nobody even though the cards match.
test('the hero is found in either order of his cards, where he acts and can be', () => {
  const solve = smallSolve();
  expect(heroComboOf(solve, 0, hand('Qh', 'Kh'), 'oop')).toBe('KhQh');
  expect(heroComboOf(solve, 1, hand('Qh', 'Kh'), 'oop')).toBeNull();
  solve.viewer.nodes[0]!.combos.KQs![0]!.input_weight = 0;
  expect(heroComboOf(solve, 0, hand('Kh', 'Qh'), null)).toBeNull();
});

// The turn is listed first on purpose, to show that the order comes from the street and not from
// the input. Its link gets `C` from the closing action at node 2 of the flop and `As` from the
// last card of its own board. With the flop sliced off there is no entry to link to, so `parent`
// stays null.
test('played streets are linked, and one without its parent stands alone', () => {
  const turn = smallSolve();
  Object.assign(turn.viewer, { street: 'turn', board: ['Th', '7d', '2h', 'As'] });
  const streets = [
    {
      entry: graphArtifactOf(turn, 'turn'),
      ref: { solveKey: 'turn', nodeIndex: 0, parent: { solveKey: 'flop', nodeIndex: 2 } },
    },
    { entry: graphArtifactOf(smallSolve(), 'flop'), ref: { solveKey: 'flop', nodeIndex: 1 } },
  ];
  const { linked, order } = linkPlayedStreets(streets);
  expect(order).toEqual(['flop', 'turn']);
  expect(linked.turn!.parent).toMatchObject({ artifactId: 'flop', nodeIndex: 2, action: 'C', runout: 'As' });
  expect(artifactChain(linked, 'turn').map(({ id }) => id)).toEqual(['flop', 'turn']);
  expect(linkPlayedStreets(streets.slice(0, 1)).linked.turn!.parent).toBeNull();
});

/**
 * One decision of the hero at node 1 of the solve `key`. Fields in `more` replace those of the
 * same name, so a test can add mistakes without repeating the snapshot.
 */
const played = (action: object, more: Partial<PlayedAnalysis> = {}): PlayedAnalysis => ({
  snapshots: [{ solverRef: { solveKey: 'key', nodeIndex: 1 }, decisionPoint: { heroAction: { action } } }],
  ...more,
});
const MENU = ['X', 'B 20', 'B 33', 'A 975'];

// The expected codes fit ten units to a big blind: 2.5 is 25, which is 5 away from 20 and 8 away
// from 33, and 3.2 is 32, next to 33. A graded code wins over the recorded action as long as the
// menu has it; `C` isn't there, so the check counts and gives `X`.
test.each<[string, PlayedAnalysis, string | null]>([
  ['the nearest size', played({ type: 'bet', amountBB: 2.5 }), 'B 20'],
  ['all-in', played({ type: 'bet', amountBB: 2.5, allin: true }), 'A 975'],
  ['a check', played({ type: 'CHECK' }), 'X'],
  ['a raise where there are only bets', played({ type: 'raise', raiseTo: 3.2 }), 'B 33'],
  ['what was graded', played({ type: 'check' }, { mistakes: [{ snapshotIndex: 0, playedActionId: 'B 33' }] }), 'B 33'],
  [
    'a graded code that the menu lacks',
    played({ type: 'check' }, { mistakes: [{ snapshotIndex: 0, playedActionId: 'C' }] }),
    'X',
  ],
  ['nothing known', played({}), null],
])('what the hero did at a node: %s', (_, analysis, code) => {
  expect(playedActionAtNode(analysis, 0, { menu: MENU })).toBe(code);
});

test('the path of a hand leads through the decisions of the hero and out of the street', () => {
  const { nodes } = smallSolve().viewer;
  const analysis = played({ type: 'bet', amountBB: 1.8 });
  expect(playedSolvePath(analysis, 'key', nodes)).toEqual({ solveKey: 'key', path: ['X', 'B 18'], decisionNode: 1 });
  // The turn names node 2 of `key` as its parent, which tells that the flop was left there. That
  // adds the closing `C` to a path that ended with the hero's bet before.
  analysis.snapshots!.push({
    solverRef: { solveKey: 'turn', nodeIndex: 0, parent: { solveKey: 'key', nodeIndex: 2 } },
  });
  expect(playedSolvePath(analysis, 'key', nodes)!.path).toEqual(['X', 'B 18', 'C']);
  expect(playedSolvePath(analysis, 'other', nodes)).toBeNull();

  // Sizes come from the text of the history, not from the code in the path or the hero's
  // `amountBB` of 1.8: the check has none and gives null, the bet gives 2.2.
  const streetActionsHistory = { FLOP: ['check', 'bet 2.2'] };
  Object.assign(analysis.snapshots![0]!, { street: 'FLOP', snapshotInput: { streetActionsHistory } });
  expect(playedSolvePath(analysis, 'key', nodes)!.sizesBb).toEqual([null, 2.2]);
});

test('the next street begins with both ranges, without the card that came', () => {
  const flop = graphArtifactOf(smallSolve(), 'flop');
  const { viewer } = flop.job.result!;
  const node = viewer.nodes[2]!; // facing a bet
  const selection = { nodeIndex: 2, handClass: 'AA', combo: null };
  const source = { ...flop, artifactId: 'flop', viewer, node, selection };
  const request = runoutRequest(source, 'C', 'Ah');
  // The pot is 55 with a bet and a call of 18 each: 55 + 18 + 18 = 91.
  expect(request).toMatchObject({ key: 'flop:2:C:Ah', label: 'Call · Ah', root: { pot: 91, stack_oop: 957 } });
  expect(request.root).toMatchObject({
    board: ['Th', '7d', '2h', 'Ah'],
    preset: 'srp_turn_subgame',
    line: 'X / B 18 / Call',
  });
  // Ah9h is gone since the ace of hearts is now on the board. The other two have half of their
  // first weights, 0.5 to 0.25 and 1 to 0.5.
  expect(request.root.oop_range).toBe('7c7s:0.2500000000,KhQh:0.5000000000');
  // A step made by hand: the request's root lends its pot, stacks and ranges, so that
  // `continuationRoot` can be called directly and get as far as its two refusals.
  const boundary = { ...request.root, action: 'C', child_node_index: null, closes_street: true };
  const from = { root: flop.root, viewer, node, boundary };
  expect(() => continuationRoot({ ...from, card: 'Th' })).toThrow('Th is already on the board');
  // Boards are compared before the card is looked at, and the root against the viewer before the
  // viewer against the node, hence this wording.
  const foreign = { ...flop.root, board: ['2c', '3c', '4c'] };
  expect(() => continuationRoot({ ...from, root: foreign, card: 'Ah' })).toThrow(
    'Cannot open next street: source root board 2c 3c 4c does not match viewer board Th 7d 2h',
  );
});
