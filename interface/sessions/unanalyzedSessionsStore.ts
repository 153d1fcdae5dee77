import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { createLatest } from '../kit/latest';
import { loadSessions, sessionsChanged } from './sessionsStore';
import { unanalyzedSessionIds } from './unanalyzedSessions';

type UnanalyzedSessionsStore = {
  /** Recent sessions that nobody has analysed, the latest first. */
  ids: number[];
  /** Sessions that are being played. */
  liveIds: number[];
  /** The sidebar explains its count. */
  popupOpen: boolean;
  /** Counts again after a change of sessions. */
  refresh: () => Promise<void>;
  setPopupOpen: (popupOpen: boolean) => void;
};

export const unanalyzedSessionsStore = createStore<UnanalyzedSessionsStore>()(
  subscribeWithSelector(set => ({
    ids: [],
    liveIds: [],
    popupOpen: false,
    refresh: () => {
      sessionsChanged();
      return countUnanalyzed();
    },
    setPopupOpen: popupOpen => set({ popupOpen }),
  })),
);

export const useUnanalyzedSessions = <T>(select: (state: UnanalyzedSessionsStore) => T) =>
  useStore(unanalyzedSessionsStore, select);

const latest = createLatest();

async function countUnanalyzed() {
  const isLatest = latest.begin();
  try {
    const [{ sessions, sittings }, liveIds] = await Promise.all([loadSessions(), readLiveIds()]);
    if (!isLatest()) return;
    const ids = unanalyzedSessionIds(sessions, sittings, liveIds, Date.now());
    unanalyzedSessionsStore.setState(({ popupOpen }) => ({ ids, liveIds, popupOpen: popupOpen && ids.length > 0 }));
  } catch (error) {
    console.error('[UnanalyzedSessions] refresh failed:', error);
  }
}

const readLiveIds = () => window.ostelvan.sessions.getLive().catch(() => []);

const COUNT_CHANGES = [
  'watcher:file-imported',
  'watcher:bulk-import-complete',
  'watcher:hands-recomputed',
  'sessions:analysis-changed',
  'sessions:live-changed',
] as const;
// Events come in bursts. One count follows the last of them.
const SETTLED_MS = 1500;
const HOUR_MS = 3_600_000;

let isWatching = false;

/** Keeps the count true for the rest of the page's life. Only the first call does something. */
export function startUnanalyzedSessionsWatch() {
  if (isWatching) return;
  isWatching = true;
  let timer: ReturnType<typeof setTimeout>;
  for (const channel of COUNT_CHANGES) {
    window.ostelvan.on(channel, () => {
      clearTimeout(timer);
      timer = setTimeout(countUnanalyzed, SETTLED_MS);
    });
  }
  setInterval(unanalyzedSessionsStore.getState().refresh, HOUR_MS);
  countUnanalyzed();
}
