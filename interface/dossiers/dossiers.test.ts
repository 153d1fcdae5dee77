/*
 * Pins down the pure functions behind the case file and the profile, without rendering any
 * component. Most cases sit exactly on a bound or just beside it, so that a changed comparison
 * sign shows up. Rows, slices and metrics are built with only the fields that a case needs and
 * cast to the full type. The tests share no changing state and can run in any order.
 */
import { describe, expect, test } from 'vitest';
import type { PopulationStats } from '../../bridge/requests';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { InsightEvidence, InsightSlice } from '../../insights/findings/finding';
import { buildStatThresholdInsights } from '../../insights/opponents/statThresholds';
import { insightBoardExamples } from './case/boardExamples';
import { caseNumberOf } from './case/caseNumber';
import { dossierPopulation } from './case/dossierPopulation';
import { identikitView } from './case/identikit.view';
import { keyStats } from './case/keyStats.view';
import { rapSheet, severityOfStat } from './case/rapSheet';
import { aggressionPlace } from './profile/aggression.view';
import { exploitTips } from './profile/exploitTips';
import { detailAfterLead, emphasizedRuns, parseInsightNarrative, streetChain } from './profile/narrative';
import { rangeCellIntensity } from './profile/observedRange';
import { figureOf } from './profile/PatternCard';
import { profileFigures } from './profile/profileFigures';
import { classifyStatBand } from './profile/statBands';

/**
 * Columns that are neither listed here nor passed in are undefined, not null, in spite of the
 * cast.
 */
const player = (stats: Partial<PlayerStatsRow>) =>
  ({
    vpip_pct: null,
    pfr_pct: null,
    three_bet_pct: null,
    bb_per_100: null,
    total_hands: 0,
    ...stats,
  }) as PlayerStatsRow;

