import { describe, expect, test } from 'vitest';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import type { InsightEvidence, InsightSlice } from '../../insights/findings/finding';
import type { PlayerArchetype } from '../../insights/opponents/archetype';
import { readStreets } from '../../insights/opponents/dossierInsights';
import { PLAYERS_IN_GENERAL } from '../../insights/opponents/population';
import { buildStatThresholdInsights } from '../../insights/opponents/statThresholds';
import { besideOthers } from '../../testing/spotRows';
import { insightBoardExamples } from './case/boardExamples';
import { caseNumberOf } from './case/caseNumber';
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

const player = (stats: Partial<PlayerStatsRow>) =>
  ({
    vpip_pct: null,
    pfr_pct: null,
    three_bet_pct: null,
    bb_per_100: null,
    total_hands: 0,
    ...stats,
  }) as PlayerStatsRow;

const GENERAL = PLAYERS_IN_GENERAL;

describe('the case file', () => {
  test.each([
    ['A', 'PS-0065'],
    ['AB', 'PS-2081'],
    ['Hero', 'PS-17434'],
    ['', 'PS-0000'],
    ['\u{1D538}', 'PS-2979'],
  ])('"%s" has the number %s', (name, number) => {
    expect(caseNumberOf(name)).toBe(number);
  });

  test.each([
    ['vpip_pct', 38, 'vs avg 26 · loose'],
    ['vpip_pct', 29, 'vs avg 26 · normal'],
    ['vpip_pct', null, 'vs avg 26'],
    ['pfr_pct', 21, 'vs avg 19 · normal'],
    ['three_bet_pct', 2, 'narrow range'],
    ['total_hands', 20_000, '20,000 hands · noisy sample'],
  ])('%s of %s reads "%s"', (column, value, trend) => {
    expect(keyStats(player({ [column]: value }), null, GENERAL).map(stat => stat.trend)).toContain(trend);
  });

  test('a result of nothing is told as won, and without hands together there is none', () => {
    const even = keyStats(player({}), { hands_played: 3, hero_result_bb_x100: 0 }, GENERAL).at(-1);
    expect(even).toMatchObject({ label: 'Your Result', value: '+0', trend: 'in 3 pots' });
    expect(keyStats(player({}), { hands_played: 0, hero_result_bb_x100: 0 }, GENERAL).at(-1)!.label).toBe('Hands');
  });

  test('a bar shows how far a figure lies from the average', () => {
    const baseline = { avg: 2, range: 2, isFactor: true };
    expect(identikitView(3, baseline)).toEqual({ shown: '3.0x', deviation: '+1.0x', fillPct: 23.5 });
  });

  test('a figure on a bound belongs to the worse side', () => {
    const range = [15, 20, 28, 35] as [number, number, number, number];
    expect([35, 28, 27, 20, 15].map(value => severityOfStat({ value, range }))).toEqual([
      'critical',
      'high',
      'med',
      'high',
      'critical',
    ]);
    expect([15, 15.5, 20.1, 28, 35].map(value => classifyStatBand(value, range))).toEqual([
      'extreme-low',
      'low',
      'normal',
      'high',
      'extreme-high',
    ]);
  });

  test('what the others do as much is no offense, once they are measured', () => {
    const insights = buildStatThresholdInsights({ total_hands: 900, vpip_pct: 36, pfr_pct: 23, wtsd_pct: 19 });
    const usual = GENERAL.stats!;
    const stats = { ...usual, vpip_pct: { ...usual.vpip_pct, avg: 38 }, wtsd_pct: { ...usual.wtsd_pct, avg: 18 } };
    const labels = (sampleSize: number | null) =>
      rapSheet(insights, { stats, sampleSize }).map(({ stat, severity }) => `${stat!.label} ${severity}`);
    expect(labels(null)).toEqual(['VPIP critical', 'PFR high', 'WTSD high']);
    expect(labels(10)).toEqual(['PFR high']);
  });

  test('boards are shown in one order, with what he does there', () => {
    const slice = (bucketLabel: string, value: number) =>
      ({ bucketLabel, metrics: [{ key: 'fold_pct', value }] }) as InsightSlice;
    const evidence = { supportingSlices: [slice('Monotone', 71.6)], counterSlices: [slice('ace-high', 20)] };
    const shown = insightBoardExamples(
      'Overfolds on paired, monotone and ace-high boards',
      evidence as InsightEvidence,
    );
    expect(shown.map(({ label, behavior, isWeak }) => [label, behavior, isWeak])).toEqual([
      ['Ace-high', 'Folds 20%', false],
      ['Monotone', 'Folds 72%', true],
    ]);
  });
});

