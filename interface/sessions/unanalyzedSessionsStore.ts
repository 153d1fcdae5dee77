import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { goOnWith } from '../kit/goOnWith';
import { createLatest } from '../kit/latest';
import { followSessions, knownSessions, sessionLists } from './sessionsStore';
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

export const unanalyzedSessionsStore = createStore<UnanalyzedSessionsStore>()(set => ({
  ids: [],
  liveIds: [],
  popupOpen: false,
  refresh: async () => {
    await sessionLists.reread();
    await count();
  },
  setPopupOpen: popupOpen => set({ popupOpen }),
}));

export const useUnanalyzedSessions = <T>(select: (state: UnanalyzedSessionsStore) => T) =>
  useStore(unanalyzedSessionsStore, select);

const latest = createLatest();

async function count() {
  const isLatest = latest.begin();
  const liveIds = await window.ostelvan.sessions
    .getLive()
    .catch(goOnWith([], '[Sessions] Those still being played are not known'));
  if (!isLatest()) return;
  const { sessions, sittings } = knownSessions();
  const ids = unanalyzedSessionIds(sessions, sittings, liveIds, Date.now());
  unanalyzedSessionsStore.setState(({ popupOpen }) => ({ ids, liveIds, popupOpen: popupOpen && ids.length > 0 }));
}

const HOUR_MS = 3_600_000;

let isWatching = false;

/** Keeps the count true for the rest of the page's life. Only the first call does something. */
export function startUnanalyzedSessionsWatch() {
  if (isWatching) return;
  isWatching = true;
  sessionLists.store.subscribe(count);
  followSessions();
  window.ostelvan.on('sessions:live-changed', count);
  setInterval(unanalyzedSessionsStore.getState().refresh, HOUR_MS);
}
