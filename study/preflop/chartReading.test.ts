/*
 * Holds the readings of all chart spots against general rules, and a few single hands against
 * exact numbers. `READINGS` is built once, when the module loads, and the tests share it. The
 * messages name the spot, and mostly the hand, since one test runs through many of them.
 */
import { expect, test } from 'vitest';
import { CHART_SEATS, type ChartSeat } from '../../poker/preflopCharts';
import { GRID_RANKS } from '../../poker/startingHands';
import { CHART_FAMILIES, type ChartFamily, type ChartReading, rangeOf, readCharts, shareOfDeals } from './chartReading';

/**
 * Seats that can't meet give null and drop out here without an error. The count in the first test
 * is what notices a chart that went missing.
 */
const READINGS = CHART_FAMILIES.flatMap(family =>
  CHART_SEATS.flatMap(seat =>
    (family === 'rfi' ? [null] : CHART_SEATS).flatMap(versus => readCharts({ family, seat, versus }) ?? []),
  ),
);

/** "open BB-UTG" */
const named = ({ spot: { family, seat, versus } }: ChartReading) => `${family} ${seat}${versus ? `-${versus}` : ''}`;

test('whoever can act before the flop has a chart, and no hand does more than it can', () => {
  // Five open, fifteen pairs of seats face an open, a 3-bet and a 4-bet.
  expect(READINGS).toHaveLength(5 + 3 * 15);
  for (const reading of READINGS) {
    const hands = Object.entries(reading.hands);
    expect(hands).toHaveLength(169);
    for (const [handClass, { reach, raise, call, fold }] of hands) {
      const told = `${named(reading)} ${handClass}`;
      for (const share of [reach, raise, call, fold]) expect(share >= 0 && share <= 1, told).toBe(true);
      expect(raise + call + fold, told).toBeCloseTo(1);
    }
    for (const handClass of ['AA', 'KK']) expect(reading.hands[handClass]!.fold, named(reading)).toBe(0);
  }
});

/** Each hand is clearly better than the next: pairs, and high cards with the same one in front. */
const KINDS = [
  [...GRID_RANKS].map(rank => rank + rank),
  ...['AK AQ AJ AT', 'KQ KJ KT', 'QJ QT'].flatMap(row =>
    ['s', 'o'].map(kind => row.split(' ').map(hand => hand + kind)),
  ),
];

test('no hand folds more than a clearly worse one of its kind', () => {
  for (const reading of READINGS) {
    for (const kind of KINDS) {
      // A hand that never gets here may be in no chart and would then read as a pure fold, which
      // says nothing about how good it is.
      const comesHere = kind.filter(handClass => reading.hands[handClass]!.reach > 0);
      const folds = comesHere.map(handClass => reading.hands[handClass]!.fold);
      // Equal to its own sorted copy means that folding never falls along the row: 0, 0, 0.5, 1
      // passes, and 0.5, 0 fails.
      expect(folds, `${named(reading)} ${comesHere.join(' ')}`).toEqual(folds.toSorted((a, b) => a - b));
    }
  }
});

test.each<[string, ChartFamily, ChartSeat, ChartSeat, string, { raise: number; call: number }]>([
  ['between the blinds the charts of the button serve', 'open', 'BB', 'SB', 'AA', { raise: 1, call: 0 }],
  ['and they do against a 3-bet', '3bet', 'SB', 'BB', '99', { raise: 0, call: 1 }],
  ['the raise comes first, the call takes the rest', 'open', 'BB', 'UTG', 'QQ', { raise: 0.75, call: 0.25 }],
  ['who does not call a 4-bet with kings raises again', '4bet', 'BB', 'BTN', 'KK', { raise: 0.5, call: 0.5 }],
  ['a chart speaks of the hands that got there', '4bet', 'BB', 'UTG', 'AQs', { raise: 0, call: 0.5 }],
])('%s', (_name, family, seat, versus, handClass, plays) => {
  // Raise and call are parts of what comes to the decision, not of all deals. `reach` and `fold`
  // are not compared.
  expect(readCharts({ family, seat, versus })!.hands[handClass]).toMatchObject(plays);
});

test('who calls a 4-bet has 3-bet before', () => {
  for (const reading of READINGS.filter(({ spot }) => spot.family === '4bet')) {
    // The same seats one decision earlier. `rangeOf` puts both ranges on the scale of all deals,
    // so their weights can be compared.
    const threeBets = rangeOf(readCharts({ ...reading.spot, family: 'open' })!, 'raise');
    const calls = rangeOf(reading, 'call');
    for (const [handClass, weight] of Object.entries(calls)) {
      expect(weight, `${named(reading)} ${handClass}`).toBeLessThanOrEqual(threeBets[handClass] ?? 0);
    }
    // Without this an empty calling range would pass, as the loop would have nothing to check.
    expect(shareOfDeals(calls)).toBeGreaterThan(0);
  }
});
