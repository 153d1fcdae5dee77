import { type ReactElement, useCallback, useEffect, useState } from 'react';
import { type Location, matchRoutes, useLocation, useNavigate, useRoutes } from 'react-router';
import { AnalyzeLoading } from '../analyze/AnalyzeLoading';
import { ImportButton } from '../archive/ImportButton';
import { SessionsLoading } from '../archive/SessionsLoading';
import { DashboardLoading } from '../dashboard/DashboardLoading';
import { useLoaded } from '../kit/latest';
import { type Loadable, loadable } from '../kit/loadable';
import { SessionLoading } from '../session/SessionLoading';
import { type PageFrame, PageLayout, TitleBar } from './frame/PageLayout';
import { ScreenBoundary } from './frame/ScreenBoundary';
import { ScreenShape } from './frame/ScreenShape';
import { StartSpinner } from './gates/StartSpinner';

const analyze = loadable(() => import('../analyze'));
const archive = loadable(() => import('../archive'));
const dashboard = loadable(() => import('../dashboard'));
const drills = loadable(() => import('../drills'));
const handDetail = loadable(() => import('../handDetail'));
const hands = loadable(() => import('../hands'));
const fullHands = loadable(() => import('../fullHands'));
const fieldManual = loadable(() => import('../fieldManual'));
const onboarding = loadable(() => import('../onboarding'));
const leaks = loadable(() => import('../leaks'));
const patternsPage = loadable(() => import('../patternsPage'));
const planPage = loadable(() => import('../planPage'));
const players = loadable(() => import('../players'));
const session = loadable(() => import('../session'));
const spots = loadable(() => import('../spots'));
const spotTrainer = loadable(() => import('../spotTrainer'));
const settings = loadable(() => import('../settings'));

const Analyze = analyze('Analyze', <ScreenShape of={AnalyzeLoading} />);
const AnalyzeTitleBar = analyze('AnalyzeTitleBar', <TitleBar title="Analyze" backPath="/" />);
const NLInputPage = analyze('NLInputPage', <ScreenShape />);
const DashboardPage = dashboard('DashboardPage', <ScreenShape of={DashboardLoading} />);
const DrillPlayPage = fullHands('DrillPlayPage', <ScreenShape />);
const DrillsPage = drills('DrillsPage', <ScreenShape />);
const HandDetailPage = handDetail('HandDetailPage', <ScreenShape className="mx-auto max-w-[1040px]" />);
const HandLibraryRoute = hands('HandLibraryRoute', <ScreenShape />);
const Onboarding = onboarding('Onboarding');
const Leaks = leaks('Leaks', <ScreenShape />);
const FieldManualPage = fieldManual('FieldManualPage', <ScreenShape />);
const PatternsPage = patternsPage('PatternsPage', <ScreenShape />);
const PlayerArchetypesPage = fieldManual('PlayerArchetypesPage', <ScreenShape />);
const PlayersPage = players('PlayersPage', <ScreenShape />);
const MySpotsPage = spots('MySpotsPage', <ScreenShape />);
const SessionDetail = session('SessionDetail', <ScreenShape of={SessionLoading} />);
const SessionsPage = archive('SessionsPage', <ScreenShape of={SessionsLoading} />);
const SessionTitleBar = session('SessionTitleBar', <TitleBar backPath="/sessions" />);
const SpotTrainerPage = spotTrainer('SpotTrainerPage', <ScreenShape />);
const TrainingPlanPage = planPage('TrainingPlanPage', <ScreenShape />);
const Settings = settings('Settings', <ScreenShape />);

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
  { path: '/drills', element: <DrillsPage />, frame: { title: 'Practice', backPath: '/' } },
  { path: '/drill', element: <SpotTrainerPage /> },
  { path: '/drill-play', element: <DrillPlayPage inRecapFrame={inRecapFrame} /> },
  { path: '/leaks', element: <Leaks />, frame: { title: 'My Leaks', backPath: '/' } },
  { path: '/spots', element: <MySpotsPage />, frame: { title: 'My Spots', backPath: '/' } },
  { path: '/patterns', element: <PatternsPage />, frame: { title: 'Patterns', backPath: '/' } },
  { path: '/training-plan', element: <TrainingPlanPage />, frame: { title: 'Training plan', backPath: '/' } },
  { path: '/hand/:id', element: <HandDetailPage /> },
  { path: '/hands', element: <HandLibraryRoute />, frame: { title: 'Library', backPath: '/' } },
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

