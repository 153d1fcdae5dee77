import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { DashboardStats, SessionPerformanceRow } from '../../bridge/requests';

/** The sessions themselves lie in their own store, which is read at the same time. */
export type DashboardData = {
  stats: DashboardStats;
  /** The oldest first. */
  performance: SessionPerformanceRow[];
};
type Loader = () => Promise<DashboardData>;

/** What the last load gave, so that a second visit draws at once. */
const store = createStore<{ data: DashboardData | null; hasFailed: boolean }>()(() => ({
  data: null,
  hasFailed: false,
}));

export const useDashboardData = () => useStore(store);
export const getCachedDashboardData = () => store.getState().data;

const SETTLED_MS = 5000;
const BETWEEN_LOADS_MS = 30_000;

let loadedAtMs = 0;
let running: Promise<DashboardData> | null = null;
let following: Promise<DashboardData> | null = null;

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
  try {
    const data = await loader();
    loadedAtMs = Date.now();
    store.setState({ data, hasFailed: false });
    return data;
  } catch (error) {
    store.setState({ hasFailed: true });
    throw error;
  }
}
