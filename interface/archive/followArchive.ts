import { analytics } from '../analytics/analytics';
import {
  loadSessions,
  onSessionsChanged,
  sessionsChanged,
  sessionsStore,
  updateSession,
} from '../sessions/sessionsStore';
import { endVisit, forgetSelected } from './archiveVisit';
import { readBuyIns } from './buyIns';
import { readFlags } from './sessionFlags';

// During an import the lists change many times a second.
const AT_MOST_EVERY_MS = 5000;

/** Reads what the archive shows, now and after changes, until the function that it gives is called. */
export function followArchive() {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const readSoon = () => {
    timer ??= setTimeout(() => {
      timer = undefined;
      void readArchive();
    }, AT_MOST_EVERY_MS);
  };
  const subscriptions = [
    onSessionsChanged(readSoon),
    window.ostelvan.on('watcher:file-imported', ({ sessionId }) => refreshSession(sessionId).catch(logFailure)),
    sessionsStore.subscribe(
      state => state.sessions,
      sessions => void readBuyIns(sessions),
      { fireImmediately: true },
    ),
    sessionsStore.subscribe(forgetSelected),
  ];

  analytics.openSessions();
  void readArchive();
  readFlags().catch(logFailure);
  return () => {
    clearTimeout(timer);
    for (const unsubscribe of subscriptions) unsubscribe();
    endVisit();
  };
}

/** A failed reading leaves the lists as they are. Only who has none yet is told. */
export const readArchive = () => loadSessions().catch(logFailure);

/** For whoever has just changed sessions. */
export function rereadArchive() {
  sessionsChanged();
  return readArchive();
}

/** Shows new hands of a known session at once. What follows from them comes with the next reading. */
async function refreshSession(sessionId: number) {
  if (!sessionsStore.getState().sessions.some(({ id }) => id === sessionId)) return;
  const session = await window.ostelvan.db.getSession(sessionId);
  if (session) updateSession(sessionId, session);
}

const logFailure = (error: unknown) => console.error('Failed to load sessions:', error);
