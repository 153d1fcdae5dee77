/*
 * Runs the live dashboard data against a fake page bridge and fake timers, and counts readings by
 * the calls of `getSessionPerformanceData`. Each test calls `follow` first, then sends watcher
 * events and moves the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';

const getSessionPerformanceData = vi.fn(async () => []);
const STARTED_AT_MS = 1_000_000;
let totalHands: number;
let stop: () => void;
let send: ReturnType<typeof givePageBridge>['send'];

beforeEach(async () => {
  // The time of the last load lives in the module, so each test needs a fresh copy, imported only
  // after the clock and the bridge are in place.
  vi.resetModules();
  vi.useFakeTimers({ now: STARTED_AT_MS });
  totalHands = 20;
  const noRows = async () => [];
  ({ send } = givePageBridge({
    db: {
      getSessions: noRows,
      getSittings: noRows,
      getSessionSittingLinks: noRows,
      getSessionPerformanceData,
      // `totalHands` is read at each call, so a test can set it to 0 before `follow`.
      getDashboardStats: async () => ({ basis: 'cash', totalHands, totalSessions: 1, totalProfitBB: 0, bb100: 0 }),
      getPreference: async () => null,
    },
  }));
});
afterEach(() => {
  stop();
  vi.useRealTimers();
});

async function follow() {
  const { dashboard } = await import('./dashboardData');
  stop = dashboard.follow();
  // Lets the first reading finish and its 30 seconds run out, so the next single file waits just 5
  // seconds. That first reading is then cleared from the count.
  await vi.advanceTimersByTimeAsync(60_000);
  getSessionPerformanceData.mockClear();
}
const importFile = () => send('watcher:file-imported', {});

test('an import of a folder after that of a file is one reading, when both have settled', async () => {
  await follow();
  importFile();
  await vi.advanceTimersByTimeAsync(2000);
  send('watcher:bulk-import-complete', {});
  // 6.9 seconds after the file but 4.9 after the folder: the second event has started the wait
  // anew.
  await vi.advanceTimersByTimeAsync(4900);
  expect(getSessionPerformanceData).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(getSessionPerformanceData).toHaveBeenCalledTimes(1);
});

test('the first hands are shown at once', async () => {
  totalHands = 0;
  await follow();
  importFile();
  send('watcher:bulk-import-complete', {});
  // Moves no time, but lets a wait of 0 and its promises run.
  await vi.advanceTimersByTimeAsync(0);
  expect(getSessionPerformanceData).toHaveBeenCalledTimes(1);
});

test('whoever plays at many tables sees new hands within 30 seconds, though they never stop coming', async () => {
  await follow();
  for (let playedMs = 0; playedMs < 31_000; playedMs += 1000) {
    importFile();
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(getSessionPerformanceData).toHaveBeenCalled();
});

test('single files reload the dashboard at most every 30 seconds', async () => {
  const { dashboardRefreshDelay } = await import('./dashboardData');
  expect(dashboardRefreshDelay(false)).toBe(5000);
  await follow();
  // The load was at the start, so after 10 seconds 20 of the 30 remain; after 40 none do, and the
  // minimum of 5 seconds holds.
  const delays = [10_000, 40_000].map(passedMs => dashboardRefreshDelay(false, STARTED_AT_MS + passedMs));
  expect(delays).toEqual([20_000, 5000]);
  expect(dashboardRefreshDelay(true, STARTED_AT_MS + 10_000)).toBe(5000);
});
