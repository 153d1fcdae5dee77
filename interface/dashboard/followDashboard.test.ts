/*
 * Checks when `followDashboard` reads again after imports, with fake timers and a fake bridge.
 * Following starts before each test, so the tests only send events and move the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';

const getSessionPerformanceData = vi.fn(async () => []);
let stop: () => void;
let send: ReturnType<typeof givePageBridge>['send'];

beforeEach(async () => {
  // Gives each test a fresh module, so no load time or data carries over from the one before.
  vi.resetModules();
  vi.useFakeTimers();
  const noRows = async () => [];
  ({ send } = givePageBridge({
    db: {
      getSessions: noRows,
      getSittings: noRows,
      getSessionSittingLinks: noRows,
      getSessionPerformanceData,
      getDashboardStats: async () => ({ basis: 'cash', totalHands: 20 }) as never,
      getPreference: async () => null,
    },
  }));
  const { followDashboard } = await import('./followDashboard');
  stop = followDashboard();
  // The first reading happens in here and is cleared below, so the tests count only what their own
  // events cause.
  await vi.advanceTimersByTimeAsync(60_000);
  getSessionPerformanceData.mockClear();
});
afterEach(() => {
  stop();
  vi.useRealTimers();
});

const importFile = () => send('watcher:file-imported', {} as never);

test('an import of a folder after that of a file is one reading, when both have settled', async () => {
  importFile();
  await vi.advanceTimersByTimeAsync(2000);
  send('watcher:bulk-import-complete', {} as never);
  // Just short of 5 seconds after the second event, though 6.9 after the first.
  await vi.advanceTimersByTimeAsync(4900);
  expect(getSessionPerformanceData).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(getSessionPerformanceData).toHaveBeenCalledTimes(1);
});

test('whoever plays at many tables sees new hands within 30 seconds, though they never stop coming', async () => {
  // A file each second never leaves a quiet 5 seconds, so a wait that began anew each time would
  // never end.
  for (let playedMs = 0; playedMs < 31_000; playedMs += 1000) {
    importFile();
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(getSessionPerformanceData).toHaveBeenCalled();
});
