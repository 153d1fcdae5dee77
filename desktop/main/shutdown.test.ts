/*
 * Checks the order, the single run and the time limit of the shutdown on a fake clock, so that
 * seconds pass at once and can be stopped one millisecond before the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createShutdown } from './shutdown';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('stops everything once, the last started first, whatever fails and however often it is asked', async () => {
  const stopped: string[] = [];
  const shutdown = createShutdown();
  shutdown.add('database', () => stopped.push('database'));
  // The rejection is logged under this name, and the database, which was added earlier, is still
  // stopped after it.
  shutdown.add('import process', () => Promise.reject(new Error('stuck')));
  shutdown.add('tray', async () => {
    await new Promise(resolve => setTimeout(resolve, 2000));
    stopped.push('tray');
  });
  // Both calls get the same promise; a second run would put the names into the list twice.
  const both = Promise.all([shutdown.shutDown(), shutdown.shutDown()]);
  await vi.advanceTimersByTimeAsync(1999);
  expect(shutdown.isDone()).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  await both;
  expect(stopped).toEqual(['tray', 'database']);
  expect(console.error).toHaveBeenCalledWith('[Main] Closing import process failed:', new Error('stuck'));
});

test('waits 8 seconds for one that hangs, and no longer', async () => {
  const shutdown = createShutdown();
  shutdown.add('database', () => new Promise(() => {}));
  // Not awaited, since it can end only when the clock is moved below.
  void shutdown.shutDown();
  await vi.advanceTimersByTimeAsync(7999);
  expect(shutdown.isDone()).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(shutdown.isDone()).toBe(true);
});
