/*
 * Solves one small tree of flop, turns and a river, and puts questions to a ledger that most tests
 * share. Answers arrive synchronously in one array, which is replaced before each question. Prices
 * and equities are checked against plain calculations made here from the solve's own nodes. Tests
 * that need an empty memory or a changed graph create their own ledger.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Card, remainingDeck } from '../poker/cards';
import { compareKeys, handKey, solve } from '../poker/solvedHand';
import type { SolveViewerNode } from '../poker/solverNode';
import { cardsOf } from '../study/archetype';
import type { SolveGraph } from '../study/solves';
import { solveTree } from '../testing/solvedTree';
import { createLedger } from './ledger';
import type { ReadEnvelope } from './protocol';
import type { StepType } from './steps/evidenceStep';

const TURN = 'flop > X,X > 4d';
const RIVER = `${TURN} > X,B 36,C > 2c`;

let graph: SolveGraph;
/**
 * Ledgers push into whatever array this variable holds at that moment, so replacing it separates
 * one question's answers from the last.
 */
let answers: ReadEnvelope[] = [];
/**
 * The clock stands still, which keeps elapsedMs at 0 and lets whole envelopes be compared.
 */
const newLedger = () => createLedger({ nowMs: () => 0, answer: (_, envelope) => void answers.push(envelope) });
const ledger = newLedger();

beforeAll(() => {
  const [oop, ip] = ['ATs JTs 99 87s AKs', 'AKs ATs QJs TT 88'];
  const others = ['flop > X,X > 9h', 'flop > X,X > Qs', 'flop > X,B 36,C > 4d'];
  graph = solveTree({ board: 'Ks 8s 3d', oop, ip, streets: [TURN, ...others, RIVER] });
  ledger({ type: 'graph', graph });
});

/**
 * Gives back one envelope for a hand. For a range it gives two the first time a ledger is asked
 * and one after that.
 */
function ask(artifactId: string, line: string, combo?: string, receive = ledger) {
  answers = [];
  const node = nodeAt(artifactId, line);
  receive({ type: 'build', requestId: 1, activeArtifactId: artifactId, nodeIndex: node.node_index, combo });
  return answers;
}
/**
 * The line is the node's history joined by commas, so an empty line finds the node with no action
 * before it. The line must exist, or the caller fails on an undefined node.
 */
const nodeAt = (artifactId: string, line: string) =>
  graph.artifacts[artifactId]!.job.result!.viewer.nodes.find(({ history }) => history.join() === line)!;
const readHand = (artifactId: string, line: string, combo: string) => ask(artifactId, line, combo)[0]!;

// The listed steps must be among those that fired. Others may fire as well without failing the
// test.
test.each<[place: string, line: string, combo: string, steps: StepType[]]>([
  ['flop', '', '9c9d', ['STANDING', 'RETAINS', 'FUTURE', 'BRANCH_TRACE']],
  [TURN, '', 'TcAc', ['RESPONSE', 'REMOVES', 'BRANCH_CONTRAST']],
  ['flop', 'X', 'TcTd', ['UNBLOCKS', 'LINE_FILTER', 'RANGE', 'RANGE_SHAPE', 'MATCHUP', 'MARGIN', 'CONTRAST']],
  ['flop', 'X,B 36', '9c9d', ['FUTURE_PRESSURE', 'PRICE', 'RAISE_RESPONSE']],
  [TURN, 'X,B 36', 'TdAd', ['TRANSITION']],
  [RIVER, 'X,B 84', 'TdAd', ['SHOWDOWN_PRICE']],
])('on the %s after "%s" %s finds %s', (place, line, combo, steps) => {
  const found = readHand(place, line, combo).chain!.all_candidates.flatMap(({ type, fired }) => (fired ? type : []));
  expect(found).toEqual(expect.arrayContaining(steps));
});

