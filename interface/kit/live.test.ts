/*
 * Checks `createLive` with a clock, a page bridge and a reader that the tests control. A test
 * makes its own live data with `open()`, changes `stored` or queues a reading in `reads`, and
 * counts the calls of `read`. `pass(0)` lets pending promises finish without moving the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { createLive } from './live';

vi.spyOn(console, 'error').mockReturnValue();

let stored: object;
let reads: (() => Promise<object>)[];
/**
 * Queued readings go first, then a fresh clone of `stored`. An object that stays the same
 * therefore does so through `keepEqual`, not because the reader gave it twice.
 */
const read = vi.fn(async () => (reads.shift() ?? (async () => structuredClone(stored)))());
let send: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  read.mockClear();
  stored = { hands: [1] };
  reads = [];
  const bridge = givePageBridge();
  send = () => bridge.send('watcher:hands-recomputed', {});
});
afterEach(() => void vi.useRealTimers());

const open = () => createLive({ failure: 'Failed', read, after: ['watcher:hands-recomputed'], settledMs: 1000 });
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('whoever asks shares one reading, and changes during it lead to exactly one more, which also makes up for a failure', async () => {
  const live = open();
  live.follow();
  await pass(0);
  // `reread()` calls `read` before its first await, so `fail` has been replaced by the time it is
  // called below.
  let fail = () => {};
  reads = [() => new Promise((_, reject) => (fail = () => reject(new Error('The database is busy'))))];
  const before = [live.reread(), live.load()];
  stored = { hands: [1, 2] };
  // The data is old again while the second reading runs, so these three wait for its end and then
  // share the third.
  const after = [live.reread(), live.reread(), live.load()];
  expect(read).toHaveBeenCalledTimes(2);
  fail();
  expect(await Promise.all(before)).toEqual([{ hands: [1] }, { hands: [1] }]);
  expect(await Promise.all(after)).toEqual([stored, stored, stored]);
  expect(read).toHaveBeenCalledTimes(3);
  expect(live.store.getState()).toEqual({ data: stored, hasFailed: false });
});

test('a failed reading leaves the data and says so, until one succeeds', async () => {
  const live = open();
  live.follow();
  await pass(0);
  reads = [() => Promise.reject(new Error('The database is busy'))];
  await live.reread();
  expect(live.store.getState()).toEqual({ data: { hands: [1] }, hasFailed: true });
  await live.load();
  expect(live.store.getState()).toEqual({ data: { hands: [1] }, hasFailed: false });
});

test('changes are read when they pause, within seconds when they never do, and at once for whoever asks', async () => {
  const live = open();
  const stop = live.follow();
  await pass(0);
  read.mockClear();
  // Each event restarts the 1000 ms, so the reading comes at 900 + 900 + 1000 = 2800 ms.
  for (const pauseMs of [900, 900, 999]) {
    send();
    await pass(pauseMs);
  }
  expect(read).not.toHaveBeenCalled();
  await pass(1);
  expect(read).toHaveBeenCalledTimes(1);

  // The first event sets the limit at 7000 ms. The one at 6500 ms therefore waits min(1000, 500) =
  // 500 ms, and the one at 7000 ms begins a new wait.
  for (let ms = 0; ms < 7500; ms += 500) {
    send();
    await pass(500);
  }
  expect(read).toHaveBeenCalledTimes(2);

  send();
  await live.load();
  expect(read).toHaveBeenCalledTimes(3);
  // The timer still runs out, but `load` finds nothing old and reads nothing.
  await pass(60_000);
  expect(read).toHaveBeenCalledTimes(3);

  send();
  stop();
  await pass(60_000);
  expect(read).toHaveBeenCalledTimes(3);
});

test('whoever comes together shares one reading, and whoever comes when nobody followed has it read again', async () => {
  const live = open();
  const [asked, ...stops] = [live.load(), live.follow(), live.follow()] as const;
  await asked;
  await pass(0);
  stops[0]!();
  // One follower is left, so the data is not old and this one causes no reading.
  live.follow()();
  send();
  await pass(1000);
  expect(read).toHaveBeenCalledTimes(2);
  stops[1]!();
  live.follow();
  expect(live.store.getState().data).toEqual(stored); // shown meanwhile
  await pass(0);
  expect(read).toHaveBeenCalledTimes(3);
});

test('what is as it was stays the same object', async () => {
  stored = { hands: [{ id: 1 }], players: new Map([['anna', 1]]), total: 1 };
  // Nobody follows here, so the data is old after each reading and every `load()` reads again.
  const live = open();
  const first = (await live.load()) as Record<string, unknown>;
  stored = { hands: [{ id: 1 }], players: new Map([['anna', 2]]), total: 2 };
  const second = (await live.load()) as Record<string, unknown>;
  expect(second).toEqual(stored);
  expect(second.hands).toBe(first.hands);
  stored = { hands: [{ id: 1 }], total: 2 };
  const third = await live.load();
  expect(await live.load()).toBe(third);
});
