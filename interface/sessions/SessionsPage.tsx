/*
 * Picks one of four views from the state of the sessions store: failure, loading, empty or the
 * archive. The hooks stand before the early returns, so they run in every view.
 */
import { useEffect, useRef } from 'react';
import { useGlobalShortcuts } from '../app/frame/useGlobalShortcuts';
import { useImportNotifications } from '../app/imports/importNotifications';
import { FailedScreen } from '../app/pieces/FailedScreen';
import { useSessions } from '../app/sessions/sessionsStore';
import { useSessionTitleDetection } from '../app/sessions/titleDetection';
import { Archive } from './Archive';
import { SessionsEmptyState } from './empty/SessionsEmptyState';
import { followArchive, readArchive } from './followArchive';
import { importHands } from './importHands';
import { SessionsLoading } from './SessionsLoading';

/** Everything that was imported, session by session. */
export function SessionsPage() {
  const { sessions, isLoaded, hasFailed } = useSessions(state => state);
  const search = useRef<HTMLInputElement>(null);
  useEffect(followArchive, []);
  useSessionTitleDetection(sessions);
  useImportNotifications();
  // The ref is empty until the archive has put its field there, so the search shortcut does
  // nothing before that.
  useGlobalShortcuts({ onImport: importHands, onSearch: () => search.current?.focus() });

  // Has to come before the loading check, which would otherwise hide a failed first read. Once
  // sessions are loaded, a later failure leaves them on screen.
  if (!isLoaded && hasFailed) {
    return <FailedScreen title="Your sessions can't be read right now" onRetry={readArchive} />;
  }
  if (!isLoaded) return <SessionsLoading />;
  return sessions.length === 0 ? <SessionsEmptyState /> : <Archive search={search} />;
}
