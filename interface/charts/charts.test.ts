/*
 * Checks the arithmetic behind the charts on plain numbers and path strings, so nothing is
 * rendered. Ticks are compared with lists worked out by hand, while curves, pointer lookup and
 * thinning are tested by properties that must hold for long series. Those series come from one
 * random walk helper, whose length also goes to the random generator.
 */
import { expect, test } from 'vitest';
import { createRandom } from '../../testing/hands/random';
import { drawnPlaces, monotoneCurvePath, softCurvePath } from './lines';
import { placeScale } from './scales';
import { closeTicks, niceTicks } from './ticks';

/** A running figure with so many steps. */
function randomWalk(steps: number): number[] {
  const random = createRandom(steps);
  let total = 0;
  // Starts at 0, so there is one value more than steps.
  return [0, ...Array.from({ length: steps }, () => (total += random.between(-20, 20)))];
}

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
  [-57, 42, [-60, -40, -20, 0, 20, 40, 60]],
  [-48, -16, [-50, -40, -30, -20, -10]],
  [4, 4, [3, 4, 5]],
  [-180, 4100, [-1000, 0, 1000, 2000, 3000, 4000, 5000]],
])('ticks close around %d to %d', (low, high, ticks) => {
  // For -48 to -16, a step of 5 needs eight ticks, one over the limit of 7, so 10 is taken.
  expect(closeTicks(low, high, 7)).toEqual(ticks);
});

test('a soft curve swings above a peak, but not out of the plot', () => {
  const plot = { left: 0, right: 300, top: 0, bottom: 100 };
  const highestOf = (peakY: number) => {
    const path = softCurvePath([point(0, 90), point(100, peakY), point(200, peakY + 20), point(300, 90)], plot);
    // Dropping the empty piece and the first x leaves every y at an even index, handles included;
    // the smallest y is the highest.
    return Math.min(
      ...path
        .split(/[MC ]/)
        .slice(2)
        .filter((_, i) => i % 2 === 0)
        .map(Number),
    );
  };
  expect(highestOf(40)).toBeLessThan(40);
  expect(highestOf(0)).toBe(0);
});

test('the pointer finds each of 20,000 places, and none beside the plot', () => {
  const places = placeScale({ left: 50, right: 750, top: 0, bottom: 100 }, 20_000);
  const all = Array.from({ length: 20_001 }, (_, place) => place);
  expect(all.filter(place => places.nearestTo(places.xOf(place)) !== place)).toEqual([]);
  // The pointer may miss by 6 px: 45 still means place 0, 43 nothing.
  expect([43, 45, 755, 757].map(places.nearestTo)).toEqual([null, 0, 20_000, null]);
});

test('the curve stays between its points', () => {
  const points = randomWalk(300).map((y, x) => ({ x, y }));
  const curves = monotoneCurvePath(points).split('C').slice(1);
  const outside = curves.filter((curve, i) => {
    const [, y1, , y2] = curve.split(' ').map(Number);
    const [low, high] = [points[i]!.y, points[i + 1]!.y].sort((a, b) => a - b);
    // Coordinates are written with two decimals, hence the tolerance.
    return Math.min(y1!, y2!) < low! - 0.01 || Math.max(y1!, y2!) > high! + 0.01;
  });
  expect(curves).toHaveLength(300);
  expect(outside).toEqual([]);
});

test('a long session is drawn with fewer points, but with both ends and every extreme', () => {
  const values = randomWalk(20_000);
  const drawn = drawnPlaces(values, 700);
  // At most two places per column plus both ends: 1402.
  expect(drawn.length).toBeLessThan(1500);
  expect(drawn).toEqual(drawn.toSorted((a, b) => a - b));
  expect(drawn).toEqual(expect.arrayContaining([0, 20_000]));
  const shown = drawn.map(place => values[place]!);
  expect([Math.max(...shown), Math.min(...shown)]).toEqual([Math.max(...values), Math.min(...values)]);
});

const point = (x: number, y: number) => ({ x, y });
