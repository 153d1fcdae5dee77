import { expect, test } from 'vitest';
import { createRandom } from '../../testing/hands/random';
import { endsApart, errorsOf } from './chance';

test('the more figures are looked at, the farther the farthest may lie', () => {
  expect([1, 10, 300].map(figures => errorsOf(figures).toFixed(2))).toEqual(['1.96', '2.81', '3.76']);
});

test('of many wholes whose parts are alike hardly any has ends that lie apart, and real differences are found', () => {
  const random = createRandom(1);
  const part = (pct: number, opps: number) => {
    const hits = Array.from({ length: opps }).filter(() => random.chance(pct / 100)).length;
    return { opps, pct: (hits * 100) / opps };
  };
  const found = (pcts: number[], opps: number) =>
    Array.from({ length: 1000 }).filter(() =>
      endsApart(
        pcts.map(pct => part(pct, opps)),
        ({ pct }) => pct,
      ),
    ).length;
  expect(found([50, 50, 50, 50], 40)).toBeLessThan(70);
  expect(found([50, 50, 50, 90], 9)).toBe(0);
  expect(found([50, 50, 50, 80], 100)).toBeGreaterThan(950);
});
