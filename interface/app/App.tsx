/*
 * Builds the whole page once it is known whether the first run is complete. Until then a spinner
 * stands alone. Afterwards the version gate encloses the providers, and these enclose the router,
 * so that screens and dialogs can use them all. The small components beside the screens draw
 * nothing or lie above them, and those that read the address have to stay inside the router.
 */
import { MotionConfig } from 'motion/react';
import { useEffect } from 'react';
import { HashRouter, useLocation } from 'react-router';
import { analytics } from '../analytics/analytics';
import { ImportScopeDialogProvider } from '../imports/ImportScopeDialog';
import { ImportSourceDialogProvider } from '../imports/ImportSourceDialog';
import { startImportBanner } from '../imports/importBanner';
import { useImportNotifications } from '../imports/importNotifications';
import { ScreensProvider } from '../kit/screens';
import { ConfirmDialogProvider } from '../questions/ConfirmDialogProvider';
import { SessionFinishedDialog } from '../sessions/SessionFinishedDialog';
import { TableThemeProvider } from '../table/appearance/TableThemeProvider';
import { ToastProvider } from '../toasts/ToastProvider';
import { startUpdateBanner } from '../updates';
import { DossierHost } from './DossierHost';
import { MinVersionGate } from './gates/MinVersionGate';
import { useOnboarding } from './gates/onboardingStore';
import { StartSpinner } from './gates/StartSpinner';
import { MenuCommands } from './MenuCommands';
import { hasScreen, Screens } from './routes';

/** Everything that the user sees: behind the gates the screen of the current address, and what lies above all screens. */
export function App() {
  const isOnboarded = useOnboarding();
  // Both effects stand before the early return because hooks must run in the same order on every
  // render. The banners therefore start while the spinner is still shown.
  useEffect(startImportBanner, []);
  useEffect(startUpdateBanner, []);
  // Only null waits. False goes on to draw the screens, but without the menu commands and the
  // dialog of finished sessions.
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
              <HashRouter>
                <PageViews />
                <ImportNotices />
                {isOnboarded && <MenuCommands />}
                {isOnboarded && <SessionFinishedDialog />}
                <DossierHost />
                <Screens isOnboarded={isOnboarded} />
              </HashRouter>
            </ScreensProvider>
          </ToastProvider>
        </TableThemeProvider>
      </MinVersionGate>
    </MotionConfig>
  );
}

/** The steps of the first run tell of their import themselves. */
function ImportNotices() {
  // The pathname is the part of the address behind the hash, so this component works only below
  // the HashRouter.
  const { pathname } = useLocation();
  useImportNotifications(!pathname.startsWith('/onboarding'));
  return null;
}

/** Counts a view for each path, not for what is asked of the same screen. */
function PageViews() {
  const { pathname } = useLocation();
  // A change from "/sessions?page=1" to "/sessions?page=2" leaves the pathname as it was, so the
  // effect does not run again.
  useEffect(() => analytics.pageView(pathname), [pathname]);
  return null;
}
