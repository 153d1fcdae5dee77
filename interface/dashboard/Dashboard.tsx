/*
 * Puts the loaded dashboard together: the data comes in as one set of props, and each section of
 * the layout gets its part. The sessions pass through withTitles first, so the list, the title
 * detection and the drill suggestion work from the same array. The import buttons end in
 * importHands, with a word for the place where the player clicked. The drill card needs its screen
 * to be there, the journal an address of the web site.
 */
import { useMemo, useState } from 'react';
import { KeyboardShortcutsModal } from '../commands/KeyboardShortcutsModal';
import { useHasScreen } from '../kit/screens';
import { outside } from '../service/outside';
import { useSessions } from '../sessions/sessionsStore';
import { useSessionTitleDetection } from '../sessions/titleDetection';
import { DashboardLayout } from './DashboardLayout';
import { DashboardTotals } from './DashboardTotals';
import type { DashboardData } from './dashboardData';
import { CoachDrillSuggestion } from './featureCards/CoachDrillSuggestion';
import { FeatureCards } from './featureCards/FeatureCards';
import { GettingStartedChecklist } from './GettingStartedChecklist';
import { QuickStartGuide } from './guide/QuickStartGuide';
import { HowItWorks } from './HowItWorks';
import { JournalSection } from './JournalSection';
import { PerformanceChart } from './PerformanceChart';
import { LeakPatternsSection } from './patterns/LeakPatternsSection';
import { TrainingPlanSection } from './plan/TrainingPlanSection';
import { RecentSessions } from './RecentSessions';
import { withTitles } from './recentSessions.view';
import { Welcome } from './Welcome';

type DashboardProps = DashboardData & { importHands: (source: string) => void };

/**
 * What isn't named here stays in `lists` and goes on to RecentSessions as a whole. Its own
 * `sessions` are among it, so the titled ones have to come after the spread to win.
 */
export function Dashboard({ stats, performance, importHands, ...lists }: DashboardProps) {
  const latest = useSessions(state => state.sessions);
  // It depends on lists.sessions and not on `lists`, because the rest object is a new one at each
  // render and would make the memo useless.
  const sessions = useMemo(() => withTitles(lists.sessions, latest), [lists.sessions, latest]);
  const hasScreen = useHasScreen();
  const [isShowingKeys, setShowingKeys] = useState(false);
  useSessionTitleDetection(sessions);
  // The empty list and the empty chart share this word, while the checklist and the walkthrough
  // send their own.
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
        cards={<FeatureCards />}
        side={
          <>
            <RecentSessions {...lists} sessions={sessions} onImport={importFirst} />
            {hasScreen('/drill') && <CoachDrillSuggestion isReturning={sessions.length > 0} />}
          </>
        }
        main={
          <>
            <TrainingPlanSection />
            <LeakPatternsSection />
            <PerformanceChart sessions={performance} links={lists.links} onImport={importFirst} />
            {outside.webSiteUrl && <JournalSection />}
            <GettingStartedChecklist onImport={() => importHands('checklist')} />
            <HowItWorks onImport={() => importHands('walkthrough')} onShowShortcuts={() => setShowingKeys(true)} />
          </>
        }
      />
      <QuickStartGuide />
      <KeyboardShortcutsModal isOpen={isShowingKeys} onClose={() => setShowingKeys(false)} />
    </>
  );
}
