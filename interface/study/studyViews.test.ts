/*
 * Checks the view functions of the study screen on one small solve, without rendering anything.
 * The solve serves as a flop and, with an ace added to its board, as the turn that follows it. The
 * tests go through the solved path, the range lens, the strategy cells, the combo cells, the next
 * cards and the equity graph. Several of them call small helpers that hold default input and take
 * only what differs.
 */
import { expect, test } from 'vitest';
import { type SolveViewerNode, thresholdNodeFrequencies } from '../../poker/solverNode';
import { smallSolve } from '../../testing/smallSolve';
import { graphArtifactOf, graphFromArtifact } from '../solves/solveGraph';
import { equityGraphView } from './equity/equityGraph.view';
import { arrivalReach } from './grids/arrivalReach';
import { reachFill } from './grids/cellFill';
import { strategyCells } from './grids/strategyCells';
import { nextCardFamilies } from './nextCard/cardFamilies';
import { type PathInput, rememberNode, solvedPath } from './path/solvedPath';
import { comboCells, comboLabel } from './ranges/comboGrid.view';

type Node = SolveViewerNode;
const flop = graphArtifactOf(smallSolve(), 'flop');
const { viewer } = flop.job.result!;
/**
 * The tests rely on the order of the nodes in the small solve: these names stand for indexes 0 to
 * 3.
 */
const [root, checkedTo, facingBet, facingAllIn] = viewer.nodes as [Node, Node, Node, Node];
/**
 * The turn gets a solve from its own call, because Object.assign changes the viewer in place and
 * the flop needs its board of three cards.
 */
const later = smallSolve();
Object.assign(later.viewer, { street: 'turn', board: [...viewer.board, 'As'] });
/**
 * The parent ties the turn to node 2 of the flop, where the call "C" led on to the As.
 */
const turn = {
  ...graphArtifactOf(later, 'turn'),
  parent: {
    artifactId: 'flop',
    nodeIndex: 2,
    action: 'C',
    runout: 'As',
    label: '',
    returnSelection: { nodeIndex: 2, handClass: 'AA', combo: null },
  },
};

const pathOf = (input: Partial<PathInput>) =>
  solvedPath({
    solves: { graph: graphFromArtifact(smallSolve(), 'flop'), playedArtifacts: { flop, turn } },
    trail: [flop, turn],
    shownId: 'flop',
    shownNode: facingBet,
    pending: null,
    remembered: new Map(),
    playedLines: new Map(),
    heroSide: 'ip',
    ...input,
  });
/**
 * Reduces the path to the node indexes of each street, so [[0, 1, 2], [0]] is three stages on the
 * flop and one on the turn.
 */
const stagesOf = (input: Partial<PathInput>) =>
  pathOf(input).map(({ stages }) => stages.map(({ node }) => node.node_index));

test('the path leads through all streets as long as the shown node is on the way', () => {
  expect(stagesOf({})).toEqual([[0, 1, 2], [0]]);
  expect(stagesOf({ shownNode: root })).toEqual([[0, 1, 2], [0]]);
  // Node 3 isn't on the way to node 2, from which the turn was reached, so the turn drops out of
  // the path.
  expect(stagesOf({ shownNode: facingAllIn })).toEqual([[0, 1, 3]]);
  const pending = { sourceArtifactId: 'flop', sourceNodeIndex: 1, sourceAction: 'X' } as PathInput['pending'];
  // A pending step marks its source action as the line: "X" at node 1, although no later node is
  // shown yet.
  const [street] = pathOf({ pending, shownNode: checkedTo });
  expect(street!.pending).toBe(pending);
  expect(street!.stages.at(-1)!.actions.find(({ isOnLine }) => isOnLine)!.code).toBe('X');
});

