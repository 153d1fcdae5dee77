/*
 * Loads the local reports, one that follows events for a single session or sitting, and one over
 * all sessions.
 */
import { useMemo } from 'react';
import { useLoaded } from '../kit/latest';
import { createLive, useLive } from '../kit/live';
import { sessionLists } from './sessionsStore';

/** The local report about one session or sitting. It goes on while that is played. */
export function useSessionIntel(id: number, { sitting = false } = {}) {
  // Without the memo each render would create a new live source.
  const { data, hasFailed } = useLive(useMemo(() => intelOf(id, sitting), [id, sitting]));
  // After a failure the data may stay null, but it no longer counts as loading.
  return { data, loading: data === null && !hasFailed };
}

const intelOf = (id: number, sitting: boolean) =>
  createLive({
    failure: 'Failed to load the report about a session',
    read: async () => window.ostelvan.sessionIntel.getLocal(id, { sitting, isRunning: await isPlayed(id, sitting) }),
    after: ['watcher:file-imported', 'sessions:live-changed', 'sessions:analysis-changed'],
    settledMs: channel => (channel === 'watcher:file-imported' ? 5000 : 0),
  });

/**
 * Only sessions are listed as live. A sitting is played when a session linked to it is, and
 * without links it counts as not played.
 */
async function isPlayed(id: number, sitting: boolean): Promise<boolean> {
  const live = await window.ostelvan.sessions.getLive();
  if (!sitting || live.length === 0) return live.includes(id);
  const { links = [] } = (await sessionLists.load()) ?? {};
  return links.some(({ session_id, sitting_id }) => sitting_id === id && live.includes(session_id));
}

/** The local report about all sessions. */
export function useGlobalSessionIntel() {
  const { data, loading } = useLoaded(loadGlobal);
  return { data, loading };
}

const loadGlobal = () => window.ostelvan.sessionIntel.getGlobal();
