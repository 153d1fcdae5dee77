/*
 * Checks when somebody counts as different from other players, and that habits are told only of
 * those who have them. The first half feeds made-up rates to `compare` and passes the result to
 * `sideOf`. The second half builds whole tables for three players, runs the detectors on them and
 * keeps what ownHabits and lineInsights let through. A finding must survive for the player with
 * the habit and vanish for the other two.
 */
import { expect, test } from 'vitest';
import { besideOthers, spotRow } from '../../testing/spotRows';
import { lineInsights } from '../hero/leakLines';
import { DOSSIER_DETECTORS } from '../opponents/dossierInsights';
import type { OpponentRows } from '../opponents/opponentRows';
import { evaluateCorrelationPatterns } from '../patterns/evaluatePatterns';
import type { LineRow } from '../patternsContext';
import { compare, ownHabits, type Rates, type Side, sideOf } from './difference';

/**
 * A single place, always under the same key, so that the rates of different players can be
 * matched.
 */
const once = (pct: number, opps: number): Rates => new Map([['', { pct, opps }]]);
/** A third of them each. */
const players = (pcts: number[], opps: number, count = 60) =>
  Array.from({ length: count }, (_, number) => once(pcts[number % pcts.length]!, opps));
/**
 * `asked` says how many figures are judged at once. More of them make a verdict harder to reach.
 */
const sideBeside = (own: Rates, others: Rates[], asked = 1) => sideOf([compare(own, others)!], asked);

// Null means that no verdict is possible, which differs from "normal". It is expected for two
// others only, for 30 decisions and for nine, one below LEAST_DECISIONS. The player with NaN and
// no opportunities must not spoil the average of the rest.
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
  // The same rates are judged twice, so only the number of figures asked about can change the
  // verdict.
  const judged = [once(62, 900), players([40, 45, 50, 55], 900)] as const;
  expect([1, 1000].map(asked => sideBeside(...judged, asked))).toEqual(['high', 'normal']);
});

test('who does it more in one place does so in others, and each table is compared with its like', () => {
  const inTwoPlaces = (flop: number, turn: number, opps: number): Rates =>
    new Map([
      ['flop', { pct: flop, opps }],
      ['turn', { pct: turn, opps }],
    ]);
  // Three groups of twenty, at 50 and 20, 60 and 30, 70 and 40. They average 60 on the flop and 30
  // on the turn, and with equal opportunities in both places the usual rate is 45.
  const others = [-10, 0, 10].flatMap(more => Array.from({ length: 20 }, () => inTwoPlaces(60 + more, 30 + more, 400)));
  const compared = compare(inTwoPlaces(62, 32, 400), others)!;
  expect(compared.usual.pct).toBeCloseTo(45, 5);
  // He matches the others in each table: 70 against 70, and 25 against about 25.3. Pooled, he
  // would have 39000 / 1200 = 32.5% and they about 41.3%, only because his decisions are spread
  // differently.
  const headsUp = compare(once(70, 200), players([65, 70, 75], 500))!;
  expect(sideOf([headsUp, compare(once(25, 1000), players([20, 26, 30], 900))!])).toBe('normal');
});

/** Somebody with the habit, the others, and somebody who does it less than they. All three fulfil its condition. */
type Who = 'has' | 'others' | 'opposite';
/**
 * The first number is not always the highest. For correlation-D3 the habit is to raise rarely, so
 * its owner has 0, the others 3 and the opposite 4.
 */
type Pct = [has: number, others: number, opposite: number];

/** Of 2000 decisions. */
const N = 20;
/**
 * The action that takes up the remaining decisions, so a spot always adds up to 2000: folding 85%
 * gives 1700 folds and 300 calls.
 */
const ANSWERS = { FOLD: 'CALL', CALL: 'FOLD', RAISE: 'FOLD', BET: 'CHECK', CHECK: 'BET' } as const;

/**
 * Builds the rows of one player. The same case can then be laid out for all three by changing only
 * `who`.
 */
