import { progressStore } from '../progress/progressStore';
import { countNights } from '../sessions/nights';
import { loadSessions } from '../sessions/sessionsStore';
import {
  type DashboardData,
  dashboardRefreshDelay,
  getCachedDashboardData,
  loadDashboardDataShared,
} from './dashboardData';

// Changes that follow each other closely are read together, but somebody who plays sees his new hands within this time.
const LONGEST_WAIT_MS = 30_000;

/** Reads what the dashboard shows, now and after changes, until the function that it gives is called. */
export function followDashboard() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitingSinceMs: number | null = null;
  const readAfter = (delayMs: number) => {
    waitingSinceMs ??= Date.now();
    clearTimeout(timer);
    timer = setTimeout(
      () => {
        waitingSinceMs = null;
        void readDashboard({ afterChange: true });
      },
      Math.min(delayMs, waitingSinceMs + LONGEST_WAIT_MS - Date.now()),
    );
  };
  const { on } = window.ostelvan;
  const subscriptions = [
    on('watcher:file-imported', () => readAfter(dashboardRefreshDelay(false))),
    on('watcher:bulk-import-complete', () => readAfter(isEmpty() ? 0 : dashboardRefreshDelay(true))),
    on('watcher:hands-recomputed', () => readAfter(dashboardRefreshDelay(true))),
  ];

  void progressStore.getState().hydrate();
  void readDashboard();
  return () => {
    clearTimeout(timer);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}

/** Whoever has just imported his first hands is waiting for them. */
const isEmpty = () => !getCachedDashboardData()?.stats.totalHands;

/** A failed reading leaves the figures as they are. Only who has none yet is told. */
export async function readDashboard(options?: { afterChange: boolean }) {
  try {
    const { stats } = await loadDashboardDataShared(loadDashboardData, options);
    void progressStore.getState().refreshTaskCompletion(stats.totalSessions);
  } catch (error) {
    console.error('Failed to load dashboard data:', error);
  }
}

async function loadDashboardData(): Promise<DashboardData> {
  const { db } = window.ostelvan;
  const [stats, performance, { sessions, links }] = await Promise.all([
    db.getDashboardStats(),
    db.getSessionPerformanceData(),
    loadSessions(),
  ]);
  // Without a database the figures are all 0 and belong to nothing.
  if (!stats.basis) throw new Error('The database cannot be read');
  // The chart is drawn anew for a new record.
  const known = getCachedDashboardData()?.performance;
  const isKnown = JSON.stringify(known) === JSON.stringify(performance);
  return {
    performance: isKnown ? known! : performance,
    stats: { ...stats, totalSessions: countNights(sessions, links) },
  };
}
