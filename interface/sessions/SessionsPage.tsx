import { useEffect, useRef } from 'react';
import { useGlobalShortcuts } from '../app/frame/useGlobalShortcuts';
import { useImportNotifications } from '../app/imports/importNotifications';
import { FailedState } from '../app/pieces/FailedState';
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
  useGlobalShortcuts({ onImport: importHands, onSearch: () => search.current?.focus() });

  if (!isLoaded && hasFailed) return <Failed />;
  if (!isLoaded) return <SessionsLoading />;
  return sessions.length === 0 ? <SessionsEmptyState /> : <Archive search={search} />;
}

const Failed = () => (
  <div className="grid h-full place-items-center">
    <FailedState
      title="Your sessions can't be read right now"
      text="Nothing has been changed. If it happens again, start Ostelvan anew."
      onRetry={readArchive}
    />
  </div>
);
