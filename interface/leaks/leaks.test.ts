/*
 * Pins down how card texts are cut into figures, where time windows and confidence tiers begin,
 * and what the tiles say with and without a player.
 */
import { expect, test } from 'vitest';
import type { HeroPlayerStats } from '../../bridge/requests';
import { insightConfidenceTier, sinceDateOf } from '../../insights/hero/timeWindows';
import { dossierPopulation } from '../dossiers/case/dossierPopulation';
import { cutMetric, headlineFigureOf } from './leakFigures';
import { leakStats } from './leakStats';

// A percentage wins even when an amount stands before it. "5 BB" gives null because the pattern
// for amounts needs at least two digits, as "-1.4" has.
test.each([
  ['You lose -1.4 BB and fold 62% of the time', { number: '62', unit: '%' }],
  ['You lose -1.4 BB per spot', { number: '-1.4', unit: 'BB' }],
  ['You lose 5 BB', null],
])('the large figure of "%s"', (text, figure) => {
  expect(headlineFigureOf(text)).toEqual(figure);
});

// Only the first figure is cut off, so "58%" stays in the caption. A leading "<" keeps the number
// behind it.
test.each([
  ['62% call 3-bet → 58% fold', '62%', 'call 3-bet → 58% fold'],
  ['< 5% on 2 streets', '< 5%', 'on 2 streets'],
  ['2.1', '2.1', ''],
])('"%s" is cut behind its first figure', (metric, figure, caption) => {
  expect(cutMetric(metric)).toEqual({ figure, caption });
});

// Seven days before 15:30 on May 10 is May 3, put back to midnight UTC.
test('a time window begins with a day', () => {
  const nowMs = Date.parse('2026-05-10T15:30:00Z');
  expect([0, 2].map(index => sinceDateOf(index, nowMs))).toEqual([
    '2026-05-03T00:00:00.000Z',
    '2000-01-01T00:00:00.000Z',
  ]);
  // 24 and 25, like 99 and 100, lie on either side of a tier's edge.
  expect([24, 25, 99, 100].map(opps => insightConfidenceTier(opps).label)).toEqual([
    'Early Signal',
    'Emerging',
    'Likely Pattern',
    'Established',
  ]);
});

// 30.5 is above 26 + 4 and so "loose"; 14.9 is below 19 - 4 and so "passive". The 3-bet tile has
// no trend, hence "undefined" in the joined text.
test('the tiles compare with the pool, and name the best spot of the time', () => {
  const population = dossierPopulation(null);
  const rated = { rated_hands: 150, rated_game: 'cash', bb_per_100: 0 };
  const player = { total_hands: 180, vpip_pct: 30.5, pfr_pct: 14.9, three_bet_pct: 8, ...rated } as HeroPlayerStats;
  const inWindow = { name: '30d', hands: 90, best: { spotDisplayName: 'Triple Barrel', resultBb: 2.24 } };
  expect(leakStats(player, inWindow, population).map(({ value, trend }) => `${value} ${trend}`)).toEqual([
    '31 vs avg 26 · loose',
    '15 vs avg 19 · passive',
    '8 undefined',
    '+0.0 cash · 150 hands · noisy sample',
    '+2.2 triple barrel · 30d',
  ]);
  // Without a best spot the fifth tile counts hands, and 0 is shown as a dash too.
  expect(leakStats(null, { name: null, hands: 0, best: null }, population).map(({ value }) => value)).toEqual(
    Array(5).fill('—'),
  );
});
