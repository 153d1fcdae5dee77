import { analytics } from '../analytics/analytics';
import { whenSettled } from '../kit/live';
import { knownSessions, sessionLists, updateSession } from '../sessions/sessionsStore';
import { endVisit, forgetSelected } from './archiveVisit';
import { readBuyIns } from './buyIns';
import { readFlags } from './sessionFlags';

// The sittings of a watched file are worked out after it is announced, and nobody tells when that is done.
const SITTINGS_FOLLOW_MS = 10_000;

/** Reads what the archive shows beside the lists of sessions, until the function that it gives is called. */
export function followArchive() {
  const takeUpLists = () => {
    void readBuyIns(knownSessions().sessions);
    forgetSelected(knownSessions());
  };
  const stops = [
    sessionLists.store.subscribe(takeUpLists),
    whenSettled(['watcher:file-imported'], SITTINGS_FOLLOW_MS, sessionLists.reread),
    window.ostelvan.on('watcher:file-imported', ({ sessionId }) => refreshSession(sessionId).catch(logFailure)),
  ];

  analytics.openSessions();
  takeUpLists();
  readFlags().catch(logFailure);
  return () => {
    for (const stop of stops) stop();
    endVisit();
  };
}

/** Shows new hands of a known session at once. What follows from them comes with the next reading. */
async function refreshSession(sessionId: number) {
  if (!knownSessions().sessions.some(({ id }) => id === sessionId)) return;
  const session = await window.ostelvan.db.getSession(sessionId);
  if (session) updateSession(sessionId, session);
}

const logFailure = (error: unknown) => console.error('Failed to load sessions:', error);
