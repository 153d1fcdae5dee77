import { MotionConfig } from 'motion/react';
import { useEffect } from 'react';
import { HashRouter, useLocation } from 'react-router';
import { TableThemeProvider } from '../table/appearance/TableThemeProvider';
import { analytics } from './analytics/analytics';
import { ConfirmDialogProvider } from './dialogs/ConfirmDialogProvider';
import { ImportScopeDialogProvider } from './dialogs/ImportScopeDialog';
import { ImportSourceDialogProvider } from './dialogs/ImportSourceDialog';
import { ScreensProvider } from './frame/screens';
import { MinVersionGate } from './gates/MinVersionGate';
import { useOnboarding } from './gates/onboardingStore';
import { StartSpinner } from './gates/StartSpinner';
import { ImportProgressBanner } from './imports/ImportProgressBanner';
import { hasScreen, Screens } from './routes';
import { ToastProvider } from './toasts/ToastProvider';

/** Everything that the user sees: behind the gates the screen of the current address, and what lies above all screens. */
export function App() {
  const isOnboarded = useOnboarding();
  if (isOnboarded === null) return <StartSpinner />;

  return (
    <MotionConfig reducedMotion="user">
      <MinVersionGate>
        <TableThemeProvider>
          <ToastProvider>
            <ScreensProvider value={hasScreen}>
              <ConfirmDialogProvider />
              <ImportSourceDialogProvider />
              <ImportScopeDialogProvider />
              <div className="flex h-full flex-col">
                <ImportProgressBanner />
                <div className="min-h-0 flex-1">
                  <HashRouter>
                    <PageViews />
                    <Screens isOnboarded={isOnboarded} />
                  </HashRouter>
                </div>
              </div>
            </ScreensProvider>
          </ToastProvider>
        </TableThemeProvider>
      </MinVersionGate>
    </MotionConfig>
  );
}

/** Counts a view for each path, not for what is asked of the same screen. */
function PageViews() {
  const { pathname } = useLocation();
  useEffect(() => analytics.pageView(pathname), [pathname]);
  return null;
}
