import { useState } from 'react';
import { useAuthStore } from '../app/account/authStore';
import type { DashboardData } from '../app/dashboard/dashboardData';
import { KeyboardShortcutsModal } from '../app/dialogs/KeyboardShortcutsModal';
import { useSessions } from '../app/sessions/sessionsStore';
import { useSessionTitleDetection } from '../app/sessions/titleDetection';
import { DashboardLayout } from './DashboardLayout';
import { DashboardTotals } from './DashboardTotals';
import { HowItWorks } from './HowItWorks';
import { PerformanceChart } from './PerformanceChart';
import { RecentSessions } from './RecentSessions';

type DashboardProps = DashboardData & { importHands: (source: string) => void };

export function Dashboard({ stats, performance, importHands }: DashboardProps) {
  const lists = useSessions(state => state);
  const [isShowingKeys, setShowingKeys] = useState(false);
  useSessionTitleDetection(lists.sessions);
  const importFirst = () => importHands('dashboard_empty');

  return (
    <>
      <DashboardLayout
        top={
          <>
            <Welcome />
            <DashboardTotals stats={stats} />
          </>
        }
        side={<RecentSessions {...lists} onImport={importFirst} />}
        main={
          <>
            <PerformanceChart sessions={performance} links={lists.links} onImport={importFirst} />
            <HowItWorks onImport={() => importHands('walkthrough')} onShowShortcuts={() => setShowingKeys(true)} />
          </>
        }
      />
      <KeyboardShortcutsModal isOpen={isShowingKeys} onClose={() => setShowingKeys(false)} />
    </>
  );
}

function Welcome() {
  const name = useAuthStore(({ user }) => user?.given_name || user?.nickname);
  return (
    <header>
      <h1 className="type-heading">
        Welcome back{name && `, ${name}`}
        <span className="text-accent">.</span>
      </h1>
      <p className="mt-1 text-text-2">Review sessions, analyze hands, or import new data</p>
    </header>
  );
}
