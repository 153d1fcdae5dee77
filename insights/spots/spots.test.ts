/*
 * Checks the search for spots and lines in which players fold more often than a bet needs,
 * together with the formulas beneath it. Expected figures are written out, so a change to the
 * Wilson bound or the street weights shows up here. The line test runs in two stages:
 * findBettingLines picks frequent lines from step counts, and rankHotSpotLines judges them by the
 * answers to their last bets.
 */
import { expect, test } from 'vitest';
import { confidenceLevel, sizeBucketMidpoint, wilsonLowerBound } from './foldRates';
import { findBettingLines, type LineStepCount, miningThresholds, rankHotSpotLines } from './hotSpotLines';
import { type ExploitScanRow, scanPopulationOverfolds } from './overfolds';

/**
 * Base row that the tests below override field by field. 66.667% of 60 decisions is rounded to 40
 * folds, and bucket 2 stands for a bet of 50% of the pot, which breaks even at 50 / 150 = 33.3%.
 */
const facingBarrel: ExploitScanRow = {
  spotTypeId: 52,
  spotLabel: 'TURN_FACING_BARREL_HU',
  displayName: 'Facing Double Barrel (HU)',
  street: 'TURN',
  opps: 60,
  isFacingSpot: true,
  isOpportunitySpot: false,
  isPostflop: true,
  foldPct: 66.667,
  activePct: 0,
  avgResultBb: 0,
  avgPotBb: 8,
  modalSizeBucketId: 2,
};

test('who folds more than a bet needs is worth betting at', () => {
  // The score is 22.795 points of excess × √60 × 1.2 for the turn = 211.88, and the EV is 22.795%
  // of the 8 bb pot.
  expect(scanPopulationOverfolds([facingBarrel])).toEqual([
    {
      spotTypeId: 52,
      spotLabel: 'TURN_FACING_BARREL_HU',
      displayName: 'Facing Double Barrel (HU)',
      street: 'TURN',
      totalOpps: 60,
      foldPct: 66.667,
      avgPotBb: 8,
      category: 'overfold',
      foldPctWilsonLow: expect.closeTo(56.128, 3),
      breakEvenPct: expect.closeTo(33.333, 3),
      foldExcessPct: expect.closeTo(22.795, 3),
      evPerOppBb: expect.closeTo(1.82, 2),
      exploitScore: expect.closeTo(211.88, 2),
      confidenceLevel: 'moderate',
      headline: 'Population overfolds to Facing Double Barrel (HU) (67% vs 33% BE)',
      detail: 'Wilson 90% lower bound: 56.1%. Excess: +22.8pp. EV: +1.82bb/opp (n=60). Average pot: 8.0bb.',
    },
  ]);
});

// A bet of 83.5% of the pot (bucket 3) needs 45.5% folds. The lower bound for 18 folds of 30 is
// about 45.1%, just short, while 24 of 40 gives about 47.0%.
test.each<[string, Partial<ExploitScanRow>, boolean]>([
  ['29 decisions', { opps: 29 }, false],
  ['30 decisions', { opps: 30 }, true],
  ['no bet to face', { isFacingSpot: false }, false],
  ['the usual bet is all-in', { modalSizeBucketId: 6 }, false],
  ['no usual bet', { modalSizeBucketId: null }, false],
  ['60% of 30 may be luck', { opps: 30, foldPct: 60, modalSizeBucketId: 3 }, false],
  ['60% of 40 is not', { opps: 40, foldPct: 60, modalSizeBucketId: 3 }, true],
])('an overfold needs proof: %s', (_name, spot, isFound) => {
  expect(scanPopulationOverfolds([{ ...facingBarrel, ...spot }]).length).toBe(Number(isFound));
});

test('the 15 best spots are told, and the river counts more', () => {
  const spots = Array.from({ length: 20 }, (_, index) => ({
    ...facingBarrel,
    spotTypeId: index,
    opps: 100 + index,
    foldPct: 100,
  }));
  // Scores about 960 with 100 decisions, against 844 for the turn spot with 119, as the weight is
  // 1.5 and not 1.2. Of the 21 spots, the six turn spots with the fewest decisions fall off.
  const river: ExploitScanRow = { ...facingBarrel, spotTypeId: 82, street: 'RIVER', opps: 100, foldPct: 100 };
  const found = scanPopulationOverfolds([...spots, river], { labelPrefix: 'anna' });
  expect(found.map(({ spotTypeId }) => spotTypeId)).toEqual([82, 19, 18, 17, 16, 15, 14, 13, 12, 11, 10, 9, 8, 7, 6]);
  expect(found[0]!.headline).toMatch(/^anna overfolds to /);
  // Five folds of five have a lower bound of about 64.9%, but the default minimum of 30 decisions
  // would drop them first.
  expect(scanPopulationOverfolds([{ ...facingBarrel, opps: 5, foldPct: 100 }], { minTrials: 5 }).length).toBe(1);
});

