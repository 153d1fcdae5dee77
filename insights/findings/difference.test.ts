import { expect, test } from 'vitest';
import { besideOthers, side, spotRow } from '../../testing/spotRows';
import { lineInsights } from '../hero/leakLines';
import { crossSpotInsights } from '../hero/leakSpots';
import { DOSSIER_DETECTORS } from '../opponents/dossierInsights';
import type { OpponentRows } from '../opponents/opponentRows';
import { CORRELATION_PATTERNS } from '../patterns/correlationPatterns';
import { evaluateCorrelationPatterns } from '../patterns/evaluatePatterns';
import type { LineRow, PositionSlice, ShowdownLine } from '../patternsContext';
import { compare, ownHabits, type Rates, type Side, sideOf } from './difference';

const once = (pct: number, opps: number): Rates => new Map([['', { pct, opps }]]);
/** A third of them each. */
const players = (pcts: number[], opps: number, count = 60) =>
  Array.from({ length: count }, (_, number) => once(pcts[number % pcts.length]!, opps));
const sideBeside = (own: Rates, others: Rates[], asked = 1) => sideOf([compare(own, others)!], asked);

test.each<[string, own: Rates, others: Rates[], Side | null]>([
  ['a little more often', once(50, 9000), players([40, 45, 50], 900), 'normal'],
  ['clearly more often', once(56, 900), players([40, 45, 50], 900), 'high'],
  [
    'clearly more often, though a quarter do it even more',
    once(62, 900),
    [...players([40, 45, 50], 900, 45), ...players([75], 5000, 15)],
    'high',
  ],
  [
    'what most others do, beside callers',
    once(30, 900),
    [...players([30], 50, 40), ...players([70], 5000, 20)],
    'normal',
  ],
  ['something rare more often', once(12, 2000), players([5, 6, 7], 900), 'high'],
  ['something rare never', once(0, 200), players([9], 900), 'low'],
  ['more often, beside a handful of others', once(56, 900), players([45], 900, 2), null],
  ['more often so far', once(60, 30), players([40, 45, 50], 900), null],
  ['what nobody does', once(0, 900), players([0], 900), 'normal'],
  ['what nobody else does', once(20, 900), players([0], 900), 'high'],
  ['as others do, some of whom were never there', once(45, 900), [...players([45], 900), once(NaN, 0)], 'normal'],
  ['it nine times', once(100, 9), players([5], 900), null],
])('who does %s', (_name, own, others, expected) => {
  expect(sideBeside(own, others)).toBe(expected);
});

test('the best of many takes more', () => {
  const judged = [once(62, 900), players([40, 45, 50, 55], 900)] as const;
  expect([1, 1000].map(asked => sideBeside(...judged, asked))).toEqual(['high', 'normal']);
});

test('who does it more in one place does so in others, and each table is compared with its like', () => {
  const inTwoPlaces = (flop: number, turn: number, opps: number): Rates =>
    new Map([
      ['flop', { pct: flop, opps }],
      ['turn', { pct: turn, opps }],
    ]);
  const others = [-10, 0, 10].flatMap(more => Array.from({ length: 20 }, () => inTwoPlaces(60 + more, 30 + more, 400)));
  const compared = compare(inTwoPlaces(62, 32, 400), others)!;
  expect(compared.usual.pct).toBeCloseTo(45, 5);
  const headsUp = compare(once(70, 200), players([65, 70, 75], 500))!;
  expect(sideOf([headsUp, compare(once(25, 1000), players([20, 26, 30], 900))!])).toBe('normal');
});

/** Somebody with the habit, the others, and somebody who does it less than they. All three fulfil its condition. */
type Who = 'has' | 'others' | 'opposite';
type Pct = [has: number, others: number, opposite: number];

/** Of 2000 decisions. */
const N = 20;
const ANSWERS = { FOLD: 'CALL', CALL: 'FOLD', RAISE: 'FOLD', BET: 'CHECK', CHECK: 'BET' } as const;