describe('the case file', () => {
  // Each step multiplies by 31, adds a UTF-16 unit and keeps 16 bits: "AB" is 65 * 31 + 66 = 2081.
  // The last name is one character but two units, 55349 and 56632, which give 1772451 and, cut to
  // 16 bits, 2979. An empty name never enters the loop and stays 0.
  test.each([
    ['A', 'PS-0065'],
    ['AB', 'PS-2081'],
    ['Hero', 'PS-17434'],
    ['', 'PS-0000'],
    ['\u{1D538}', 'PS-2979'],
  ])('"%s" has the number %s', (name, number) => {
    expect(caseNumberOf(name)).toBe(number);
  });

  // The values lie on the bounds, where the comparisons are strict: 30 is not yet very loose, 24
  // not yet loose, 25 not yet aggro and 10 not yet wide. A missing figure keeps the average but
  // loses its word.
  test.each([
    ['vpip_pct', 30, 'vs avg 26 · loose'],
    ['vpip_pct', 24, 'vs avg 26 · normal'],
    ['vpip_pct', null, 'vs avg 26'],
    ['pfr_pct', 25, 'vs avg 19 · active'],
    ['three_bet_pct', 10, 'normal range'],
    ['total_hands', 199, '199 hands · noisy sample'],
    ['total_hands', 200, '200 hands · reliable'],
  ])('%s of %s reads "%s"', (column, value, trend) => {
    // The computed column comes last, so the rows about total_hands replace the 100.
    expect(keyStats(player({ total_hands: 100, [column]: value }), null).map(stat => stat.trend)).toContain(trend);
  });

  test('a result of nothing is told as won, and without hands together there is none', () => {
    // The last of the five places holds either the result or the number of hands, hence at(-1).
    const even = keyStats(player({}), { hands_played: 3, hero_result_bb_x100: 0 }).at(-1);
    expect(even).toMatchObject({ label: 'Your Result', value: '+0', trend: '3h vs you · winning' });
    expect(keyStats(player({}), { hands_played: 0, hero_result_bb_x100: 0 }).at(-1)!.label).toBe('Hands');
  });

  test('nobody is called loose who mostly plays heads-up', () => {
    const headsUp = player({ vpip_pct: 68, pfr_pct: 50, three_bet_pct: 18, total_hands: 100, hands_heads_up: 60 });
    const trendsOf = (stats: { trend?: string }[]) => stats.slice(0, 3).map(({ trend }) => trend);
    // A trend left out is undefined here but an empty text in the profile's figures, and the
    // averages they quote differ too.
    expect(trendsOf(keyStats(headsUp, null))).toEqual(['vs avg 26', 'vs avg 19', undefined]);
    expect(trendsOf(profileFigures(headsUp, null))).toEqual(['vs avg 24', 'vs avg 18', '']);
  });

  test('others are the measure once ten of them are known', () => {
    // Just one average is given, and the spread of pfr_pct is zero, so that the fallbacks for
    // single statistics are reached as well.
    const measured = (sampleSize: number): PopulationStats => ({
      avg: { vpip_pct: 31 },
      stddev: { vpip_pct: 0.3, pfr_pct: 0 },
      sampleSize,
    });
    // One player short, the measured 31 is ignored altogether.
    expect(dossierPopulation(measured(9))).toMatchObject({ stats: { vpip_pct: { avg: 26 } }, measured: null });
    // Twice the deviation of 0.3 is 0.6, which is raised to the least range of 1. A deviation of 0
    // says nothing about spread, so pfr_pct keeps its general range of 20, and its general average
    // of 19 because none was measured.
    expect(dossierPopulation(measured(10))).toMatchObject({
      stats: { vpip_pct: { avg: 31, range: 1 }, pfr_pct: { avg: 19, range: 20 } },
      measured: { sampleSize: 10 },
    });
  });

  test('half of the range is still normal', () => {
    const baseline = { avg: 2, range: 2, isFactor: true };
    // The difference of 1 is exactly half of the range, and only more than that counts as far. The
    // bar is filled by 1 / 2 of 47, which is 23.5.
    expect(identikitView(3, baseline)).toEqual({ shown: '3.0x', deviation: '+1.0x', fillPct: 23.5, side: 'normal' });
    // The sign is the true minus character, not a hyphen, so a retyped expectation would fail.
    expect(identikitView(0.9, baseline)).toMatchObject({ deviation: '−1.1x', side: 'low' });
    expect(identikitView(2, baseline)).toMatchObject({ deviation: '+0.0x', fillPct: 0 });
  });

  test('a figure on a bound belongs to the worse side', () => {
    const range = [15, 20, 28, 35] as [number, number, number, number];
    // Of these values just 27 lies strictly between the inner bounds 20 and 28. Both 20 and 28
    // already count as high, both 15 and 35 as critical.
    expect([35, 28, 27, 20, 15].map(value => severityOfStat({ value, range }))).toEqual([
      'critical',
      'high',
      'med',
      'high',
      'critical',
    ]);
    // The profile sorts by the same bounds but keeps low and high apart.
    expect([15, 15.5, 20.1, 28, 35].map(value => classifyStatBand(value, range))).toEqual([
      'extreme-low',
      'low',
      'normal',
      'high',
      'extreme-high',
    ]);
  });

  test('what the others do as much is no offense, once they are measured', () => {
    // Two figures are high and WTSD is low, so both directions of the comparison with the others
    // are covered.
    const insights = buildStatThresholdInsights({ total_hands: 900, vpip_pct: 36, pfr_pct: 23, wtsd_pct: 19 });
    const avg = { vpip_pct: 38, pfr_pct: 20, wtsd_pct: 18 };
    const labels = (population: PopulationStats | null) =>
      rapSheet(insights, population).map(({ stat, severity }) => `${stat!.label} ${severity}`);
    // Equal severities keep their order, preflop before postflop, because the sort is stable.
    expect(labels(null)).toEqual(['VPIP critical', 'PFR high', 'WTSD high']);
    // VPIP goes because 36 is not above the usual 38, and WTSD because 19 is not below 18. PFR
    // stays, since 23 is above 20.
    expect(labels({ avg, stddev: {}, sampleSize: 10 })).toEqual(['PFR high']);
  });

  test('boards are shown in one order, with what he does there', () => {
    const slice = (bucketLabel: string, value: number) =>
      ({ bucketLabel, metrics: [{ key: 'fold_pct', value }] }) as InsightSlice;
    // The two labels differ in case on purpose of the lookup, which compares them in lower case.
    const evidence = { supportingSlices: [slice('Monotone', 71.6)], counterSlices: [slice('ace-high', 20)] };
    const shown = insightBoardExamples(
      'Overfolds on paired, monotone and ace-high boards',
      evidence as InsightEvidence,
    );
    // The order is that of the table of examples, not of the sentence. Paired is named first in
    // the text but stands last in the table, so the limit of two cuts it off. 71.6 is rounded to
    // 72.
    expect(shown.map(({ label, behavior, isWeak }) => [label, behavior, isWeak])).toEqual([
      ['Ace-high', 'Folds 20%', false],
      ['Monotone', 'Folds 72%', true],
    ]);
  });
});