test('fold rates and bet sizes', () => {
  expect([1, 2, 3, 4, 5, 6, 7, null].map(sizeBucketMidpoint)).toEqual([16.5, 50, 83.5, 125.5, 175, null, null, null]);
  expect([wilsonLowerBound(0, 0), wilsonLowerBound(0, 9)]).toEqual([0, 0]);
  expect([49, 50, 199, 200].map(confidenceLevel)).toEqual(['low', 'moderate', 'moderate', 'high']);
  expect([99_999, 100_000, 1_000_000].map(decisions => miningThresholds(decisions, false).minSupportAbs)).toEqual([
    15, 30, 50,
  ]);
});

test('a line is followed street by street, and its last bet judged', () => {
  const step = (parentPrefix: string, spotTypeId: number, actionId: number, count: number): LineStepCount => ({
    parentPrefix,
    spotTypeId,
    actionId,
    count,
  });
  // A step after the line of 2000 needs max(15, 2% of 2000) = 40, and one after the line of 100
  // needs max(15, 2) = 15.
  const thresholds = { minSupportAbs: 15, minSupportPct: 2, maxDepth: 3, beamWidth: 3, minFoldTrials: 10 };
  const lines = findBettingLines(
    [
      step('1:5>20:4', 50, 4, 100),
      step('1:5', 20, 4, 2000),
      step('1:5', 20, 1, 900),
      step('1:5', 20, 2, 800),
      step('1:5', 21, 4, 700), // the fourth line of its street
      step('1:5>21:4', 51, 4, 600),
      step('1:5>20:1', 50, 4, 600), // nobody bets after a fold
      step('1:5>20:2', 54, 2, 500), // a check asks nothing
      step('1:5>20:4', 50, 6, 40),
      step('1:5>20:4', 50, 5, 39), // below 2% of 2000
      step('1:5>20:4>50:4', 80, 4, 15),
      step('1:5>20:4>50:4', 80, 6, 14),
      step('1:5>4:3>20:4', 50, 4, 900), // begins with two decisions
    ],
    thresholds,
  );
  // Lines of a single step serve as parents and are not returned. The order is by length first,
  // then by count.
  expect(lines.map(({ lineKey }) => lineKey)).toEqual(['1:5>20:4>50:4', '1:5>20:4>50:6', '1:5>20:4>50:4>80:4']);

  // Answers are matched by prefix and spot, not by action, so actions 4 and 6 in spot 50 share
  // this one, while the line ending in spot 80 has none and drops out. Without a size bucket, 66%
  // of the pot is assumed, which breaks even at 66 / 166 = 39.8%.
  const answers = { parentPrefix: '1:5>20:4', spotTypeId: 50, facingSpotTypeId: 52, trials: 60, folds: 40 };
  const found = rankHotSpotLines(lines, [{ ...answers, avgPotBb: 12.5, modalSizeBucketId: null }], thresholds);
  expect(found.map(({ lineKey }) => lineKey)).toEqual(['1:5>20:4>50:4', '1:5>20:4>50:6']);
  expect(found[0]).toEqual({
    steps: [
      { spotTypeId: 20, spotLabel: 'FLOP_CBET_OPP_HU', actionId: 4, actionLabel: 'BET' },
      { spotTypeId: 50, spotLabel: 'TURN_BARREL_OPP_HU', actionId: 4, actionLabel: 'BET' },
    ],
    lineKey: '1:5>20:4>50:4',
    terminalFoldRate: expect.closeTo(66.667, 3),
    terminalFoldRateWilsonLow: expect.closeTo(56.128, 3),
    breakEvenPct: expect.closeTo(39.759, 3),
    foldExcess: expect.closeTo(16.369, 3),
    totalOccurrences: 100,
    terminalTrials: 60,
    exploitScore: expect.closeTo(152.15, 2),
    confidenceLevel: 'moderate',
    headline: 'bet at cbet opp -> bet at barrel opp: 67% fold (40% BE)',
    detail: 'Wilson 90% lower bound: 56.1%. Excess: +16.4pp. Score: 152 (n=60). Avg pot: 12.5bb.',
  });
});