/** Hands are played in the whole window. What became of them stands among the other screens. */
function inRecapFrame(recap: ReactElement) {
  return (
    <PageLayout title="Recap" backPath="/drills" collapsed>
      {recap}
    </PageLayout>
  );
}

const BEFORE_FIRST_RUN = [FIRST_RUN];

export const hasScreen = (path: string) => matchRoutes(ROUTES, path) !== null;

/** The screen of the current address. Before the first run is complete, every address leads there. */
export function Screens({ isOnboarded }: { isOnboarded: boolean }) {
  const routes = isOnboarded ? ROUTES : BEFORE_FIRST_RUN;
  useKnownAddress(routes);
  const location = useShownLocation(routes);
  useEffect(() => void requestIdleCallback(loadNextScreens), []);
  return location ? <Screen routes={routes} location={location} /> : <StartSpinner />;
}

/**
 * Leads away from an address without a screen. The router's own way asks once for each address that is drawn: whoever came back
 * to it before the next one was drawn would stay there, in a blank window.
 */
function useKnownAddress(routes: ScreenRoute[]) {
  const navigate = useNavigate(); // another one for each address
  useEffect(() => {
    const home = routes === ROUTES ? '/' : '/onboarding';
    const leaveUnknown = () => {
      if (!screenAt(currentAddress(), routes)) void navigate(home, { replace: true });
    };
    leaveUnknown();
    addEventListener('hashchange', leaveUnknown);
    return () => removeEventListener('hashchange', leaveUnknown);
  }, [routes, navigate]);
}

/** So long a screen stays while the code of the next one comes. Later the player would notice that he waits. */
const STAYS_MS = 150;

/** The address whose screen is shown: a moment later than the current one, if its code has to come first. Null at the start. */
function useShownLocation(routes: ScreenRoute[]) {
  const location = useLocation();
  const [shown, setShown] = useState<Location | null>(null);
  const screen = screenAt(location.pathname, routes);
  const loadBriefly = useCallback(
    () => Promise.race([screen?.load(), new Promise(resolve => setTimeout(resolve, STAYS_MS))]),
    [screen],
  );
  const { loading } = useLoaded(!screen || screen.isLoaded() ? null : loadBriefly);
  if (screen && !loading && shown !== location) setShown(location);
  return shown;
}

function Screen({ routes, location }: { routes: ScreenRoute[]; location: Location }) {
  // Given the location, a screen that is leaving keeps its own parameters to the end.
  const element = useRoutes(routes, location);
  const frame = matchRoutes(routes, location)?.[0]?.route.frame;
  return inFrame(element, frame, location.pathname);
}

/** A screen that breaks leaves the frame standing, unless a part of the frame is its own. */
function inFrame(screen: ReactElement | null, frame: PageFrame | undefined, path: string) {
  const alone = <ScreenBoundary path={path}>{screen}</ScreenBoundary>;
  if (!frame) return alone;
  if (!frame.bar) {
    return (
      <PageLayout transitionKey={path} {...frame}>
        {alone}
      </PageLayout>
    );
  }
  return (
    <ScreenBoundary path={path}>
      <PageLayout {...frame}>{screen}</PageLayout>
    </ScreenBoundary>
  );
}

/** The code of the first screen comes while it is still being found out whether it may be shown. */
export function loadFirstScreen() {
  void screenAt(currentAddress())?.load();
  void Onboarding.load();
}

const currentAddress = () => location.hash.slice(1) || '/';

function screenAt(path: string, routes = ROUTES) {
  const [match] = matchRoutes(routes, path) ?? [];
  return match?.route.element.type as Loadable<object> | undefined;
}

/** What the player is likely to open next is there before he does. */
function loadNextScreens() {
  for (const { load } of [DashboardPage, SessionsPage, SessionDetail, Settings]) void load();
}
