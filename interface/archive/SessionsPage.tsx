/*
 * Reads the session lists and picks what stands on the page: a failure, a loading shape, the empty
 * state or the archive. It also owns the ref of the search field, which the search shortcut
 * focuses.
 */
import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { useLive } from '../kit/live';
import { FailedScreen } from '../pieces/FailedScreen';
import { sessionLists, useSessions } from '../sessions/sessionsStore';
import { useSessionTitleDetection } from '../sessions/titleDetection';
import { Archive } from './Archive';
import { SessionsEmptyState } from './empty/SessionsEmptyState';
import { followArchive } from './followArchive';
import { SessionsLoading } from './SessionsLoading';

/** Everything that was imported, session by session. */
export function SessionsPage() {
  // A failure matters just while there is no data: lists that were read before stay on screen.
  const { data, hasFailed, reread } = useLive(sessionLists);
  const sessions = useSessions(lists => lists.sessions);
  const search = useRef<HTMLInputElement>(null);
  const { key, state } = useLocation();
  // The location key differs for each navigation, so every visit with isFromStart mounts a fresh
  // Archive. Other visits share the key null.
  const visitKey = state?.isFromStart ? key : null;
  useEffect(followArchive, []);
  useSessionTitleDetection(sessions);
  useGlobalShortcuts({ onSearch: () => search.current?.focus() });

  if (!data && hasFailed) {
    return <FailedScreen title="Your sessions can't be read right now" onRetry={reread} />;
  }
  if (!data) return <SessionsLoading />;
  return sessions.length === 0 ? (
    <SessionsEmptyState />
  ) : (
    <Archive key={visitKey} search={search} visitKey={visitKey} />
  );
}