test('stepping back keeps the later stages of a line, another action drops them', () => {
  const deep = rememberNode(new Map(), 'flop', viewer, facingBet);
  // toBe asks for the very same map: going back to a node on the remembered line changes nothing.
  // Node 4 lies off that line and replaces the memory.
  expect(rememberNode(deep, 'flop', viewer, root)).toBe(deep);
  expect(stagesOf({ trail: [flop], shownNode: root, remembered: deep })).toEqual([[0, 1, 2]]);
  expect(rememberNode(deep, 'flop', viewer, viewer.nodes[4]!).get('flop')).toBe(4);
});

test('the path shows who did what, also on a street that was not looked at yet', () => {
  // The hero is in position, so the villain acts first on both streets. The solver's "B 18" is a
  // bet of 1.8bb, while 2.2bb was really bet, and the text names both.
  const playedLines = new Map([
    ['flop', { solveKey: 'flop', path: ['X', 'B 18', 'C'], sizesBb: [null, 2.2], decisionNode: 1 }],
    ['turn', { solveKey: 'turn', path: ['X', 'X'], decisionNode: 1 }],
  ]);
  const played = pathOf({ playedLines }).map(({ stages }) =>
    stages.map(({ actions }) =>
      actions.flatMap(({ words, playedBy, playedSize }) =>
        playedBy ? `${words}${playedSize ? ` for ${playedSize}` : ''} by ${playedBy}` : [],
      ),
    ),
  );
  expect(played).toEqual([
    [['Check by villain'], ['Bet 1.8bb for 2.2bb by hero'], ['Call by villain']],
    [['Check by villain'], ['Check by hero']],
  ]);
});

test('the lens names who acts, and calls only the hero "you"', () => {
  const eyebrow = (node: Node, heroSide: 'oop' | 'ip', lens: string) =>
    arrivalReach({ node, viewer, highlight: null, lens, heroSide }).eyebrow;
  // Sizes in the action codes are tenths of a big blind: 18 reads as 1.8bb and 975 as 97.5bb.
  expect(eyebrow(root, 'ip', 'B 18')).toBe('After BB bets 1.8bb');
  expect(eyebrow(root, 'oop', 'B 18')).toBe('After you bet 1.8bb');
  expect(eyebrow(checkedTo, 'oop', 'A 975')).toBe('After BTN goes all-in 97.5bb');
  expect(eyebrow(root, 'oop', 'arrival')).toBe('Arrival reach');
});

test('a claim about another node shows that node, with what the line has filtered away', () => {
  const highlight = {
    actor: 'ip' as const,
    nodeIndex: 3,
    board: viewer.board,
    handClasses: ['AA'],
    ghostCombos: ['Jh9h'],
    label: 'his bluffs',
  };
  // The root is passed in, but the highlight points to node 3, and its label and range win over
  // the lens. The ghost combo Jh9h is hatched as its class, J9s.
  const view = arrivalReach({ node: root, viewer, highlight, lens: 'B 18', heroSide: 'oop' });
  expect(view).toMatchObject({
    eyebrow: 'his bluffs',
    title: 'BTN range',
    lit: new Set(['AA']),
    hatched: new Set(['J9s']),
  });
  // On another board the hand classes are not lit, but the response action still sets the eyebrow.
  const foreign = { ...highlight, board: ['2c', '3c', '4c'], responseAction: 'X' };
  expect(arrivalReach({ node: root, viewer, highlight: foreign, lens: 'arrival', heroSide: 'oop' })).toMatchObject({
    eyebrow: 'After you check',
    lit: new Set(),
  });
});

/**
 * Returns the function that makes the cell for a hand class, so each test can change one filter
 * and ask for several hands.
 */
const cells = (more: object = {}) =>
  strategyCells({
    node: thresholdNodeFrequencies(checkedTo, 0.01),
    handClass: 'AA',
    ownClass: 'KK',
    highlight: null,
    actionFilter: null,
    comboFilter: null,
    fillsByReach: true,
    ...more,
  });

