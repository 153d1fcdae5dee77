import type { ReactElement } from 'react';
import { matchRoutes, Navigate, useLocation, useRoutes } from 'react-router';
import { ImportButton, SessionsPage } from '../archive';
import { DashboardPage } from '../dashboard';
import { Onboarding } from '../onboarding';
import { SessionDetail, SessionTitleBar } from '../session';
import { type PageFrame, PageLayout } from './frame/PageLayout';
import { ScreenBoundary } from './frame/ScreenBoundary';

type ScreenRoute = {
  path: string;
  element: ReactElement;
  /** What the frame shows around the screen. A screen without one fills the window itself. */
  frame?: PageFrame;
};

const FIRST_RUN: ScreenRoute = { path: '/onboarding/*', element: <Onboarding /> };

/** Every screen has its line here. Navigation, menus and cards lead only to what this table holds. */
const ROUTES: ScreenRoute[] = [
  { path: '/', element: <DashboardPage />, frame: { title: 'Dashboard' } },
  {
    path: '/sessions',
    element: <SessionsPage />,
    frame: { title: 'Sessions', backPath: '/', actions: <ImportButton /> },
  },
  {
    path: '/session/:id',
    element: <SessionDetail kind="session" />,
    frame: { bar: <SessionTitleBar kind="session" />, collapsed: true },
  },
  {
    path: '/sitting/:id',
    element: <SessionDetail kind="sitting" />,
    frame: { bar: <SessionTitleBar kind="sitting" />, collapsed: true },
  },
  FIRST_RUN,
];

export const hasScreen = (path: string) => matchRoutes(ROUTES, path) !== null;

/** The screen of the current address. Before the first run is complete, every address leads there. */
export function Screens({ isOnboarded }: { isOnboarded: boolean }) {
  const location = useLocation();
  const routes = isOnboarded ? ROUTES : [FIRST_RUN];
  const elsewhere = { path: '*', element: <Navigate to={isOnboarded ? '/' : '/onboarding'} replace /> };
  // Given the location, a screen that is leaving keeps its own parameters to the end.
  const element = useRoutes([...routes, elsewhere], location);
  const screen = <ScreenBoundary path={location.pathname}>{element}</ScreenBoundary>;
  const frame = matchRoutes(routes, location)?.[0]?.route.frame;
  if (!frame) return screen;
  return (
    // A screen with its own bar gets a frame of its own, in which the sidebar is narrow from the start.
    <PageLayout key={frame.bar ? 'own' : 'common'} {...frame}>
      {screen}
    </PageLayout>
  );
}