describe('the profile', () => {
  test('a missing figure has no word', () => {
    // The missing rate is written as +0.0 here, while the other missing figures get a dash.
    expect(profileFigures(player({}), null).map(({ value, trend }) => [value, trend])).toEqual([
      ['—', 'vs avg 24'],
      ['—', 'vs avg 18'],
      ['—', ''],
      ['+0.0', 'sample 0 · noisy'],
      ['—', 'no h2h data'],
    ]);
  });

  // Word and tone have bounds of their own: at 2 the word is already Aggro while the tone is still
  // neutral.
  test.each([
    [1.39, 'Passive', 'passive'],
    [1.4, 'Neutral', 'neutral'],
    [2, 'Aggro', 'neutral'],
    [2.6, 'Aggro', 'aggressive'],
    [3, 'Very Aggro', 'aggressive'],
  ])('an aggression of %s is "%s"', (factor, word, tone) => {
    expect(aggressionPlace(factor, [factor])).toMatchObject({ word, tone });
  });

  test('the most aggressive street stretches the scale', () => {
    // The null stands for a street without a factor and must not upset the scale of the others.
    expect(aggressionPlace(10, [1, null, 10])!.leftPct).toBe(90);
    expect(aggressionPlace(0, [0, 1])!.leftPct).toBe(25);
    expect(aggressionPlace(null, [1])).toBeNull();
  });

  test('tips are about his kind, but for those that his own tendencies deny', () => {
    const tipsFor = (figures: Partial<PlayerStatsRow>) =>
      exploitTips('TAG', buildStatThresholdInsights({ total_hands: 900, ...figures }));
    const all = [
      'Steal their blinds — they fold too much',
      'Respect their raises — they have it',
      'Attack their c-bet/fold tendencies',
    ];
    expect(tipsFor({ fold_to_steal_pct: 60, fold_to_cbet_pct: 35 })).toEqual(all);
    // Folding to a c-bet 34 % of the time takes away the third tip, which 35 still left in place.
    // Folding to steals more often, at 80, agrees with the first tip and so removes nothing.
    expect(tipsFor({ fold_to_steal_pct: 80, fold_to_cbet_pct: 34 })).toEqual(all.slice(0, 2));
  });

  test('a narrative is cut into what to read first and the rest', () => {
    const text = 'They fold 62% flop and 55% turn — bluff them (based on 40 single-raised pots).';
    // Without a heading the lead is taken from the text itself, up to the dash, and the bracketed
    // sample becomes the qualifier.
    const parts = parseInsightNarrative(text, '');
    expect(parts).toEqual({
      lead: 'They fold 62% flop and 55% turn',
      detail: 'bluff them',
      heroStat: null,
      qualifier: 'based on 40 single-raised pots',
    });
    const headed = parseInsightNarrative(text, 'They fold!');
    // With a heading the first percentage becomes the big figure, and what follows the lead starts
    // with a capital.
    expect([headed.heroStat, detailAfterLead(headed)]).toEqual(['62', 'Bluff them']);
    const advised = "They call too wide. Size up — they won't fold.";
    expect(detailAfterLead(parseInsightNarrative(advised, 'They call too wide'))).toBe("Size up — they won't fold.");
    // This heading does not match how the text begins, so nothing may be cut from it.
    expect(detailAfterLead(parseInsightNarrative(advised, 'Calls too wide'))).toBe(advised);
    // The detail of a headed narrative still holds the opening figures, otherwise no streets could
    // be found in it.
    expect(streetChain(headed.detail)).toEqual([
      { pct: '62%', street: 'Flop' },
      { pct: '55%', street: 'Turn' },
    ]);
    expect(emphasizedRuns('Lost -4.5 BB in 12% of pots').map(({ kind }) => kind)).toEqual([
      'plain',
      'lost',
      'plain',
      'pct',
      'plain',
    ]);
  });

  test('results are told in the text alone', () => {
    const metric = (displayValue: string, baselineDisplay?: string) => ({
      evidence: { primaryMetric: { displayValue, baselineDisplay } } as InsightEvidence,
    });
    expect(figureOf(metric('62%', '45%'), null)).toBe('62% vs 45%');
    // An amount in BB yields no figure, whatever the second argument says.
    expect(figureOf(metric('1.8 BB'), '40')).toBeNull();
  });

  test('the hand that was seen most shines brightest', () => {
    const row = (handLabel: string, rfi: number) => ({ handLabel, rfi, total: 9, threeBet: 0, coldCall: 0, limp: 0 });
    const cells = rangeCellIntensity([row('AA', 4), row('72o', 1), row('KK', 0)], 'rfi');
    // Brightness is relative to the highest count of the chosen action, here 4, and not to the
    // total, which is 9 in every row. A hand with a count of 0 gets no entry at all.
    expect([...cells]).toEqual([
      ['AA', { opacity: 1, count: 4 }],
      ['72o', { opacity: 0.3625, count: 1 }],
    ]);
  });
});
