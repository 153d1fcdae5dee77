import { useStore } from 'zustand';
import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { createLive } from '../kit/live';
import { readTournamentEnds } from './tournamentEnds';

export type SessionLists = { sessions: SessionRow[]; sittings: SittingRow[]; links: SessionSittingLink[] };

/** All sessions, sittings and the links between them, for every part of the page that lists or counts them. */
export const sessionLists = createLive<SessionLists>({
  failure: 'Failed to load sessions',
  read: readLists,
  after: [
    'watcher:file-imported',
    'watcher:bulk-import-complete',
    'watcher:hands-recomputed',
    'sessions:analysis-changed',
    'analysis:idsConfirmed',
  ],
  settledMs: 1500,
});

async function readLists() {
  const { db } = window.ostelvan;
  const [sessions, sittings, links] = await Promise.all([
    db.getSessions({ withoutMilestones: true }),
    db.getSittings({ withoutMilestones: true }),
    db.getSessionSittingLinks(),
  ]);
  // A database that can't be read answers empty lists too, but has no figures.
  if (sessions.length === 0 && !(await db.getDashboardStats()).basis) throw new Error('The sessions cannot be read');
  return { sessions, sittings, links };
}

const NONE: SessionLists = { sessions: [], sittings: [], links: [] };

/** What is known of the lists, for who needs no answer while they are read. */
export const knownSessions = () => sessionLists.store.getState().data ?? NONE;
export const useSessions = <T>(select: (lists: SessionLists) => T) =>
  useStore(sessionLists.store, ({ data }) => select(data ?? NONE));

/** Puts what is newly known of one session into the list. */
export function updateSession(sessionId: number, changes: Partial<SessionRow>) {
  const change = (session: SessionRow) => (session.id === sessionId ? { ...session, ...changes } : session);
  sessionLists.store.setState(({ data }) => ({ data: data && { ...data, sessions: data.sessions.map(change) } }));
}

/** Keeps the lists true for the rest of the page's life. */
export function followSessions() {
  sessionLists.follow();
  sessionLists.store.subscribe(({ data }) => void readTournamentEnds(data?.sessions ?? []));
  window.ostelvan.on('watcher:session-title-detected', ({ sessionId, title }) => updateSession(sessionId, { title }));
}
