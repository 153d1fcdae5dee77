import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { createLatest } from '../kit/latest';

export type SessionLists = { sessions: SessionRow[]; sittings: SittingRow[]; links: SessionSittingLink[] };
type SessionsStore = SessionLists & {
  isLoaded: boolean;
  /** The last reading failed. The lists are still those of the one before. */
  hasFailed: boolean;
};

/** All sessions, sittings and the links between them, for every part of the page that lists or counts them. */
export const sessionsStore = createStore<SessionsStore>()(
  subscribeWithSelector(
    (): SessionsStore => ({ sessions: [], sittings: [], links: [], isLoaded: false, hasFailed: false }),
  ),
);

export const useSessions = <T>(select: (state: SessionsStore) => T) => useStore(sessionsStore, select);

const latest = createLatest();
/** The last reading, done or under way. None when something has changed since it began. */
let reading: Promise<void> | null = null;
let isWatching = false;
const changeListeners = new Set<() => void>();

/** Reads the lists, unless nothing has changed since they were read. */
export async function loadSessions(): Promise<SessionLists> {
  watchChanges();
  reading ??= readLists();
  await reading;
  return sessionsStore.getState();
}

/** To be called by whoever changes sessions or sittings, before the next `loadSessions`. */
export function sessionsChanged() {
  reading = null;
  for (const listener of changeListeners) listener();
}

/** Hears that the lists have to be read again, until the function that it gives is called. */
export function onSessionsChanged(listener: () => void) {
  changeListeners.add(listener);
  return () => void changeListeners.delete(listener);
}

/** Puts what is newly known of one session into the list. */
export function updateSession(sessionId: number, changes: Partial<SessionRow>) {
  sessionsStore.setState(({ sessions }) => ({
    sessions: sessions.map(session => (session.id === sessionId ? { ...session, ...changes } : session)),
  }));
}

async function readLists() {
  const isLatest = latest.begin();
  const { db } = window.ostelvan;
  try {
    const [sessions, sittings, links] = await Promise.all([
      db.getSessions(),
      db.getSittings(),
      db.getSessionSittingLinks(),
    ]);
    // A database that can't be read answers empty lists too, but has no figures.
    if (sessions.length === 0 && !(await db.getDashboardStats()).basis) throw new Error('The sessions cannot be read');
    if (isLatest()) sessionsStore.setState({ sessions, sittings, links, isLoaded: true, hasFailed: false });
    else await loadSessions();
  } catch (error) {
    if (isLatest()) {
      reading = null;
      sessionsStore.setState({ hasFailed: true });
    }
    throw error;
  }
}

const CHANGES = [
  'watcher:file-imported',
  'watcher:bulk-import-complete',
  'watcher:hands-recomputed',
  'sessions:analysis-changed',
] as const;
// The sittings of a watched file are worked out after it is announced, and nobody tells when that is done.
const SITTINGS_FOLLOW_MS = 10_000;

function watchChanges() {
  if (isWatching) return;
  isWatching = true;
  const { on } = window.ostelvan;
  for (const channel of CHANGES) on(channel, sessionsChanged);
  on('watcher:file-imported', () => void setTimeout(sessionsChanged, SITTINGS_FOLLOW_MS));
  on('watcher:session-title-detected', ({ sessionId, title }) => updateSession(sessionId, { title }));
}
