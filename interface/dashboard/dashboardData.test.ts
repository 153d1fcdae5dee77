import { beforeEach, expect, test, vi } from 'vitest';

beforeEach(() => void vi.resetModules());

const data = (name: string) => ({ name }) as never;

test('loads run one at a time, and changes during one give exactly one more', async () => {
  const { loadDashboardDataShared, getCachedDashboardData } = await import('./dashboardData');
  const answers = [Promise.reject(new Error('busy')), Promise.resolve(data('new'))];
  const loader = vi.fn(() => answers.shift()!);

  const joined = [loadDashboardDataShared(loader), loadDashboardDataShared(loader)];
  const afterChange = [1, 2, 3].map(() => loadDashboardDataShared(loader, { afterChange: true }));

  expect((await Promise.allSettled(joined)).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(await Promise.all(afterChange)).toEqual([data('new'), data('new'), data('new')]);
  expect(loader).toHaveBeenCalledTimes(2);
  expect(getCachedDashboardData()).toEqual(data('new'));
});

test('single files reload the dashboard at most every 30 seconds', async () => {
  const { dashboardRefreshDelay, loadDashboardDataShared } = await import('./dashboardData');
  expect(dashboardRefreshDelay(false)).toBe(5000);
  vi.useFakeTimers({ now: 1_000_000 });
  await loadDashboardDataShared(async () => data('any'));
  vi.useRealTimers();
  const delays = [1_010_000, 1_040_000].map(nowMs => dashboardRefreshDelay(false, nowMs));
  expect(delays).toEqual([20_000, 5000]);
  expect(dashboardRefreshDelay(true, 1_010_000)).toBe(5000);
});
