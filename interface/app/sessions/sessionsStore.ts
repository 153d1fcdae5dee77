import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { SessionSittingLink } from '../../../bridge/requests';
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import { createLatest } from '../latest';

export type SessionLists = { sessions: SessionRow[]; sittings: SittingRow[]; links: SessionSittingLink[] };
type SessionsStore = SessionLists & { isLoaded: boolean };

/** All sessions, sittings and the links between them, for every part of the page that lists or counts them. */
export const sessionsStore = createStore<SessionsStore>()(
  subscribeWithSelector((): SessionsStore => ({ sessions: [], sittings: [], links: [], isLoaded: false })),
);

export const useSessions = <T>(select: (state: SessionsStore) => T) => useStore(sessionsStore, select);

const latest = createLatest();
/** The last reading, done or under way. None when something has changed since it began. */
let reading: Promise<void> | null = null;
let isWatching = false;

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
}

/** Puts a title that was found later into the list. */
export function setSessionTitle(sessionId: number, title: string) {
  sessionsStore.setState(({ sessions }) => ({
    sessions: sessions.map(session => (session.id === sessionId ? { ...session, title } : session)),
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
    if (isLatest()) sessionsStore.setState({ sessions, sittings, links, isLoaded: true });
    else await loadSessions();
  } catch (error) {
    if (isLatest()) reading = null;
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
  on('watcher:session-title-detected', ({ sessionId, title }) => setSessionTitle(sessionId, title));
}