describe('the profile', () => {
  test('a missing figure has no word', () => {
    expect(profileFigures(player({}), null, GENERAL).map(({ value, trend }) => [value, trend])).toEqual([
      ['—', 'vs avg 26'],
      ['—', 'vs avg 19'],
      ['—', ''],
      ['+0.0', '0 hands · noisy sample'],
      ['—', 'no h2h data'],
    ]);
  });

  // Players in general bet and raise 2.8 times for each call.
  test.each([
    ['no call', 9, 0, null],
    ['few', 1, 100, { word: 'Passive', side: 'low', leftPct: expect.closeTo(15.125) }],
    ['as many as others', 250, 100, { word: 'Neutral' }],
    ['many', 500, 100, { word: 'Very Aggro', side: 'high' }],
    ['many for one call', 5, 1, { word: null }],
  ])('%s bets and raises', (_name, betsAndRaises, calls, place) => {
    const street = {
      street: 'Turn',
      totalActions: 600,
      betsAndRaises,
      calls,
      aggressionFactor: calls ? betsAndRaises / calls : null,
    };
    const others = { street: 'Turn', totalActions: 9000, betsAndRaises: 2800, calls: 1000, aggressionFactor: 2.8 };
    const tables = besideOthers({ streetAggression: [street] }, { streetAggression: [others] });
    const found = aggressionPlace(street, [street], readStreets(tables[0]!.own, tables));
    if (place) expect(found).toMatchObject(place);
    else expect(found).toBeNull();
  });

  // Others raise 16 of 100 hands, and call 8.
  test.each([
    ['a maniac', 24, 24, undefined],
    ['a caller', 7, 35, 'low'],
    ['a nit, who calls nothing', 8, 1, undefined],
    ['who raises and raises', 30, 5, 'high'],
  ])('%s before the flop', (_name, raises, calls, side) => {
    const street = (of100Raises: number, of100Calls: number) => ({
      street: 'Preflop',
      totalActions: 500,
      betsAndRaises: of100Raises * 5,
      calls: of100Calls * 5,
      aggressionFactor: of100Raises / of100Calls,
    });
    const tables = besideOthers({ streetAggression: [street(raises, calls)] }, { streetAggression: [street(16, 8)] });
    expect(readStreets(tables[0]!.own, tables)[0]?.side).toBe(side);
  });

  test.each<[PlayerArchetype, Partial<PlayerStatsRow>, told: string, untold?: string]>([
    ['Nit', {}, 'Steal aggressively — they fold everything'],
    [
      'Nit',
      { fold_to_cbet_pct: 25 },
      'Open wider in position against them',
      'Steal aggressively — they fold everything',
    ],
    [
      'TAG',
      { fold_to_steal_pct: 35 },
      'Respect their raises — they have it',
      'Steal their blinds — they fold too much',
    ],
    [
      'TAG',
      { fold_to_cbet_pct: 33, fold_to_cbet_opps: 3 },
      'Respect their raises — they have it',
      'Attack their c-bet/fold tendencies',
    ],
  ])('how to play against a %s with %o', (archetype, figures, told, untold) => {
    const tips = exploitTips(archetype, { total_hands: 900, ...figures }, GENERAL);
    expect(tips).toContain(told);
    expect(tips).not.toContain(untold);
  });

  test('a narrative is cut into what to read first and the rest', () => {
    const text = 'They fold 62% flop and 55% turn — bluff them (based on 40 single-raised pots).';
    const parts = parseInsightNarrative(text, '');
    expect(parts).toEqual({
      lead: 'They fold 62% flop and 55% turn',
      detail: 'bluff them',
      heroStat: null,
      qualifier: 'based on 40 single-raised pots',
    });
    const headed = parseInsightNarrative(text, 'They fold!');
    expect([headed.heroStat, detailAfterLead(headed)]).toEqual(['62', 'Bluff them']);
    const advised = "They call too wide. Size up — they won't fold.";
    expect(detailAfterLead(parseInsightNarrative(advised, 'They call too wide'))).toBe("Size up — they won't fold.");
    expect(detailAfterLead(parseInsightNarrative(advised, 'Calls too wide'))).toBe(advised);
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
    expect(figureOf(metric('1.8 BB'), '40')).toBeNull();
  });

  test('the hand that was seen most shines brightest', () => {
    const row = (handLabel: string, rfi: number) => ({ handLabel, rfi, total: 9, threeBet: 0, coldCall: 0, limp: 0 });
    const cells = rangeCellIntensity([row('AA', 4), row('72o', 1), row('KK', 0)], 'rfi');
    expect([...cells]).toEqual([
      ['AA', { opacity: 1, count: 4 }],
      ['72o', { opacity: 0.3625, count: 1 }],
    ]);
  });
});