test('the same ranks in other suits have other reasons', () => {
  // With Ks 8s 3d on the board, TsAs makes four spades, while TdAd has only three diamonds.
  const [spades, diamonds] = ['TsAs', 'TdAd'].map(combo => readHand('flop', 'X,B 36', combo).chain!);
  expect(spades!.steps.map(({ prose }) => prose)).not.toEqual(diamonds!.steps.map(({ prose }) => prose));
  expect(spades!.decision).not.toBe(diamonds!.decision);
});

// Before and now are the pot without and with the faced bet. After a bet of 36 into 55, a raise to
// 112 costs the first bettor 112 - 36 = 76 and makes the pot 91 + 112 = 203.
test.each<[place: string, line: string, combo: string, chips: { toCall: number; before: number; now: number }]>([
  ['flop', 'X,B 36', 'TsAs', { toCall: 36, before: 55, now: 91 }],
  // The caller has paid the bet that was raised.
  ['flop', 'X,B 36,R 112', 'TcTd', { toCall: 76, before: 91, now: 203 }],
  [TURN, 'X,B 36', '9c9d', { toCall: 36, before: 55, now: 91 }],
  [RIVER, 'X,B 84', 'TdAd', { toCall: 84, before: 127, now: 211 }],
])('price, shares and equities on the %s after "%s", worked out hand by hand', (place, line, combo, chips) => {
  const node = nodeAt(place, line);
  const { record, nodeRead, nextStreet } = readHand(place, line, combo);
  const { toCall, before, now } = chips;
  // The call itself joins the pot: 76 / (203 + 76) is about 0.272. The defence frequency below is
  // 91 / 203, about 0.448.
  const required = toCall / (now + toCall);
  expect(record!.decision_math).toMatchObject({ to_call_chips: toCall, pot_chips: now });
  for (const price of [nodeRead!.price!.requiredEq, record!.decision_math.required_equity!]) {
    expect(price).toBeCloseTo(required, 4);
  }
  expect(nodeRead!.price!.mdf).toBeCloseTo(before / now, 4);

  const range = Object.values(node.combos).flat();
  const total = range.reduce((sum, hand) => sum + hand.input_weight, 0);
  // Folding is taken to be the first action of the menu, which holds for the nodes in this table.
  const folds = range.reduce((sum, hand) => sum + hand.input_weight * hand.frequencies[0]!, 0);
  expect(nodeRead!.price!.continueShare).toBeCloseTo(1 - folds / total, 3);

  expect(record!.decision_math.equity_vs_live_range).toBeCloseTo(equityByHand(node, combo), 3);
  // One next card stands for the rest, and the check is skipped where no such card is listed.
  const next = nextStreet?.cardImpacts[7];
  if (next) {
    // The ranges stay as they were, because equityByHand itself drops hands that hold the new
    // card. The record's figures are percentages, hence the factor of 100.
    const after = { ...node, board: [...node.board, next.card] };
    expect(nextStreet!.startingEquity + next.equityDelta).toBeCloseTo(equityByHand(after, combo) * 100, 1);
  }
});

/** A showdown against every hand that the other player can hold, on every board that can come. */
function equityByHand({ actor, range_oop, range_ip, board }: SolveViewerNode, combo: string): number {
  const hero = cardsOf(combo);
  const isFree = (cards: Card[]) => !cards.some(card => hero.includes(card) || board.includes(card));
  let [won, total] = [0, 0];
  // The opponent's range is the one of the side that doesn't act.
  for (const { combo: other, reach } of (actor === 'oop' ? range_ip : range_oop)!) {
    const villain = cardsOf(other);
    if (reach === 0 || !isFree(villain)) continue;
    // Both hands are taken out of the deck, so the boards have to be listed anew for each opposing
    // hand.
    const results = boardsAfter([...hero, ...villain], board).map(cards =>
      compareKeys(...([hero, villain].map(hand => handKey(solve([...hand, ...cards]))) as [number[], number[]])),
    );
    // Results of 1, 0 and -1 become 1, 0.5 and 0. Dividing by the number of boards lets a hand
    // count by its reach alone.
    won += (reach * results.reduce<number>((sum, result) => sum + (result + 1) / 2, 0)) / results.length;
    total += reach;
  }
  return won / total;
}

