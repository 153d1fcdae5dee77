/*
 * Lays out the page of one open session: header, figures, summary, story and insights, warnings,
 * strengths and the progression chart. The session itself gives the first figures, while the intel
 * report, the study and the hands arrive through hooks and fill in their parts later.
 * `performanceView`, `sessionOverviewView` and `preflopWarnings` turn all this into plain values,
 * and the components below only draw them. The scroll position lives outside React, in `place`, so
 * that it outlasts the unmounting of the page.
 */
import { CircleAlert, CircleCheck, Info, type LucideIcon, Swords, TrendingDown, TrendingUp, Zap } from 'lucide-react';
import { type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import type { LocalIntelReport } from '../../../bridge/requests';
import { useHeldValue } from '../../kit/heldPlace';
import { classes } from '../../look/classes';
import { LoadingShape } from '../../pieces/LoadingShape';
import { Tooltip } from '../../pieces/Tooltip';
import { useReplay } from '../../replay/replayStore';
import { hasPlayed } from '../../sessions/counted';
import { isTournament } from '../../sessions/sessionLabels';
import { isOnlyWatched } from '../../sessions/sessionResult';
import { useTournamentEnds } from '../../sessions/tournamentEnds';
import { useSessionIntel } from '../../sessions/useSessionIntel';
import { chooseHand } from '../chosenHand';
import { SessionInsights, SessionStory } from '../insights';
import { type ShownSession, useOpenSession } from '../openSession';
import type { ResultUnit } from '../progression/progressionChart.view';
import { SessionProgressionChart } from '../progression/SessionProgressionChart';
import { reviewHands } from '../study/openMoment';
import { useOpenStudy } from '../study/openStudy';
import { reviewOf } from '../study/sessionAnalysis.view';
import { useSessionAnalysis } from '../study/useSessionAnalysis';
import {
  AnalysisInvitation,
  PartialAnalysis,
  PerformanceTile,
  SessionSummary,
  StrengthsAndImprovements,
} from './Performance';
import { performanceView } from './performance.view';
import type { StatWarning } from './preflopStats';
import { SessionHeader } from './SessionHeader';
import { preflopWarnings, sessionOverviewView } from './sessionOverview.view';

/** How far the overview of the last session was scrolled, for the way back from a hand. */
const place = { sessionKey: '', scrollTop: 0 };

/**
 * `isSitting` goes to the intel request and into the key of the page, since the id alone does not
 * tell a sitting from a session.
 */
type SessionOverviewProps = {
  session: ShownSession;
  isSitting: boolean;
  onTitleChange?: (title: string) => void;
};

/** What a session came to. */
export function SessionOverview({ session, isSitting, onTitleChange }: SessionOverviewProps) {
  const hands = useOpenSession(state => state.hands);
  const moments = useReplay(replay => replay.milestones);
  // The unit decides which field of a hand is charted, and whether the chart can be drawn before
  // all hands are there.
  const unit = isTournament(session) ? 'chips' : 'BB';
  const results = useResults(unit);
  const intel = useSessionIntel(session.id, { sitting: isSitting });
  // Null until the report is there. The header and the tiles are drawn without it, but there are
  // no warnings yet.
  const measure = intel.data?.measure ?? null;
  const view = sessionOverviewView(session, useTournamentEnds(), measure);
  const warnings = preflopWarnings(session, measure);
  const performance = usePerformance(session);
  // Sitting 7 and session 7 become "true 7" and "false 7", so neither takes over the other's
  // scroll position or held insights.
  const sessionKey = `${isSitting} ${session.id}`;
  const scroller = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so the page does not show its top first and
  // then jump. The position is taken up only if it was saved under the same key, and the browser
  // limits it to the height the content has at that moment.
  useLayoutEffect(() => {
    if (place.sessionKey === sessionKey) scroller.current!.scrollTop = place.scrollTop;
  }, [sessionKey]);

  // Each part decides for itself whether it has something to show. The key on the story and
  // insights remounts them for another session, which drops the report held for the previous one.
  // The warnings section also appears while the intel is loading, with its heading over an empty
  // list. For the chart, null results mean "not known yet" and show a loading shape, while an
  // empty list, or a session without played hands, shows nothing.
  return (
    <div
      ref={scroller}
      onScroll={event => Object.assign(place, { sessionKey, scrollTop: event.currentTarget.scrollTop })}
      className="h-full overflow-y-auto"
    >
      <div className="@container mx-auto flex max-w-[1040px] flex-col gap-6 p-6 pb-12">
        {performance.partial && <PartialAnalysis {...performance.partial} />}
        <SessionHeader room={session.room} view={view} onTitleChange={onTitleChange} />
        <dl className="grid grid-cols-2 gap-4 @min-[560px]:grid-cols-4 @min-[900px]:grid-cols-[repeat(4,1fr)_1.6fr] [&>:last-child]:@max-[899px]:col-span-full">
          {view.tiles.map(tile => (
            <StatBar key={tile.label} {...tile} />
          ))}
          <PerformanceTile performance={performance} />
        </dl>
        <SessionSummary performance={performance} />
        <StoryAndInsights
          key={sessionKey}
          around={scroller}
          intel={intel}
          isCollection={view.isCollection}
          isTournament={isTournament(session)}
          isAnalyzed={performance.isAnalyzed}
        />
        {!isOnlyWatched(session) && (warnings.length > 0 || intel.loading) && (
          <section>
            <h3 className="type-caption mb-3 text-text-2">Stats Analysis</h3>
            <ul className="flex flex-wrap gap-2">
              {warnings.map(warning => (
                <li key={warning.key}>
                  <Warning {...warning} />
                </li>
              ))}
            </ul>
          </section>
        )}
        <StrengthsAndImprovements strengths={performance.strengths} improvements={performance.improvements} />
        {!performance.isAnalyzed && !isOnlyWatched(session) && <AnalysisInvitation />}
        {results === null && <LoadingShape className="h-[406px] rounded-card" />}
        {results !== null && results.length > 0 && hasPlayed(session) && (
          <SessionProgressionChart
            results={results}
            unit={unit}
            hands={hands}
            moments={moments}
            onHandClick={chooseHand}
          />
        )}
      </div>
    </div>
  );
}

/**
 * Gathers the hands, the review and the counts for `performanceView`, and adds `isAnalyzed`, which
 * the page needs as well. The memo keeps the same object until one of the inputs changes, so a new
 * input to the view must also go into the dependency list.
 */
function usePerformance(session: ShownSession) {
  const hands = useOpenSession(state => state.hands);
  const { isAnalyzed } = useSessionAnalysis(session);
  const review = useOpenStudy(study => reviewOf(session, study));
  // Null as long as the study has no status, which the summary treats differently from a study
  // that counted zero hands.
  const counts = useOpenStudy(({ status }) => status?.counts ?? null);
  return useMemo(
    () => ({
      isAnalyzed,
      ...performanceView({
        handCount: session.hand_count,
        isOnlyWatched: isOnlyWatched(session),
        hands,
        isAnalyzed,
        review,
        counts,
      }),
    }),
    [session, hands, isAnalyzed, review, counts],
  );
}

/**
 * `isTournament` is not read by name in the component: it stays in the rest object `kind` and is
 * passed on to the insights.
 */
type StoryAndInsightsProps = {
  intel: ReturnType<typeof useSessionIntel>;
  isCollection: boolean;
  isTournament: boolean;
  isAnalyzed: boolean;
  around: RefObject<HTMLElement | null>;
};

/** What the hands themselves tell, once there are enough of them. */
function StoryAndInsights({ intel, isCollection, isAnalyzed, around, ...kind }: StoryAndInsightsProps) {
  const { data: latest, loading } = intel;
  // What is drawn is the held report, not the latest one. `hasGoneOn` is the test for a newer
  // report that may take its place by itself.
  const data = useHeldValue(latest, { around, comesByItself: hasGoneOn });
  // Loading is asked of the latest request and comes first, so a held report is not drawn while it
  // is true. After that, a missing report and one with too few hands both draw nothing.
  if (loading) return <LoadingShape className="h-[640px] rounded-card" />;
  if (!data?.sufficient) return null;
  // The study opens on a list of hands, so the single hand is wrapped in one.
  const review = (handId: number) => reviewHands([handId], 'Hand review');
  return (
    <>
      <SessionStory story={data.story} onReviewHand={review} />
      <SessionInsights data={data} onReviewHand={review} collection={isCollection} isAnalyzed={isAnalyzed} {...kind} />
    </>
  );
}

/**
 * Only a report with more hands counts as going on: 40 to 41 does, while 40 to 40, or a smaller
 * number, does not.
 */
const hasGoneOn = (shown: LocalIntelReport, next: LocalIntelReport) => next.meta.handCount > shown.meta.handCount;

/** Of all hands. Null while they are unknown. */
function useResults(unit: ResultUnit) {
  // This takes the whole state, so any change in the open session renders the page again. The memo
  // below keeps the list itself stable for the chart.
  const { hands, hasAllHands, results } = useOpenSession(state => state);
  return useMemo(() => {
    // Until all hands are loaded, the ready list in `results` serves for big blinds. There is no
    // such list for chips, so a tournament has to wait and gets null.
    if (!hasAllHands) return unit === 'BB' ? results : null;
    // A hand without a result counts as 0 instead of being left out, so the list keeps one entry
    // for each hand, in the same order as `hands`.
    return hands.map(hand => (unit === 'BB' ? hand.hero_winning_bb : hand.hero_winning) ?? 0);
  }, [hands, hasAllHands, results, unit]);
}

/**
 * `barPct` is used as a CSS width as it comes, so the caller has to keep it between 0 and 100.
 */
const StatBar = ({ label, figure, barPct }: { label: string; figure: string; barPct: number }) => (
  <div className="rounded-card border border-line bg-card px-5 py-4">
    <dt className="type-caption text-text-2">{label}</dt>
    <dd className="mt-1.5 font-semibold text-[24px] leading-8 tracking-[-0.01em]">{figure}</dd>
    <div className="mt-3 h-1 overflow-hidden rounded-full bg-white/10">
      <div className="h-full rounded-full bg-text-2" style={{ width: `${barPct}%` }} />
    </div>
  </div>
);

/**
 * The record type demands an entry for each icon name in `StatWarning`, so a name added there does
 * not compile until it has an icon here.
 */
const ICONS: Record<StatWarning['icon'], LucideIcon> = {
  alert: CircleAlert,
  info: Info,
  check: CircleCheck,
  falling: TrendingDown,
  rising: TrendingUp,
  swords: Swords,
  lightning: Zap,
};
/**
 * A caution and a warning share one colour, so only the icon and the words tell them apart.
 */
const SEVERITY_COLORS: Record<StatWarning['severity'], string> = {
  good: 'text-good',
  caution: 'text-caution',
  warning: 'text-caution',
  info: 'text-text-2',
};

/**
 * The pill shows the short text and keeps the advice in the tooltip, which opens without delay. It
 * is a button without a click handler, because a button can take the keyboard focus.
 */
function Warning({ icon, severity, short, detail }: StatWarning) {
  const Icon = ICONS[icon];
  return (
    <Tooltip text={detail} placement="top" openAfterMs={0}>
      <button
        type="button"
        className="type-small inline-flex h-8 cursor-help items-center gap-2 rounded-full border border-line-strong bg-card px-3"
      >
        <Icon size={16} strokeWidth={1.75} className={classes('shrink-0', SEVERITY_COLORS[severity])} aria-hidden />
        {short}
      </button>
    </Tooltip>
  );
}
