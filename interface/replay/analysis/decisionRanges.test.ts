/*
 * Checks how a solver snapshot becomes two range grids, and how a flagged decision becomes a
 * sentence. One fixture solve on the flop feeds the range tests, and small changes to it lead to
 * the statuses without grids. The texts of `mistakeAt` are compared whole, so wording and rounding
 * are both fixed here.
 */
import { expect, test } from 'vitest';
import type { DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import type { HandAnalysisRecord } from '../hand/handAnalysis';
import { readDecisionRanges } from './decisionRanges';
import { mistakeAt } from './mistakeAt';

const solver: DecisionSolver = {
  nextToAct: 'ip',
  positions: { ip: 'btn' },
  board: ['AH', 'Ad', '7c'],
  pot: 6,
  heroRange: {
    categories: [
      {
        hands: ['AA', 'AKs'],
        comboCount: 3, // the aces on the board leave 1 combo of AA and 2 of AKs
        frequency: 3,
        strategyActions: [
          { action: 'Bet 2.50 BB', frequency: 3 },
          { action: 'Check', frequency: 1 },
        ],
      },
      { hands: ['KK'], comboCount: 6, frequency: 3 },
    ],
  },
  villainRange: { categories: [{ hands: ['77', 'KK'], comboCount: 8, frequency: 4 }], totalCombos: 40 },
};
/**
 * `change` is spread last, so a case can replace the street or take the solve away.
 */
const flop = (change: Partial<DecisionSnapshot> = {}): DecisionSnapshot => ({ street: 'FLOP', solver, ...change });

test('a range told by groups is spread over its hands', () => {
  const ranges = readDecisionRanges(flop());
  if (ranges.status !== 'ready') throw new Error(ranges.status);
  const { actor, other } = ranges;
  expect([actor.seat, other.seat, actor.menu, other.menu]).toEqual(['BTN', 'OOP', ['Bet 2.5bb', 'Check'], []]);
  // A weight is frequency over combos: 3 of 3 for the group of AA and AKs, 3 of 6 for KK. The
  // group's 3 to 1 split gives both of its hands the mix 0.75 and 0.25.
  expect(actor.classes).toEqual({
    AA: { weight: 1, combos: 1, mix: [0.75, 0.25] },
    AKs: { weight: 1, combos: 2, mix: [0.75, 0.25] },
    KK: { weight: 0.5, combos: 6, mix: null },
  });
  // AA and AKs weigh 3 combos and KK another 3, so betting has 0.75 * 3 / 6 = 0.375.
  expect(actor.shareOfRange).toEqual([0.375, 0.125]); // half of the range tells no strategy
  expect([actor.combos, other.combos]).toEqual([9, 40]);
  // 3 combos of 77 and 6 of KK are left for a group of 8.
  expect(other.classes['77']!.combos + other.classes.KK!.combos).toBeCloseTo(8);
});

test.each<[string, DecisionSnapshot | null, string]>([
  ['no decision', null, 'missing'],
  ['before the flop', flop({ street: 'preflop' }), 'preflop'],
  ['the solve is on its way', flop({ solver: null, solverRef: {} }), 'loading'],
  ['one side is missing', flop({ solver: { ...solver, villainRange: {} }, hasSolverData: true }), 'missing'],
])('%s', (_name, snapshot, status) => expect(readDecisionRanges(snapshot).status).toBe(status));

// The second case has three traps: the first mistake names no best action and is passed over, the
// inaccuracy gives way to a mistake, and the played 7.25 BB replaces the 90 chips of the id.
test.each<[string, HandAnalysisRecord, string | undefined]>([
  [
    'an inaccuracy',
    { inaccuracies: [{ snapshotIndex: 0, playedActionId: 'C', bestActionId: 'B 66', evLoss: 0.456 }] },
    'You played Call. The solver mostly prefers Bet 6.6 BB. It gives up 0.46 BB.',
  ],
  [
    'a mistake counts more, and sizes follow the solve',
    {
      snapshots: [{ solverRef: { bbSizeChips: 100 } }],
      inaccuracies: [{ snapshotIndex: 0, bestActionId: 'X' }],
      mistakes: [
        { snapshotIndex: 0, playedActionId: 'X' },
        { snapshotIndex: 0, playedActionId: 'Q 90', bestActionId: 'R 250', sizeSubstitution: { played: 7.25 } },
      ],
    },
    'You played Bet 7.3 BB. The solver prefers Raise 2.5 BB.',
  ],
  ['another decision', { mistakes: [{ snapshotIndex: 1, bestActionId: 'X' }] }, undefined],
])('what the solver says of %s', (_name, analysis, text) => expect(mistakeAt(analysis, 0)?.text).toBe(text));
