/*
 * Checks the small blind derived from a lone big blind: 0.05 and 0.25 take 40 percent, 1 takes
 * half.
 */
import { expect, test } from 'vitest';
import { postedStakes } from './blinds';

test.each([
  [0.05, 0.02],
  [0.25, 0.1],
  [1, 0.5],
])('where nobody posts the small blind, it follows from the big one: %d', (amount, sb) => {
  const post = { player: 'ann', type: 'bb' as const, amount, metadata: { lineno: 0, raw: '' } };
  expect(postedStakes([post])).toEqual({ sb, bb: amount });
});