function figuresOf(who: Who) {
  const of = ([has, others, opposite]: Pct) => ({ has, others, opposite })[who];
  const spot = (id: number, action: keyof typeof ANSWERS, pct: Pct) =>
    spotRow(id, { [action]: of(pct) * N, [ANSWERS[action]]: (100 - of(pct)) * N });
  // Of 1000 opportunities, so 85% is 850 folds. The depth counts the steps of the prefix:
  // "22:3>52:3" has two.
  const line = (linePrefix: string, termSpotTypeId: number, foldPct: Pct, wonBb: number) => {
    const row: LineRow = {
      ...{ linePrefix, termSpotTypeId, termSpotLabel: '', termStreet: 'RIVER', opps: 1000 },
      ...{ checkCount: 0, callCount: 0, betRaiseCount: 0, avgResultBbWinsorized: wonBb },
      foldCount: of(foldPct) * 10,
      lineDepth: linePrefix.split('>').length,
    };
    // All folds fall on ace-high boards and none on low ones, which gives line-board a contrast to
    // find.
    const board = (boardTier: 'A' | 'low', foldCount: number) => ({ ...row, boardTier, foldCount });
    return { lineData: { lines: [row], lineBoardCross: [board('A', row.foldCount), board('low', 0)] } };
  };
  // A plain number is the same for all three players. It is the share of bets and raises among
  // 1000 bets, raises and calls: 80 gives 800 against 200, a factor of 4.
  const street = (name: string, pct: Pct | number) => {
    const betsAndRaises = (typeof pct === 'number' ? pct : of(pct)) * 10;
    const calls = 1000 - betsAndRaises;
    return { street: name, totalActions: 2000, betsAndRaises, calls, aggressionFactor: betsAndRaises / calls };
  };
  return { spot, line, street };
}

type Figures = ReturnType<typeof figuresOf>;
type Case = [key: string, rows: (figures: Figures) => Partial<OpponentRows>];

const OFTEN: Pct = [85, 70, 58];

const AGGRESSIVE = 80;
/** All that says of somebody that he does it more, or less, than the others. */
const COMPARED: Case[] = [
  ['overfold-90', f => ({ spots: [f.spot(90, 'FOLD', OFTEN)] })],
  ['callstation-60', f => ({ spots: [f.spot(60, 'CALL', OFTEN)] })],
  ['street-river-aggro', f => ({ streetAggression: [f.street('Flop', AGGRESSIVE), f.street('River', [94, 85, 76])] })],
  ['correlation-D3', f => ({ spots: [24, 62].map(id => f.spot(id, 'RAISE', [0, 3, 4])) })],
  ['correlation-D4', f => ({ spots: [f.spot(24, 'RAISE', [25, 15, 11]), f.spot(62, 'RAISE', [0, 3, 4])] })],
  ['correlation-G4', f => ({ spots: [28, 66, 92].map(id => f.spot(id, 'BET', [45, 32, 22])) })],
  // Of the hero, where it is called a leak.
  ['line-calldown', f => f.line('22:3>52:3', 82, OFTEN, -3)],
  ['line-giveup', f => f.line('22:3>52:3', 82, OFTEN, -3)],
  ['line-callwide', f => f.line('22:3>52:3', 82, [2, 8, 14], -9)],
  ['line-board', f => f.line('22:3>52:3', 82, OFTEN, -3)],
];

/**
 * The player's rows are set beside those of the others, and the detectors see only his own table.
 * Their findings are filtered by ownHabits, while lineInsights takes all tables and compares for
 * itself.
 */
function tell(who: Who, rowsOf: Case[1]): string[] {
  const tables = besideOthers(rowsOf(figuresOf(who)), rowsOf(figuresOf('others')));
  const { own } = tables[0]!;
  const findings = [...DOSSIER_DETECTORS.flatMap(detect => detect(own) ?? []), ...evaluateCorrelationPatterns(own)];
  const leaks = own.lineData ? lineInsights(own.lineData, tables) : [];
  return [...ownHabits(findings, tables), ...leaks].map(({ key }) => key);
}

test.each(COMPARED)('%s is told of who has it, not of who plays as the others or does it less', (key, rowsOf) => {
  // Keys may go on after the part given in the case, so the beginning is enough.
  const isTold = (who: Who) => tell(who, rowsOf).some(told => told.startsWith(key));
  expect([isTold('has'), isTold('others'), isTold('opposite')]).toEqual([true, false, false]);
});