function figuresOf(who: Who) {
  const of = ([has, others, opposite]: Pct) => ({ has, others, opposite })[who];
  const spot = (id: number, action: keyof typeof ANSWERS, pct: Pct | number, slices?: PositionSlice[]) => {
    const value = typeof pct === 'number' ? pct : of(pct);
    return spotRow(id, { [action]: value * N, [ANSWERS[action]]: (100 - value) * N }, slices);
  };
  /** The two sides of a spot, as in and out of position. */
  const split = (
    id: number,
    name: 'isIP' | 'hasInitiative',
    rate: 'foldPct' | 'betRaisePct',
    first: Pct,
    second: Pct,
  ) =>
    spot(id, 'CALL', 50, [
      side({ [name]: true }, 1000, { [rate]: of(first) }),
      side({ [name]: false }, 1000, { [rate]: of(second) }),
    ]);
  const inPots = (spotTypeId: number, potFamilyLabel: string, rate: 'foldPct' | 'betRaisePct', pct: Pct) => ({
    potFamilySlices: [{ ...side({}, 1000, { [rate]: of(pct) }), avgResultBbX100: 0, spotTypeId, potFamilyLabel }],
  });
  const line = (linePrefix: string, termSpotTypeId: number, counts: Partial<Record<keyof LineRow, Pct>>, wonBb = 0) => {
    const row: LineRow = {
      ...{ linePrefix, termSpotTypeId, termSpotLabel: '', termStreet: 'RIVER', opps: 1000 },
      ...{ foldCount: 0, checkCount: 0, callCount: 0, betRaiseCount: 0, avgResultBbWinsorized: wonBb },
      lineDepth: linePrefix.split('>').length,
      ...Object.fromEntries(Object.entries(counts).map(([count, pct]) => [count, of(pct) * 10])),
    };
    return { lineData: { lines: [row], lineBoardCross: [] } };
  };
  const street = (name: string, pct: Pct | number) => {
    const betsAndRaises = (typeof pct === 'number' ? pct : of(pct)) * 10;
    const calls = 1000 - betsAndRaises;
    return { street: name, totalActions: 2000, betsAndRaises, calls, aggressionFactor: betsAndRaises / calls };
  };
  /** Such hands after this line, and 98s otherwise. */
  const showsAfter = (linePrefix: string, [rank1, rank2]: [number, number], pct: Pct) => {
    const hand = (rank1: number, rank2: number, hands: number, suited: 0 | 1): ShowdownLine => ({
      ...{ linePrefix, handLabel: 'x', rank1, rank2, suited, handCategory: 'offsuit_other' },
      ...{ showdowns: hands, hands, wins: 0, avgResultBb: 0 },
    });
    const aggregated = [hand(rank1, rank2, of(pct) * 10, 0), hand(9, 8, 1000 - of(pct) * 10, 1)];
    return { showdownByLine: { aggregated, examples: [] } };
  };
  const wins = (pct: number, showdowns = 400) => ({
    showdownProfile: [{ category: 'suited_ace' as const, showdowns, wins: pct * 4, avgResultBb: 0 }],
  });
  return { spot, split, inPots, line, street, showsAfter, wins };
}

type Figures = ReturnType<typeof figuresOf>;
type Case = [key: string, rows: (figures: Figures) => Partial<OpponentRows>];

const OFTEN: Pct = [85, 70, 58];
const THREE_BETS_FACED = [22, 52, 82];

