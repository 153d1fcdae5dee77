/*
 * Checks the figures, texts and shading of the spots with small hand-made rows and analytics. The
 * helpers fill in what a test doesn't care about, and texts runs the insights for a spot from
 * DECISION_SPOTS and keeps only their wording. As the spots and their bands are the program's own
 * data, a change there can break expectations here too.
 */
import { expect, test } from 'vitest';
import type { HeroRangeRow, HeroSpotAnalytics } from '../../bridge/requests';
import { DECISION_SPOTS, defaultSpotActionFilter } from '../../insights/spots/decisionSpots';
import { observedRange } from './observedRange';
import { rangeShape } from './rangeShape';
import { tilesOf } from './SpotAnalyticsBlock';
import { spotBenchmarkInsights } from './spotBenchmarks';
import { formatSpotBb, formatSpotPct } from './spotFigures';
import { spotIcon } from './spotIcon';

/**
 * The total of 1 keeps a row without any action from counting as no data, which would silence the
 * insights.
 */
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
  // spotIcon falls back for names it lacks, so a spot whose icon equals that of 'unknown' has a
  // name missing from the map.
  expect(DECISION_SPOTS.filter(({ icon }) => spotIcon(icon) === spotIcon('unknown'))).toEqual([]);
  expect([[4, 5, 6], [5, 6], [6], [3], [2], [1], []].map(defaultSpotActionFilter)).toEqual([
    'bet',
    'raise',
    'jam',
    'call',
    'check',
    'fold',
    'raise',
  ]);
});

test('a hand shines by how often each of its combos was seen', () => {
  // AA has 6 combos, AKo and 72o have 12 each, so the rates are 1, 1 and 1/4, and the last opacity
  // is 0.15 + 0.2125 = 0.3625. KK was only folded and gets no cell.
  const rows = [row('AA', { raise: 6 }), row('AKo', { raise: 12 }), row('72o', { raise: 3 }), row('KK', { fold: 9 })];
  const { cells } = observedRange(rows, 'raise');
  expect([...cells]).toEqual([
    ['AA', { count: 6, opacity: 1 }],
    ['AKo', { count: 12, opacity: 1 }],
    ['72o', { count: 3, opacity: 0.15 + 0.85 / 4 }],
  ]);
  expect(observedRange([row('KK', { fold: 9 })], 'call').action).toBe('fold');
});

test.each([
  ['AKs', 'Polar'],
  ['AQo', 'Linear'],
  ['72o', 'Mixed'],
])('a range of %s is called %s', (hand, name) => {
  expect(rangeShape([row(hand, { raise: 5 })], ({ raise }) => raise)?.name).toBe(name);
});

test('the shape is that of the hands with which he took the line, not of all that he was dealt', () => {
  // If the 900 folded AQo were counted, the range would be linear.
  const rows = [row('AKs', { raise: 3 }), row('AQo', { fold: 900 })];
  expect(rangeShape(rows, ({ raise }) => raise)!.name).toBe('Polar');
  expect(rangeShape(rows, ({ jam }) => jam)).toBeNull();
});

const texts = (slug: string, found: HeroSpotAnalytics) =>
  spotBenchmarkInsights(found, [row('AA', {})], spotOf(slug)).map(({ text }) => text);

// Several cases stand on either side of a limit: a high frequency speaks at 25 opportunities but
// not at 19, a low one at 40 but not at 39. Two players are no usual table, and a negative total
// silences a win rate of 55%.
test.each<[string, object, RegExp[]]>([
  ['rfi', { opps: 25, frequency: 53 }, [/well above typical range/]],
  ['rfi', { opps: 19, frequency: 53 }, []],
  ['rfi', { opps: 25, frequency: 53, players: 2 }, []],
  ['rfi', { opps: 40, frequency: 13 }, [/notably tight/]],
  ['rfi', { opps: 39, frequency: 13 }, []],
  ['four_bet', { frequency: 12 }, []],
  [
    'blind_defense_call',
    { frequency: 70, threeBetAgainstPct: 20, wonWhenSawFlopPct: 25 },
    [/well above/, /^Opponents 3-bet you 20%/, /^Only winning 25%/],
  ],
  ['blind_defense_call', { frequency: 15, wonWhenSawFlopPct: 55, totalResultBb: 90 }, [/^Winning 55%/]],
  ['blind_defense_call', { frequency: 15, wonWhenSawFlopPct: 55, totalResultBb: -90 }, []],
])('%s with %o', (slug, more, expected) => {
  const found = texts(slug, analytics('preflop', { threeBetAgainstPct: null, wonWhenSawFlopPct: null, ...more }));
  expect(found).toEqual(expected.map(text => expect.stringMatching(text)));
});

test('rules about folding are silent where calls are counted', () => {
  const sized = (small: number, large: number) =>
    analytics('defender_action', {
      byFacingSize: [
        { bucketId: 1, label: 'Small', opps: 20, foldPct: small },
        { bucketId: 3, label: 'Large', opps: 20, foldPct: large },
      ],
      byPosition: [
        { posId: 10, opps: 20, foldPct: 70 },
        { posId: 1, opps: 20, foldPct: 50 },
      ],
    });
  expect(texts('fold_to_river_bet', sized(45, 80))).toEqual([
    'Fold rate swings 35% between sizings (Small: 45% → Large: 80%)',
    'You fold 70% from BB — even to small sizes (Small: 45%)',
  ]);
  // The swing is still above 25, but 30% to small bets is too little for the second rule, despite
  // the 70% from BB.
  expect(texts('fold_to_river_bet', sized(30, 60))).toEqual([expect.stringMatching('swings 30%')]);
  expect(texts('call_river_bet', sized(45, 80))).toEqual([]);
});

test('who folds too little plays too many hands', () => {
  // Both are frequencies of folding, so 80 reads as tight and 15 as loose. The 200 opportunities
  // are enough for the low side, which asks for more of them.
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
  // A loss of 0.004 rounds to zero and must then lose its minus sign.
  expect([
    formatSpotBb(12.5),
    formatSpotBb(-0.451),
    formatSpotBb(-0.004),
    formatSpotPct(54.32),
    formatSpotPct(null),
  ]).toEqual(['+12.50BB', '-0.45BB', '0.00BB', '54.3%', '—']);
});
