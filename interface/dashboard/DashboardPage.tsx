import { useEffect } from 'react';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { WatcherStatusBar } from '../imports/WatcherStatusBar';
import { FailedScreen } from '../pieces/FailedScreen';
import { Dashboard } from './Dashboard';
import { DashboardLoading } from './DashboardLoading';
import { useDashboardData } from './dashboardData';
import { followDashboard, readDashboard } from './followDashboard';
import { useDashboardImport } from './useDashboardImport';

/** The screen that a player sees every day: where he stands, and what he played last. */
export function DashboardPage() {
  const { data, hasFailed } = useDashboardData();
  const importHands = useDashboardImport();
  useEffect(followDashboard, []);
  useGlobalShortcuts({ onImport: importHands });

  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1 overflow-y-auto">
        {data && <Dashboard {...data} importHands={importHands} />}
        {!data && hasFailed && <FailedScreen title="Your hands can't be read right now" onRetry={readDashboard} />}
        {!data && !hasFailed && <DashboardLoading />}
      </div>
      <WatcherStatusBar />
    </div>
  );
}