const PATTERNS: Case[] = [
  ['A1', f => ({ spots: [f.spot(20, 'CHECK', OFTEN), f.split(24, 'hasInitiative', 'foldPct', OFTEN, [9, 9, 9])] })],
  ['A2', f => ({ spots: [f.spot(20, 'BET', 75), f.spot(26, 'FOLD', OFTEN)] })],
  ['A3', f => ({ spots: [f.spot(20, 'BET', 75), f.spot(50, 'CHECK', OFTEN)] })],
  ['A4', f => ({ spots: [f.spot(50, 'BET', 75), f.spot(80, 'CHECK', [88, 75, 62])] })],
  ['A5', f => ({ spots: [f.spot(20, 'BET', [88, 75, 62]), f.spot(50, 'BET', 50), f.spot(80, 'BET', [15, 30, 35])] })],
  ['A6', f => ({ spots: [f.spot(20, 'CHECK', OFTEN), f.spot(54, 'BET', OFTEN)] })],
  ['A7', f => ({ spots: [20, 50, 80].map(id => f.spot(id, 'BET', OFTEN)) })],
  ['B1', f => ({ spots: [f.spot(22, 'CALL', 60), f.spot(52, 'FOLD', OFTEN)] })],
  ['B2', f => ({ spots: THREE_BETS_FACED.map(id => f.spot(id, 'CALL', OFTEN)) })],
  ['B3', f => ({ spots: [26, 68, 94].map(id => f.spot(id, 'FOLD', OFTEN)) })],
  ['B4', f => ({ spots: [f.spot(9, 'CALL', 60), f.spot(22, 'FOLD', OFTEN)] })],
  ['B5', f => ({ spots: [f.spot(4, 'CALL', 50), f.spot(22, 'FOLD', OFTEN)] })],
  ['B6', f => ({ spots: [f.spot(22, 'CALL', 60), f.spot(52, 'CALL', 60), f.spot(82, 'FOLD', OFTEN)] })],
  // As often against several, and less against one: he folds less, not more.
  ['B7', f => ({ spots: [f.spot(23, 'FOLD', [85, 65, 65]), f.spot(22, 'FOLD', [30, 45, 30])] })],
  ['C1', f => ({ spots: [f.spot(3, 'RAISE', [25, 15, 13]), f.spot(20, 'CHECK', OFTEN)] })],
  ['C2', f => ({ spots: [f.spot(1, 'RAISE', [7, 12, 15]), ...[20, 50].map(id => f.spot(id, 'BET', [85, 72, 61]))] })],
  ['C3', f => ({ spots: [f.spot(1, 'RAISE', 30), f.spot(4, 'FOLD', [90, 80, 67])] })],
  ['C4', f => ({ spots: [f.spot(5, 'RAISE', 12), f.spot(6, 'FOLD', [88, 75, 62])] })],
  ['D1', f => ({ spots: [f.split(24, 'hasInitiative', 'foldPct', OFTEN, [9, 9, 9])] })],
  ['D2', f => ({ spots: [f.split(24, 'hasInitiative', 'betRaisePct', [30, 20, 13], [9, 9, 9])] })],
  ['D3', f => ({ spots: [24, 62].map(id => f.spot(id, 'RAISE', [0, 3, 4])) })],
  ['D4', f => ({ spots: [f.spot(24, 'RAISE', [25, 15, 11]), f.spot(62, 'RAISE', [0, 3, 4])] })],
  ['D5', f => ({ spots: [f.split(24, 'hasInitiative', 'foldPct', [85, 70, 60], [20, 35, 38])] })],
  ['E1', f => ({ spots: [f.split(20, 'isIP', 'betRaisePct', [90, 78, 67], [15, 28, 39])] })],
  ['E2', f => ({ spots: [f.split(52, 'isIP', 'foldPct', [15, 28, 39], [88, 75, 62])] })],
  ['E3', f => ({ spots: [20, 50].map(id => f.split(id, 'isIP', 'betRaisePct', [85, 70, 60], [15, 30, 38])) })],
  ['F1', f => ({ spots: [20, 50, 80].map(id => f.spot(id, 'BET', OFTEN)), ...f.wins(40) })],
  ['F2', f => ({ spots: [22, 52].map(id => f.spot(id, 'CALL', OFTEN)), ...f.wins(70) })],
  [
    'F3',
    f => ({
      spots: [f.spot(20, 'BET', 75), f.spot(50, 'CHECK', OFTEN)],
      ...f.showsAfter('1:5>20:4', [9, 2], [9, 9, 9]),
    }),
  ],
  ['F4', f => ({ spots: THREE_BETS_FACED.map(id => f.spot(id, 'CALL', OFTEN)), ...f.wins(30) })],
  ['G1', f => ({ spots: [28, 66].map(id => f.spot(id, 'BET', [45, 32, 22])) })],
  ['G2', f => ({ spots: [58, 86].map(id => f.spot(id, 'BET', [75, 58, 44])) })],
  ['G3', f => ({ spots: [54, 84].map(id => f.spot(id, 'BET', OFTEN)) })],
  ['G4', f => ({ spots: [28, 66, 92].map(id => f.spot(id, 'BET', [45, 32, 22])) })],
  ['G5', f => ({ spots: [f.spot(58, 'BET', [75, 58, 44])], ...f.line('58:4', 86, { betRaiseCount: OFTEN }) })],
  ['H1', f => ({ spots: [f.spot(4, 'CALL', 50)], ...f.inPots(22, '3BP', 'foldPct', OFTEN) })],
  ['H2', f => ({ spots: [f.spot(7, 'RAISE', 12)], ...f.inPots(20, '3BP', 'betRaisePct', [88, 75, 62]) })],
  [
    'H3',
    f => ({
      spots: [f.spot(10, 'CALL', 40), f.spot(28, 'BET', 40)],
      ...f.inPots(28, 'LIMPED', 'betRaisePct', [80, 60, 40]),
    }),
  ],
];