test('a cell of the strategy is filled by what is left of its hand', () => {
  expect(cells()('AA')).toMatchObject({ label: 'AA: 33% / 33% / 33%', isChosen: true, bar: { height: 1 } });
  // The height of the bar follows the reach: KK is drawn at half the height of AA.
  expect(cells()('KK')).toMatchObject({ isOwn: true, isChosen: false, bar: { height: 0.5 } });
  expect(cells()('72o')).toMatchObject({ label: '72o: absent', isInert: true });
  // With `include` false the listed combo is the one ruled out, so AA fades and KK doesn't.
  const comboFilter = { pass: new Set(['AcAd']), include: false };
  expect([cells({ comboFilter })('AA').isFaded, cells({ comboFilter })('KK').isFaded]).toEqual([true, false]);
  // With a filter on one action its third of the bar keeps the colour and the rest turns
  // transparent.
  expect(cells({ actionFilter: 'B 18.0' })('AA').bar!.background).toContain('#e4694a 33.33%, transparent');
  expect([reachFill(0.01, 1, true), reachFill(0.01, 1, false)]).toEqual([0.08, 1]);
});

test('the combos of a hand stand by their suits, whatever the order of their cards', () => {
  // The As on the board rules out the spade combo, which leaves three cells. KhAh is given with
  // the king first and keeps that spelling. Its EV of 33 is told as 3.3bb.
  const cells = comboCells('AKs', [{ combo: 'KhAh', weight: 0.5, frequencies: [1, 0], action_ev: [33, 0] }], ['As']);
  expect(cells.map(({ combo }) => combo)).toEqual(['KhAh', 'AdKd', 'AcKc']);
  expect(cells.map(cell => comboLabel(cell, ['X', 'B 18']))).toEqual([
    'KhAh · Bet 1.8bb 0.0% (0bb EV), Check 100% (3.3bb EV)',
    'AdKd · not in range',
    'AcKc · not in range',
  ]);
});

test('the next cards are sorted by what they change', () => {
  const families = new Map(nextCardFamilies(['Ah', 'Kd', '7h']).map(({ id, cards }) => [id, cards]));
  expect([...families.keys()]).toEqual(['pair', 'flush', 'connect', 'blank']);
  const familyOf = (card: string) => [...families].find(([, cards]) => cards.includes(card))?.[0];
  // On Ah Kd 7h the 7c pairs the board, the 2h is a third heart, the Qc connects with ace and
  // king, and the 4c does none of these. The Ah is already on the board and belongs to no family.
  expect(['7c', '2h', 'Qc', '4c', 'Ah'].map(familyOf)).toEqual(['pair', 'flush', 'connect', 'blank', undefined]);
});

test('the equity graph tells who is ahead, and from where on he is not', () => {
  const curve = (...equities: number[]) => equities.map(eq => ({ eq, combo: 'AcAd' }));
  const read = {
    actor: 'ip' as const,
    board: viewer.board,
    rangeEquity: null,
    equityCurves: { hero: curve(0.9, 0.75, 0.5, 0.2), villain: curve(0.8, 0.6, 0.55, 0.1) },
    fineComp: { hero: [{ desc: 'overpair', tier: 'pair' as const, share: 1, combos: ['AcAd'] }], villain: [] },
  };
  const view = equityGraphView(read, flop.root)!;
  // An equity of exactly 0.5 is no favourite, so the hero has 2 of 4 and the villain 3 of 4. For
  // the nut share 0.75 still counts: 2 of 4 against 1 of 4. The third of four hands, at 75%, is
  // where the hero's 0.5 falls below the villain's 0.55.
  expect(view).toMatchObject({
    names: { hero: 'BTN', villain: 'BB' },
    equity: { hero: '50%', villain: '50%' },
    favourites: { hero: '50%', villain: '75%' },
    nutShare: '50% · 25%',
    underdog: { rank: 3, at: '75%' },
  });
  // The villain has no composition to look the combo up in, so its class is an empty text.
  expect([view.classOf.hero('AcAd'), view.classOf.villain('AcAd')]).toEqual(['Overpairs', '']);
  expect(equityGraphView({ ...read, equityCurves: null }, flop.root)).toBeNull();
});
