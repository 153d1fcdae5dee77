import { expect, test } from 'vitest';
import { type InsightEvidence, parseInsightKey, synthesizeVerdict } from './verdict';

test.each([
  ['line-barrel-20:4>52:3', { linePrefix: '20:4>52:3' }],
  ['line-Barrel-20:4', null],
  ['line-barrel', null],
  ['board-52', { spotTypeId: 52 }],
  ['board-texture-3', null],
  ['base-facing-cbet-22', { spotTypeId: 22 }],
  ['base-22', { spotTypeId: 22 }],
  ['base-cbet22', null],
  ['cross-overfold', 'all'],
  ['overfold-22', null],
])('the key %s means %o', (key, target) => {
  expect(parseInsightKey(key)).toEqual(target);
});

const clear: InsightEvidence = {
  opps: 40,
  outlierShare: 0.1,
  winsorGapBb: 0,
  boards: [],
  positions: [],
  lines: [],
  spot: { display_name: 'Double Barrel Opportunity (HU)', street: 'TURN' },
};
const boards = (spreadBb: number, opps = 10): Partial<InsightEvidence> => ({
  boards: [
    { tier: 'QJT', opps, avgBb: -4 },
    { tier: 'A', opps: 9, avgBb: 0 },
    { tier: 'low', opps: 9, avgBb: spreadBb - 4 },
  ],
});
const lines = (opps: number, avgBb: number, others = 20): Partial<InsightEvidence> => ({
  lines: [
    { linePrefix: '1:5>20:4', opps, avgBb },
    { linePrefix: '2:3>22:3', opps: others, avgBb: 1 },
  ],
});
const positions = [
  { label: 'SB', opps: 9, avgBb: -2 },
  { label: 'BTN', opps: 30, avgBb: 1 },
];
const DAMAGE = 'Most of the damage comes from when you open-raise then c-bet';

test.each<[string, Partial<InsightEvidence>, string, string]>([
  ['leak', { opps: 14, outlierShare: 1, ...boards(9) }, 'Very early days', 'insufficient'],
  ['leak', { opps: 15, outlierShare: 0.41 }, 'A few big pots are doing most of the damage', 'noisy'],
  ['strength', { outlierShare: 0.41 }, 'A couple of big pots', 'noisy'],
  ['tendency', { outlierShare: 0.41 }, 'A handful of big pots are skewing', 'noisy'],
  ['strength', lines(15, -0.6), `${DAMAGE} and then double barrel on the turn.`, 'solid'],
  ['leak', { ...lines(14, -0.6), spot: undefined }, `${DAMAGE}.`, 'noisy'],
  ['leak', { ...lines(15, -0.5), ...boards(3) }, 'It hits hardest on broadway boards.', 'solid'],
  ['leak', { ...lines(30, -9, 70), ...boards(3, 9) }, 'It hits hardest on broadway boards.', 'noisy'],
  ['leak', { ...boards(2.9), positions }, 'Particularly from the SB.', 'noisy'],
  ['strength', { ...boards(3), positions }, 'This is a genuine strength', 'solid'],
  ['leak', { outlierShare: 0.15 }, 'Still developing', 'noisy'],
  ['leak', {}, "This isn't just bad luck", 'solid'],
  ['tendency', { opps: 39 }, 'Still developing', 'noisy'],
])('a %s with %o: %s', (kind, evidence, verdict, confidence) => {
  expect(synthesizeVerdict(kind, { ...clear, ...evidence })).toMatchObject({
    verdict: expect.stringContaining(verdict),
    confidence,
  });
});

test.each([
  ['C-Bet Opportunity (MW)', 'FLOP', 'c-bet multiway on the flop'],
  ['Facing an Open Raise', 'PREFLOP', 'face a open raise on the preflop'],
  ['Facing C-Bet (HU)', 'FLOP', 'face c-bet on the flop'],
] as const)('the spot "%s" is told as "%s, %s"', (display_name, street, phrase) => {
  const evidence = { ...clear, ...lines(20, -3), spot: { display_name, street } };
  expect(synthesizeVerdict('leak', evidence).verdict).toBe(`${DAMAGE} and then ${phrase}.`);
});
