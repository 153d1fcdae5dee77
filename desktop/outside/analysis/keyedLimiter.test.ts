/*
 * Checks the order of the limiter's tasks and the sharing of a waiting key, with tasks that end by
 * failing.
 */
import { expect, test } from 'vitest';
import { createKeyedLimiter } from './keyedLimiter';

test.each([0.5, 2])('with a limit of %d the oldest waiting task starts when one has ended, even badly', async limit => {
  const { run } = createKeyedLimiter<string>(limit);
  const ends: (() => void)[] = [];
  const started: string[] = [];
  // The second 'c' comes while the first still waits, so three tasks give four results.
  const results = ['a', 'b', 'c', 'c'].map(key =>
    run(key, () => {
      started.push(key);
      return new Promise((_resolve, reject) => ends.push(() => reject(new Error(key))));
    }).catch((error: Error) => error.message),
  );
  // A limit of 0.5 still lets one task run.
  const atOnce = Math.max(1, limit);
  for (let ended = 0; ended < 3; ended += 1) {
    await new Promise(setImmediate);
    expect(started).toEqual(['a', 'b', 'c'].slice(0, ended + atOnce));
    ends[ended]!();
  }
  expect(await Promise.all(results)).toEqual(['a', 'b', 'c', 'c']);
});