const AGGRESSIVE = 80;
const FAMILIES: Case[] = [
  ['overfold-90', f => ({ spots: [f.spot(90, 'FOLD', OFTEN)] })],
  ['callstation-60', f => ({ spots: [f.spot(60, 'CALL', OFTEN)] })],
  ['street-river-aggro', f => ({ streetAggression: [f.street('Flop', AGGRESSIVE), f.street('River', [94, 85, 76])] })],
  // Of the hero.
  ['cross-fold-pattern', f => ({ spots: [22, 52].map(id => f.spot(id, 'FOLD', [50, 38, 30])) })],
  ['cross-call-pattern', f => ({ spots: [22, 52].map(id => f.spot(id, 'CALL', [50, 38, 30])) })],
  ['cross-passive', f => ({ spots: [20, 50].map(id => f.spot(id, 'CHECK', OFTEN)) })],
  ['line-barrel', f => f.line('1:5>20:4', 50, { checkCount: OFTEN })],
  ['line-calldown', f => f.line('22:3>52:3', 82, { foldCount: OFTEN }, -3)],
  ['line-giveup', f => f.line('22:3>52:3', 82, { foldCount: OFTEN }, -3)],
  ['line-callwide', f => f.line('22:3>52:3', 82, { foldCount: [2, 8, 14] }, -9)],
  ['line-profit', f => f.line('20:4>50:4', 80, { betRaiseCount: OFTEN }, 9)],
];

/** Each of them is compared where it is told of the hero. */
const HERO_PATTERNS = CORRELATION_PATTERNS.map(rule => ({ ...rule, subject: 'hero' as const }));

function tell(who: Who, rowsOf: Case[1]): string[] {
  const tables = besideOthers(rowsOf(figuresOf(who)), rowsOf(figuresOf('others')));
  const { own } = tables[0]!;
  const findings = [
    ...DOSSIER_DETECTORS.flatMap(detect => detect(own) ?? []),
    ...evaluateCorrelationPatterns({ ...own, rules: HERO_PATTERNS }),
    ...crossSpotInsights(own.spots, tables),
    ...(own.lineData ? lineInsights(own.lineData) : []),
  ];
  return ownHabits(findings, tables).map(({ key }) => key);
}

test.each([...PATTERNS.map(([id, rows]): Case => [`correlation-${id}`, rows]), ...FAMILIES])(
  '%s is told of who has it, not of who plays as the others or does it less',
  (key, rowsOf) => {
    const isTold = (who: Who) => tell(who, rowsOf).some(told => told.startsWith(key));
    expect([isTold('has'), isTold('others'), isTold('opposite')]).toEqual([true, false, false]);
  },
);

test('every pattern is in the table', () => {
  const ids = CORRELATION_PATTERNS.map(({ id }) => id.split('_')[0]);
  expect(PATTERNS.map(([id]) => id)).toEqual(ids.sort());
});
