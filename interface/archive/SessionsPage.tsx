import { useEffect, useRef } from 'react';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import { useImportNotifications } from '../imports/importNotifications';
import { FailedScreen } from '../pieces/FailedScreen';
import { useSessions } from '../sessions/sessionsStore';
import { useSessionTitleDetection } from '../sessions/titleDetection';
import { Archive } from './Archive';
import { SessionsEmptyState } from './empty/SessionsEmptyState';
import { followArchive, readArchive } from './followArchive';
import { SessionsLoading } from './SessionsLoading';

/** Everything that was imported, session by session. */
export function SessionsPage() {
  const { sessions, isLoaded, hasFailed } = useSessions(state => state);
  const search = useRef<HTMLInputElement>(null);
  useEffect(followArchive, []);
  useSessionTitleDetection(sessions);
  useImportNotifications();
  useGlobalShortcuts({ onImport: importHands, onSearch: () => search.current?.focus() });

  if (!isLoaded && hasFailed) {
    return <FailedScreen title="Your sessions can't be read right now" onRetry={readArchive} />;
  }
  if (!isLoaded) return <SessionsLoading />;
  return sessions.length === 0 ? <SessionsEmptyState /> : <Archive search={search} />;
}
