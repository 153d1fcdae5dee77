/*
 * Checks the arithmetic behind the decision quality chart and its wording of mistakes, at the
 * edges above all.
 */
import { expect, test } from 'vitest';
import { barPlaces, cardPlacePct, mistakesText, tiltBand } from './decisionQuality.view';

// A single bar would give 0 / 0, hence the fixed 50. Bar 0 of 40 gives 0, raised to 12.
test.each([
  [0, 1, 50],
  [0, 40, 12],
  [39, 40, 88],
  [20, 41, 50],
])('the card of bar %i of %i stands at %i percent', (place, count, pct) => {
  expect(cardPlacePct(place, count)).toBe(pct);
});

// Each bar is 100 px wide, so 99 / 100 floors to 0 and 450 is held at 3.
test('the pointer means the bar in whose part of the width it is', () => {
  expect([-3, 99, 100, 399, 450].map(barPlaces(4, 400).nearestTo)).toEqual([0, 0, 1, 3, 3]);
  expect(barPlaces(1, 400).nearestTo(390)).toBe(0);
});

test('weaker decisions are marked where they lie', () => {
  const points = [false, true, true, false].map(inTiltWindow => ({ inTiltWindow })) as Parameters<typeof tiltBand>[0];
  expect(tiltBand(points)).toEqual({ startPct: 25, widthPct: 50 });
  expect(tiltBand(points.slice(0, 1))).toBe(null);
});

test.each([
  [0, 'flagged mistake'],
  [1, '1 flagged mistake'],
  [3, '3 flagged mistakes'],
])('%i counted mistakes', (mistakeCount, text) => {
  expect(mistakesText({ hasMistake: true, mistakeCount })).toBe(text);
});
