/*
 * Shows one of three things above the status bar: the dashboard, a failure with a way to try
 * again, or the loading shapes. The import command and the buttons in the dashboard both end in
 * importToDashboard.
 */
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { WatcherStatusBar } from '../imports/WatcherStatusBar';
import { useLive } from '../kit/live';
import { FailedScreen } from '../pieces/FailedScreen';
import { Dashboard } from './Dashboard';
import { DashboardLoading } from './DashboardLoading';
import { dashboard } from './dashboardData';
import { importToDashboard } from './importToDashboard';

/** The screen that a player sees every day: where he stands, and what he played last. */
export function DashboardPage() {
  const { data, hasFailed, reread } = useLive(dashboard);
  useGlobalShortcuts({ onImport: importToDashboard });

  // Data goes before failure: with both there, the dashboard stays and the failed screen doesn't
  // cover it.
  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1 overflow-y-auto">
        {data && <Dashboard {...data} importHands={importToDashboard} />}
        {!data && hasFailed && <FailedScreen title="Your hands can't be read right now" onRetry={reread} />}
        {!data && !hasFailed && <DashboardLoading />}
      </div>
      <WatcherStatusBar />
    </div>
  );
}
