import type { EventChannel } from '../../bridge/events';
import type { DashboardStats, SessionPerformanceRow } from '../../bridge/requests';
import { createLive } from '../kit/live';
import { progressStore } from '../progress/progressStore';
import { hasPlayed } from '../sessions/counted';
import { countNights } from '../sessions/nights';
import { type SessionLists, sessionLists } from '../sessions/sessionsStore';

/** All of one reading, so that no list shows what the totals beside it don't count yet. */
export type DashboardData = SessionLists & {
  stats: DashboardStats;
  /** The oldest first. */
  performance: SessionPerformanceRow[];
};

export const dashboard = createLive<DashboardData>({
  failure: 'Failed to load dashboard data',
  read: loadDashboardData,
  after: [
    'watcher:file-imported',
    'watcher:bulk-import-complete',
    'watcher:hands-recomputed',
    'sessions:analysis-changed',
  ],
  settledMs: pauseAfter,
});

export const getCachedDashboardData = (): DashboardData | null => dashboard.store.getState().data;

const SETTLED_MS = 5000;
const BETWEEN_LOADS_MS = 30_000;
let loadedAtMs = 0;

async function loadDashboardData() {
  const { db } = window.ostelvan;
  const [stats, performance, lists] = await Promise.all([
    db.getDashboardStats(),
    db.getSessionPerformanceData(),
    sessionLists.load(),
  ]);
  // Without a database the figures are all 0 and belong to nothing.
  if (!stats.basis || !lists) throw new Error('The database cannot be read');
  loadedAtMs = Date.now();
  const totalSessions = countNights(lists.sessions.filter(hasPlayed), lists.links);
  void progressStore.getState().refreshTaskCompletion(lists.sessions.length);
  return { ...lists, performance, stats: { ...stats, totalSessions } };
}

/** Whoever imports his first hands is waiting for them. */
function pauseAfter(channel: EventChannel) {
  const isEmpty = !getCachedDashboardData()?.stats.totalHands;
  return isEmpty ? 0 : dashboardRefreshDelay(channel !== 'watcher:file-imported');
}

/** How long to wait after an import. Single files may come every few seconds while the user plays. */
export const dashboardRefreshDelay = (isBulk: boolean, nowMs = Date.now()) =>
  isBulk ? SETTLED_MS : Math.max(SETTLED_MS, loadedAtMs + BETWEEN_LOADS_MS - nowMs);
