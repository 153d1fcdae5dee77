/*
 * Checks how dashboard loads are shared and spaced, how signed figures are written, and which
 * filter a list of sessions begins with. The tests of loading import their module inside the test,
 * after the registry has been reset, because it keeps its state in module variables. The other
 * functions are imported once at the top.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { formatSignedCompact, formatSignedNumber } from './dashboardFigures';
import { inferGameTypeFilter } from './dashboardFilters';

// Without this the cached data and the time of the last load would carry over from one test into
// the next.
beforeEach(() => void vi.resetModules());

/**
 * `never` fits every type, so a bare name can stand for full dashboard data.
 */
const data = (name: string) => ({ name }) as never;

test('loads run one at a time, and changes during one give exactly one more', async () => {
  const { loadDashboardDataShared, getCachedDashboardData } = await import('./dashboardData');
  const answers = [Promise.reject(new Error('busy')), Promise.resolve(data('new'))];
  const loader = vi.fn(() => answers.shift()!);

  const joined = [loadDashboardDataShared(loader), loadDashboardDataShared(loader)];
  // The first load is still running here, so these three share one follower, which starts only
  // after that load has failed.
  const afterChange = [1, 2, 3].map(() => loadDashboardDataShared(loader, { afterChange: true }));

  expect((await Promise.allSettled(joined)).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(await Promise.all(afterChange)).toEqual([data('new'), data('new'), data('new')]);
  expect(loader).toHaveBeenCalledTimes(2);
  expect(getCachedDashboardData()).toEqual(data('new'));
});

test('single files reload the dashboard at most every 30 seconds', async () => {
  const { dashboardRefreshDelay, loadDashboardDataShared } = await import('./dashboardData');
  // Nothing is loaded yet, so the time of the last load is 0 and only the minimum wait is left.
  expect(dashboardRefreshDelay(false)).toBe(5000);
  vi.useFakeTimers({ now: 1_000_000 });
  await loadDashboardDataShared(async () => data('any'));
  vi.useRealTimers();
  // The load ended at 1,000,000, so the next is due at 1,030,000. At 1,010,000 that leaves 20,000
  // ms; at 1,040,000 it is past, and the minimum of 5000 holds.
  const delays = [1_010_000, 1_040_000].map(nowMs => dashboardRefreshDelay(false, nowMs));
  expect(delays).toEqual([20_000, 5000]);
  expect(dashboardRefreshDelay(true, 1_010_000)).toBe(5000);
});

test('figures are written short, with their sign', () => {
  expect([1234, -15000, 999.6, 0].map(formatSignedCompact)).toEqual(['+1.2k', '\u221215k', '+1,000', '0']);
  const figures = [0, -3.456, 1234.5, -1e-13].map(value => formatSignedNumber(value));
  expect(figures).toEqual(['+0.00', '-3.46', '+1,234.50', '+0.00']);
});

test.each([
  [[], 'all'],
  [['Hold’em MTT', 'NL Cash'], 'cash'],
  [['Spin SNG'], 'mtt'],
  [[null], 'cash'],
])('sessions of %s begin with the filter %s', (gameTypes, filter) =>
  expect(inferGameTypeFilter(gameTypes.map(game_type => ({ game_type })))).toBe(filter),
);
