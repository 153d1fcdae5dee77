import { expect, test } from 'vitest';
import { cliffsAlong, cliffsBetweenHands } from '../../testing/cliffs/preflopCliffs';

/** A few of the roads that `cliffs.long.ts` walks. */
test.each([
  ['BTN', 'CO rX', 2],
  ['UTG', 'UTG r2.5, BTN rX', 6],
])(
  '%s after %s: no step in the size of a raise, the stack or the hand costs more than half a big blind',
  (hero, played, leastBb) => {
    const spot = { players: 6, hero, played, raiseBb: 1.25 * leastBb, stackBb: 25, anteBb: 0 };
    const cliffs = [
      ...cliffsAlong(spot, { along: 'raiseBb', from: leastBb, to: spot.stackBb }),
      ...cliffsAlong(spot, { along: 'stackBb', from: 10, to: 100 }),
      ...cliffsBetweenHands(spot),
    ];
    expect(cliffs.flatMap(({ words, lostBb }) => (lostBb === null ? [] : words))).toEqual([]);
  },
);
