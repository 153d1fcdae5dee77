import type { DashboardStats, SessionSittingLink } from '../../../bridge/requests';
import type { SessionRow, SittingRow } from '../../../bridge/rows';

export type DashboardData = {
  sessions: SessionRow[];
  nightLinks: SessionSittingLink[];
  nightSittings: SittingRow[];
  stats: DashboardStats;
};
type Loader = () => Promise<DashboardData>;

const SETTLED_MS = 5000;
const BETWEEN_LOADS_MS = 30_000;

let cached: DashboardData | null = null;
let loadedAtMs = 0;
let running: Promise<DashboardData> | null = null;
let following: Promise<DashboardData> | null = null;

/** What the last load gave, so that a second visit draws at once. */
export const getCachedDashboardData = () => cached;

/**
 * Runs one load at a time; whoever asks meanwhile gets its answer. `afterChange` says that the data changed after a running
 * load may have begun: all such callers share one further load.
 */
export function loadDashboardDataShared(loader: Loader, { afterChange = false } = {}): Promise<DashboardData> {
  if (running && afterChange) {
    following ??= running
      .catch(() => {}) // its own callers hear of that
      .then(() => {
        following = null;
        return loadDashboardDataShared(loader);
      });
    return following;
  }
  running ??= load(loader).finally(() => {
    running = null;
  });
  return running;
}

/** How long to wait after an import. Single files may come every few seconds while the user plays. */
export const dashboardRefreshDelay = (isBulk: boolean, nowMs = Date.now()) =>
  isBulk ? SETTLED_MS : Math.max(SETTLED_MS, loadedAtMs + BETWEEN_LOADS_MS - nowMs);

async function load(loader: Loader) {
  cached = await loader();
  loadedAtMs = Date.now();
  return cached;
}
