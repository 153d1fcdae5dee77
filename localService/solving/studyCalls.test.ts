import { expect, test } from 'vitest';
import { readStock } from '../drills/stock';
import { openStudyCalls } from './studyCalls';

test('a call is answered while the thread before it is still ending', async () => {
  const { calls, stop } = openStudyCalls();
  const { artifact } = readStock()[0]!;
  const first = await calls.unpackSolve(artifact);
  const ending = stop();
  expect(await calls.unpackSolve(artifact)).toEqual(first);
  await ending;
  await stop();
});
