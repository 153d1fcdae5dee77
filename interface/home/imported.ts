import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { DashboardStats, VovStatus } from '../../bridge/requests';
import { createLatest } from '../app/latest';

/** What has been imported, and how far its hands are classified. */
export type Imported = { stats: DashboardStats; analytics: VovStatus };

/** Nothing until it is read, null when it can't be. */
const store = createStore<{ imported?: Imported | null }>(() => ({}));

export const useImported = () => useStore(store, state => state.imported);

const latest = createLatest();

export async function readImported() {
  const { db, vov } = window.ostelvan;
  const isLatest = latest.begin();
  const answers = await Promise.all([db.getDashboardStats(), vov.getGateStatus()]).catch(() => null);
  if (!isLatest()) return;
  // Without a database the figures are all 0 and belong to nothing.
  store.setState({ imported: answers?.[0].basis ? { stats: answers[0], analytics: answers[1] } : null });
}

const CHANGES = [
  'watcher:file-imported',
  'watcher:bulk-import-complete',
  'watcher:hands-recomputed',
  'watcher:classification-progress',
  'vov:classification-progress',
  'vov:classification-complete',
] as const;
// During an import they come many times a second.
const AT_MOST_EVERY_MS = 1000;

/** Reads at once and after changes, until the function that it gives is called. */
export function followImported() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const readSoon = () => {
    timer ??= setTimeout(() => {
      timer = undefined;
      void readImported();
    }, AT_MOST_EVERY_MS);
  };
  const subscriptions = CHANGES.map(channel => window.ostelvan.on(channel, readSoon));
  void readImported();
  return () => {
    clearTimeout(timer);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}
