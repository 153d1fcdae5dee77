import { expect, test } from 'vitest';
import type { ListedHandRow } from '../../../bridge/rows';
import { createRandom } from '../../../testing/hands/random';
import { drawnPlaces, handAxisTicks, monotoneCurvePath, niceTicks } from './chartScale';
import { handAt, progressionChartView, readoutView, runningResult } from './progressionChart.view';

const walk = (hands: number) => {
  const random = createRandom(hands);
  return runningResult(Array.from({ length: hands }, () => ({ hero_winning_bb: random.between(-20, 20) })));
};

test.each([
  [[0, 0], [0]],
  [
    [3, 9],
    [0, 2.5, 5, 7.5, 10],
  ],
  [
    [-87, 4.5],
    [-100, -75, -50, -25, 0, 25],
  ],
])('ticks for %j', ([low, high], ticks) => {
  expect(niceTicks(low!, high!)).toEqual(ticks);
});

test.each([
  [3, []],
  [37, [10, 20, 30]],
  [20_000, [5000, 10_000, 15_000]],
])('of %i hands some are numbered', (hands, ticks) => {
  expect(handAxisTicks(hands)).toEqual(ticks);
});

test('the curve stays between its points', () => {
  const points = walk(300).map((y, x) => ({ x, y }));
  const curves = monotoneCurvePath(points).split('C').slice(1);
  const outside = curves.filter((curve, i) => {
    const [, y1, , y2] = curve.split(' ').map(Number);
    const [low, high] = [points[i]!.y, points[i + 1]!.y].sort((a, b) => a - b);
    return Math.min(y1!, y2!) < low! - 0.01 || Math.max(y1!, y2!) > high! + 0.01;
  });
  expect(curves).toHaveLength(300);
  expect(outside).toEqual([]);
});

test('a long session is drawn with fewer points, but with both ends and every extreme', () => {
  const values = walk(20_000);
  const drawn = drawnPlaces(values, 700);
  expect(drawn.length).toBeLessThan(1500);
  expect(drawn).toEqual(drawn.toSorted((a, b) => a - b));
  expect(drawn).toEqual(expect.arrayContaining([0, 20_000]));
  const shown = drawn.map(place => values[place]!);
  expect([Math.max(...shown), Math.min(...shown)]).toEqual([Math.max(...values), Math.min(...values)]);
});

test('peak and low are named, unless they are an end', () => {
  const labels = (values: number[]) =>
    progressionChartView(values, 600).extremes.map(({ word, value }) => word + value);
  expect(labels([0, 4, -3, 1])).toEqual(['PEAK+4.0', 'LOW−3.0']);
  expect(labels([0, -2, -5, -4])).toEqual(['LOW−5.0']);
  expect(labels([0, 2, 9])).toEqual([]);
});

test('the hand below the pointer', () => {
  const chart = progressionChartView(walk(10), 572);
  expect([52, 101, 148, 555, 20].map(x => handAt(chart, x, 100))).toEqual([0, 1, 2, 10, null]);
});

test('the read-out tells of the session, or of one hand', () => {
  const rows = [{ hero_position: 'BU', hero_cards: 'AhTd' }] as ListedHandRow[];
  expect(readoutView([0, -3.5], rows, null)).toMatchObject({ caption: 'Result', summary: '1 hands · 3.5 BB swing' });
  expect(readoutView([0, -3.5], rows, 0)).toMatchObject({ figure: { text: '0.00' }, summary: 'Start of the session' });
  expect(readoutView([0, -3.5], rows, 1)).toMatchObject({
    figure: { text: '−3.50', isLoss: true },
    played: { cards: ['Ah', 'Td'], position: 'BTN', result: '−3.5 this hand' },
  });
});