/**
 * Expects three to five board cards. With two hands known, a turn leaves 44 boards and a flop 45 *
 * 44 / 2 = 990, since each pair of cards is taken in one order only.
 */
function boardsAfter(known: Card[], board: Card[]): Card[][] {
  if (board.length === 5) return [board];
  const deck = remainingDeck([...known, ...board]);
  if (board.length === 4) return deck.map(card => [...board, card]);
  return deck.flatMap((card, i) => deck.slice(i + 1).map(other => [...board, card, other]));
}

// Relies on no earlier test having asked the shared ledger for this range without a hand.
// Questions about single hands there store their tags under other keys.
test('a range is answered at once and then with its tags, and the second time only once', () => {
  const [first, second] = ask(TURN, '');
  expect([first!.nodeRead, first!.tags]).toEqual([second!.nodeRead, null]);
  expect(second!.tags!.length).toBeGreaterThan(3);
  expect(ask(TURN, '')).toEqual([second]);
});

test('what can’t be read says why', () => {
  const fresh = newLedger();
  expect(ask('flop', '', undefined, fresh)).toMatchObject([{ failReason: 'graph_unavailable', nodeRead: null }]);
  fresh({ type: 'graph', graph });
  expect(ask('flop', 'X', 'TcTd', fresh)[0]!.chain!.combo).toBe('TcTd');
  expect(ask('flop', 'X', 'TdTc', fresh)[0]!.chain!.combo).toBe('TcTd'); // as the solve writes it
  // A hand outside the node still brings the read of the range and its tags; only the chain is
  // missing.
  const [unknown] = ask('flop', 'X', '2c2d', fresh);
  expect(unknown).toMatchObject({ failReason: 'combo_not_in_node', chain: null, tags: expect.any(Array) });
  expect(unknown!.nodeRead).not.toBeNull();
  // Sent by hand, because ask would first look for a node that doesn't exist.
  answers = [];
  fresh({ type: 'build', requestId: 1, activeArtifactId: 'flop', nodeIndex: 99 });
  expect(answers).toMatchObject([{ failReason: 'node_not_in_forest' }]);
});

test('a line is told the same however seldom it comes', () => {
  // A copy, so the shared graph keeps its reach. All streets shrink by the same factor and still
  // agree with each other.
  const rare = structuredClone(graph);
  for (const { job } of Object.values(rare.artifacts)) {
    for (const { range_oop, range_ip } of job.result!.viewer.nodes) {
      for (const held of [...range_oop!, ...range_ip!]) held.reach /= 1e6;
    }
  }
  const fresh = newLedger();
  fresh({ type: 'graph', graph: rare });
  const totals = ask(TURN, '')[0]!.nodeRead!.lineFilter!.totals;
  // Without this, two totals of zero would pass as equal.
  expect(totals.threat_share + totals.customer_share).toBeGreaterThan(0);
  expect(ask(TURN, '', undefined, fresh)[0]!.nodeRead!.lineFilter!.totals).toEqual(totals);
});

test('the line is told only where the solves of its streets belong together', () => {
  const [known] = ask(TURN, '');
  expect(known!.nodeRead!.lineFilter!.classes.length).toBeGreaterThan(0);
  const turn = structuredClone(graph.artifacts[TURN]!);
  // One hand's changed reach is enough to make the turn disagree with the flop it came from.
  turn.job.result!.viewer.nodes[0]!.range_ip![0]!.reach += 1;
  const fresh = newLedger();
  fresh({ type: 'graph', graph: { ...graph, artifacts: { ...graph.artifacts, [TURN]: turn } } });
  expect(ask(TURN, '', undefined, fresh)[0]!.nodeRead!.lineFilter).toBeNull();
});
