import { expect, test } from 'vitest';
import type { HeroRangeRow, HeroSpotAnalytics } from '../../bridge/requests';
import { SIZE_BUCKETS } from '../../classification/dimensions';
import { DECISION_SPOTS } from '../../insights/spots/decisionSpots';
import { observedRange } from './observedRange';
import { rangeShape } from './rangeShape';
import { tilesOf } from './SpotAnalyticsBlock';
import { spotBenchmarkInsights } from './spotBenchmarks';
import { formatSpotBb, formatSpotPct } from './spotFigures';
import { spotIcon } from './spotIcon';

const row = (handLabel: string, counts: Partial<HeroRangeRow>): HeroRangeRow => ({
  handLabel,
  total: 1,
  fold: 0,
  check: 0,
  call: 0,
  bet: 0,
  raise: 0,
  jam: 0,
  ...counts,
});
const spotOf = (slug: string) => DECISION_SPOTS.find(spot => spot.slug === slug)!;
const analytics = (kind: string, more: object) =>
  ({
    kind,
    opps: 60,
    actions: 30,
    frequency: 50,
    avgResultBb: 0,
    totalResultBb: 0,
    players: 6,
    ...more,
  }) as HeroSpotAnalytics;

test('a 3-bet from the blinds is one, though its spot is filed elsewhere', () => {
  expect(DECISION_SPOTS).toHaveLength(24);
  expect(spotOf('three_bet').spotTypeIds).toEqual([2, 9]);
  expect(DECISION_SPOTS.filter(({ icon }) => spotIcon(icon) === spotIcon('unknown'))).toEqual([]);
});

test('a hand shines by how often each of its combos was seen', () => {
  const rows = [
    row('AA', { raise: 4, jam: 2 }),
    row('AKo', { raise: 12, call: 5 }),
    row('72o', { jam: 3 }),
    row('KK', { fold: 9 }),
  ];
  const { cells } = observedRange(rows, spotOf('rfi'));
  expect([...cells]).toEqual([
    ['AA', { count: 6, opacity: 1 }],
    ['AKo', { count: 12, opacity: 1 }],
    ['72o', { count: 3, opacity: 0.15 + 0.85 / 4 }],
  ]);
  expect(observedRange([row('KK', { fold: 9 })], spotOf('limp')).otherAction).toBe('Fold');
});

test.each([
  ['AKs', 'Polar'],
  ['AQo', 'Linear'],
  ['72o', 'Mixed'],
])('a range of %s is called %s', (hand, name) => {
  expect(rangeShape([row(hand, { raise: 5 })], ({ raise }) => raise)?.name).toBe(name);
});

test('the shape is that of the hands with which he took the line, not of all that he was dealt', () => {
  const rows = [row('AKs', { raise: 3 }), row('AQo', { fold: 900 })];
  expect(rangeShape(rows, ({ raise }) => raise)!.name).toBe('Polar');
  expect(rangeShape(rows, ({ jam }) => jam)).toBeNull();
});

const texts = (slug: string, found: HeroSpotAnalytics) =>
  spotBenchmarkInsights(found, [row('AA', {})], spotOf(slug)).map(({ text }) => text);

test.each<[string, object, RegExp[]]>([
  ['rfi', { opps: 250, frequency: 53 }, [/well above typical range/]],
  ['rfi', { opps: 25, frequency: 53 }, []],
  ['rfi', { opps: 250, frequency: 53, players: 2 }, []],
  ['rfi', { opps: 400, frequency: 13 }, [/notably tight/]],
  ['rfi', { opps: 40, frequency: 13 }, []],
  [
    'blind_defense_call',
    { frequency: 70, threeBetAgainstPct: 20, wonWhenSawFlopPct: 25, totalResultBb: -90 },
    [/well above/, /^Opponents 3-bet you 20%/, /^Only winning 25%/],
  ],
  ['blind_defense_call', { frequency: 20, wonWhenSawFlopPct: 55, totalResultBb: 90 }, [/^Winning 55%/]],
  ['blind_defense_call', { frequency: 20, wonWhenSawFlopPct: 55, totalResultBb: -90 }, []],
  ['four_bet', { opps: 250, frequency: 14 }, []],
  ['blind_defense_call', { frequency: 20, actions: 4, threeBetAgainstPct: 20, wonWhenSawFlopPct: 25 }, []],
])('%s with %o', (slug, more, expected) => {
  const found = texts(slug, analytics('preflop', { threeBetAgainstPct: null, wonWhenSawFlopPct: null, ...more }));
  expect(found).toEqual(expected.map(text => expect.stringMatching(text)));
});

test('what is said of folding fits its price, and is not said of calls', () => {
  const found = (slug: string, ...folds: number[]) => {
    const byFacingSize = folds.map((foldPct, place) => ({
      ...SIZE_BUCKETS[place]!,
      bucketId: place + 1,
      opps: 60,
      foldPct,
    }));
    return texts(slug, analytics('defender_action', { frequency: 45, byFacingSize, byPosition: [] }));
  };
  const swing = 'Fold rate swings 65% between sizings (Small: 20% → Large: 85%)';
  expect(found('fold_to_river_bet', 20, 50, 85)).toEqual([swing]);
  expect(found('call_river_bet', 20, 50, 85)).toEqual([]);
  // A bet of the pot gets more folds from everybody, and what an all-in costs is not known here.
  expect(found('fold_to_river_bet', 20, 35, 55, 55, 60, 100)).toEqual([]);
  expect(found('fold_to_river_bet', 65, 60, 70)).toEqual(['You fold 65% even to small sizes']);
  expect(found('fold_to_river_bet', 45, 60, 70)).toEqual([]);
});

test('who folds too little plays too many hands', () => {
  const [tight, loose] = [80, 15].map(frequency => {
    const found = analytics('defender_action', { opps: 200, frequency, byFacingSize: [], byPosition: [] });
    return spotBenchmarkInsights(found, [row('AA', {})], spotOf('fold_to_cbet'))[0]!;
  });
  expect(tight).toMatchObject({
    text: expect.stringMatching('well above'),
    detail: expect.stringMatching('A tight range'),
  });
  expect(loose).toMatchObject({
    text: expect.stringMatching('well below'),
    detail: expect.stringMatching('marginal hands'),
  });
});

test('what is not known has no tile', () => {
  const found = analytics('aggressor', { foldElicitedPct: 40, raiseAgainstPct: null, followThroughPct: null });
  expect(tilesOf(found).map(({ label }) => label)).toEqual(['Total', 'Opps', 'Fold elicited']);
});

test('figures', () => {
  expect([
    formatSpotBb(12.5),
    formatSpotBb(-0.451),
    formatSpotBb(-0.004),
    formatSpotPct(54.32),
    formatSpotPct(null),
  ]).toEqual(['+12.50BB', '-0.45BB', '0.00BB', '54.3%', '—']);
});
