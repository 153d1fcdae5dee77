/*
 * Checks the calculations behind the progression chart without rendering a component: axis
 * numbers, labels, pointer lookup, read-out texts and key moments. Most inputs are short running
 * totals that begin with 0, so the index of a value is the number of its hand. Rows are cast to
 * SessionHand and hold just the fields a test needs.
 */
import { expect, test } from 'vitest';
import { createRandom } from '../../../testing/hands/random';
import type { SessionHand } from '../sessionHand';
import {
  chartMoments,
  handAxisTicks,
  progressionChartView,
  readoutText,
  readoutView,
  runningResult,
} from './progressionChart.view';

/**
 * Gives one value more than there are hands, since the start is included.
 */
const walk = (hands: number) => {
  const random = createRandom(hands);
  return runningResult(Array.from({ length: hands }, () => random.between(-20, 20)));
};

// For 37 the step is 10, as 37 / 4 = 9.25 is rounded up; 30 still fits below 37 − 4.5 = 32.5.
test.each([
  [3, []],
  [37, [10, 20, 30]],
  [20_000, [5000, 10_000, 15_000]],
])('of %i hands some are numbered', (hands, ticks) => {
  expect(handAxisTicks(hands)).toEqual(ticks);
});

test('peak and low are named, unless they are an end', () => {
  const labels = (values: number[]) =>
    progressionChartView(values, 600).extremes.map(({ word, value }) => word + value);
  expect(labels([0, 4, -3, 1])).toEqual(['PEAK+4.0', 'LOW−3.0']);
  expect(labels([0, -2, -5, -4])).toEqual(['LOW−5.0']);
  expect(labels([0, 2, 9])).toEqual([]);
});

test('the hand below the pointer', () => {
  // A width of 572 leaves a plot from 52 to 552, so ten hands lie 50 apart: 148 is nearest to hand
  // 2 at 152.
  const chart = progressionChartView(walk(10), 572);
  expect([52, 101, 148, 555, 20].map(chart.places.nearestTo)).toEqual([0, 1, 2, 10, null]);
});

test('the read-out tells of the session, or of one hand', () => {
  const rows = [{ hero_position: 'BU', hero_cards: 'AhTd' }] as SessionHand[];
  expect(readoutView([0, -3.5], rows, null)).toMatchObject({ caption: 'Result', summary: '1 hand · 3.5 BB swing' });
  expect(readoutView([0, -3.5], rows, 0)).toMatchObject({ figure: { text: '0.00' }, summary: 'Start of the session' });
  expect(readoutView([0, -3.5], rows, 1)).toMatchObject({
    figure: { text: '−3.50', isLoss: true },
    played: { cards: ['Ah', 'Td'], position: 'BTN', result: '−3.5 this hand' },
  });
  expect(readoutText([0, -3.5], rows, 1)).toBe('After hand 1: −3.50 BB, −3.5 this hand');
});

test('a tournament is told in chips', () => {
  expect(readoutView([0, 3000, -1500], [], null, [], 'chips')).toMatchObject({
    figure: { text: '−1,500', isLoss: true },
    summary: '2 hands · 4,500 chips swing',
  });
});

test('key moments stand at their hands, by the id of the service and never by ours', () => {
  // The first two rows have each other's remote_id as their id, so a match by id would put A on
  // hand 2.
  const hands = [
    { id: 9, remote_id: '5', index_in_session: 0 },
    { id: 5, remote_id: '9', index_in_session: 1 },
    { id: 7, remote_id: null, index_in_session: 2 },
  ] as SessionHand[];
  // A is found by remote id although its index points elsewhere; B has an unknown id and falls
  // back to its index. The other three are dropped.
  const moments = [
    { handId: '5', handIndex: 1, title: 'A' },
    { handId: 'x', handIndex: 2, title: 'B' },
    { type: 'end', handIndex: 2 },
    { handId: '9' },
    { handIndex: 8 },
  ];
  const marks = chartMoments(moments, hands);
  expect(marks).toEqual([
    { hand: 1, title: 'A' },
    { hand: 3, title: 'B' },
  ]);
  expect(readoutView([0, 1, 2, 3], [], null, marks).summary).toContain('2 key moments');
  expect(readoutView([0, 1, 2, 3], [], 3, marks).played!.moment).toBe('B');
});
