import { type ReactElement, Suspense, useEffect } from 'react';
import { matchRoutes, Navigate, useLocation, useRoutes } from 'react-router';
import { type PageFrame, PageLayout } from './frame/PageLayout';
import { ScreenBoundary } from './frame/ScreenBoundary';
import { type Loadable, loadable } from './loadable';

const analyze = loadable(() => import('../analyze'));
const archive = loadable(() => import('../archive'));
const dashboard = loadable(() => import('../dashboard'));
const handDetail = loadable(() => import('../handDetail'));
const hands = loadable(() => import('../hands'));
const fieldManual = loadable(() => import('../fieldManual'));
const onboarding = loadable(() => import('../onboarding'));
const leaks = loadable(() => import('../leaks'));
const players = loadable(() => import('../players'));
const session = loadable(() => import('../session'));
const spots = loadable(() => import('../spots'));
const settings = loadable(() => import('../settings'));

const Analyze = analyze('Analyze');
const AnalyzeTitleBar = analyze('AnalyzeTitleBar');
const NLInputPage = analyze('NLInputPage');
const DashboardPage = dashboard('DashboardPage');
const HandDetailPage = handDetail('HandDetailPage');
const HandLibraryRoute = hands('HandLibraryRoute');
const ImportButton = archive('ImportButton');
const Onboarding = onboarding('Onboarding');
const Leaks = leaks('Leaks');
const FieldManualPage = fieldManual('FieldManualPage');
const PlayerArchetypesPage = fieldManual('PlayerArchetypesPage');
const PlayersPage = players('PlayersPage');
const MySpotsPage = spots('MySpotsPage');
const SessionDetail = session('SessionDetail');
const SessionsPage = archive('SessionsPage');
const SessionTitleBar = session('SessionTitleBar');
const Settings = settings('Settings');

type ScreenRoute = {
  path: string;
  /** Made of a component that is `loadable`. */
  element: ReactElement;
  /** What the frame shows around the screen. A screen without one fills the window itself. */
  frame?: PageFrame;
};

const FIRST_RUN: ScreenRoute = { path: '/onboarding/*', element: <Onboarding /> };

/** Every screen has its line here. Navigation, menus and cards lead only to what this table holds. */
const ROUTES: ScreenRoute[] = [
  { path: '/', element: <DashboardPage />, frame: { title: 'Dashboard' } },
  { path: '/analyze', element: <Analyze />, frame: { bar: <AnalyzeTitleBar />, collapsed: true } },
  { path: '/nl-input', element: <NLInputPage />, frame: {} },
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
  {
    path: '/players/:name?',
    element: <PlayersPage />,
    frame: { title: 'Players', backPath: '/', transitionKey: 'players' },
  },
  { path: '/leaks', element: <Leaks />, frame: { title: 'My Leaks', backPath: '/' } },
  { path: '/spots', element: <MySpotsPage />, frame: { title: 'My Spots', backPath: '/' } },
  { path: '/hand/:id', element: <HandDetailPage /> },
  { path: '/hands', element: <HandLibraryRoute />, frame: { title: 'Library' } },
  { path: '/settings', element: <Settings />, frame: { title: 'Settings', backPath: '/' } },
  {
    path: '/field-manual',
    element: <FieldManualPage />,
    frame: { title: 'Field Manual', backPath: '/players' },
  },
  {
    path: '/archetypes',
    element: <PlayerArchetypesPage />,
    frame: { title: 'Player Archetypes', backPath: '/players' },
  },
  FIRST_RUN,
];

export const hasScreen = (path: string) => matchRoutes(ROUTES, path) !== null;

/** The screen of the current address. Before the first run is complete, every address leads there. */
export function Screens({ isOnboarded }: { isOnboarded: boolean }) {
  const location = useLocation();
  useEffect(() => void requestIdleCallback(loadNextScreens), []);
  // While the old screen leaves. Once it is gone, nothing could be shown until the code is there.
  useEffect(() => loadScreen(location.pathname), [location.pathname]);
  const routes = isOnboarded ? ROUTES : [FIRST_RUN];
  const elsewhere = { path: '*', element: <Navigate to={isOnboarded ? '/' : '/onboarding'} replace /> };
  // Given the location, a screen that is leaving keeps its own parameters to the end.
  const element = useRoutes([...routes, elsewhere], location);
  const frame = matchRoutes(routes, location)?.[0]?.route.frame;
  // Above everything that changes: so the old screen stays until the new one's code is there.
  return <Suspense>{inFrame(element, frame, location.pathname)}</Suspense>;
}

/** A screen that breaks leaves the frame standing, unless a part of the frame is its own. */
function inFrame(screen: ReactElement | null, frame: PageFrame | undefined, path: string) {
  const alone = <ScreenBoundary path={path}>{screen}</ScreenBoundary>;
  if (!frame) return alone;
  if (!frame.bar) return <PageLayout {...frame}>{alone}</PageLayout>;
  return (
    <ScreenBoundary path={path}>
      <PageLayout {...frame}>{screen}</PageLayout>
    </ScreenBoundary>
  );
}

/** The code of the first screen comes while it is still being found out whether it may be shown. */
export function loadFirstScreen() {
  loadScreen(location.hash.slice(1) || '/');
  void Onboarding.load();
}

function loadScreen(path: string) {
  const [match] = matchRoutes(ROUTES, path) ?? [];
  void (match?.route.element.type as Loadable<object> | undefined)?.load();
}

/** What the player is likely to open next is there before he does. */
function loadNextScreens() {
  for (const { load } of [DashboardPage, SessionsPage, SessionDetail, Settings]) void load();
}
