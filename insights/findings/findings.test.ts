/*
 * These tests pin down the figures and words that findings are told with: confidence steps,
 * scores, displayed numbers, names of lines and spots, and the split by position. Most cases sit
 * on both sides of a threshold, so moving a limit by one step breaks a row. The wording cases
 * depend on the label tables in the data files as well as on the code, so a changed label can fail
 * here too.
 */
import { expect, test } from 'vitest';
import { side } from '../../testing/spotRows';
import { positionSplitOf } from './actionRates';
import { buildInsightMetric, insightScore, insightWilsonLower, stabilityConfidence } from './finding';
import { describeLinePrefix, isFacingSpotName, shortSpotLabel } from './spotNames';
import { spotPhraseFromLabel } from './spotPhrases';

// Without a measure of evenness even 1000 decisions stay at "likely", because it defaults to 0.
// With 150 decisions evenness must exceed 0.6, so 0.55 falls back to "likely", while 149 need only
// more than 0.5.
test.each<[opps: number, outliers: number | undefined, consistency: number | undefined, rung: string]>([
  [7, undefined, undefined, 'insufficient'],
  [8, undefined, undefined, 'early'],
  [20, undefined, undefined, 'developing'],
  [40, undefined, undefined, 'likely'],
  [1000, undefined, undefined, 'likely'],
  [150, 0, 0.61, 'established'],
  [150, 0, 0.55, 'likely'],
  [149, 0, 0.51, 'solid'],
  [100, 0.31, 0.9, 'likely'],
])('%d decisions, %f outliers and evenness %f are %s', (opps, outliers, consistency, rung) => {
  expect(stabilityConfidence(opps, outliers, consistency)).toBe(rung);
});

test('a habit weighs more with more hands and on later streets', () => {
  // Seven of eight is 87.5 percent, yet only about 61.7 percent is sure enough to count. No trials
  // must give 0 and not NaN.
  expect([insightWilsonLower(7, 8), insightWilsonLower(6, 8), insightWilsonLower(0, 0)]).toEqual([
    expect.closeTo(0.617, 3),
    expect.closeTo(0.485, 3),
    0,
  ]);
  // 0.2 times the root of 100 is 2, and the river multiplies it by 1.5. A street without a weight
  // of its own counts once.
  expect([insightScore(0.2, 100, 'river'), insightScore(0.2, 100, 'POSTFLOP')]).toEqual([expect.closeTo(3), 2]);
});

test('figures are shown in whole percent, or with one decimal', () => {
  expect(buildInsightMetric('fold_pct', '', 62.5, 8, 45)).toMatchObject({
    displayValue: '63%',
    baselineDisplay: '45%',
  });
  // A null baseline must leave out both baseline fields, not show them as zero.
  expect(buildInsightMetric('af_drop', '', 1.25, 8, null)).toEqual({
    key: 'af_drop',
    label: '',
    value: 1.25,
    displayValue: '1.3',
    opps: 8,
  });
  // Rounded once, -0.04 would read "-0.0".
  expect(buildInsightMetric('avg_result_bb', '', -0.04, 8).displayValue).toBe('0.0');
});

test.each([
  ['20:4>52:3', 'c-bet → call barrel'],
  ['22:3>52:1', 'call c-bet → fold to barrel'],
  ['22:5', 'raise vs c-bet'],
  ['9:3>9:5', 'call → BB defense'],
  ['99:4>20:0', 'spot 99 → ?'],
])('the line %s', (linePrefix, words) => {
  expect(describeLinePrefix(linePrefix)).toBe(words);
});

test.each([
  ['Facing C-Bet (HU)', 'C-Bet', true],
  ['C-Bet Opportunity (MW)', 'C-Bet multiway', false],
  ['Facing an Open Raise', 'Open Raise', true],
  ['Raise First In Opportunity', 'RFI', false],
  ['Check-Raise Opportunity (HU)', 'Check-Raise', true],
  ['Blind Defense Opportunity', 'Blind Defense', true],
])('the spot "%s"', (name, label, isFacing) => {
  expect([shortSpotLabel(name), isFacingSpotName(name)]).toEqual([label, isFacing]);
});

test.each([
  ['C-Bet multiway', 'villain', 'when they c-bet in multiway pots'],
  ['Facing a 3-Bet', 'villain', 'when they face 3-bet'],
  ['Squeeze', 'doing', 'when you play squeeze'],
  ['multiple facing spots', 'facing', 'multiple facing spots'],
  ['Turn Check-Raise', 'facing', 'facing a bet after checking the turn'],
] as const)('the label "%s" for who is %s', (label, mode, phrase) => {
  expect(spotPhraseFromLabel(label, mode)).toBe(phrase);
});

// Four decisions on one side are too few, however wide the gap. With ten on each side, 14 points
// give no split and 15 do.
test.each([
  [4, 100, 70, 10, undefined],
  [10, 10, 70, 56, undefined],
  [10, 10, 70, 55, { ipOpps: 10, oopOpps: 10, ipRate: 70, oopRate: 55 }],
])('%d decisions in position and %d out of it, folding %d%% and %d%%', (ipOpps, oopOpps, ip, oop, ipOopSplit) => {
  const slices = [side({ isIP: true }, ipOpps, { foldPct: ip }), side({}, oopOpps, { foldPct: oop })];
  expect(positionSplitOf(slices, 'fold').ipOopSplit).toEqual(ipOopSplit);
});
