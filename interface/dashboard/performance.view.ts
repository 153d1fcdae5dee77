/*
 * Turns the session rows of the performance card into ready texts and numbers: the chart, the
 * totals beside it and the results of recent days. Rows are first narrowed by game and period and
 * marked as added up or not. The chart takes all the marked rows and draws the others level, while
 * the totals expect only those that are added up. Every sum comes from the running series of
 * `buildPerformanceSeries`, so the rows have to arrive oldest first. Nothing is kept between
 * calls, and the current time is handed in by the caller.
 */
import type { SessionPerformanceRow, SessionSittingLink } from '../../bridge/requests';
import { shownSign } from '../../figures/rounding';
import { countedPlay, isTournamentGame } from '../../handHistory/countedPlay';
import { startOfDays } from '../../insights/hero/timeWindows';
import { countOf } from '../../words/forms';
import type { ChartLine, ChartMarker, LineChartData } from '../charts/lineChart.view';
import { formatSignedNumber } from '../kit/figures';
import { countedSessions } from '../sessions/counted';
import { type DateRange, dateRangeStartMs, type GameTypeFilter } from '../sessions/filterOptions';
import { countNights } from '../sessions/nights';
import { toEpochMs } from '../sessions/sessionFormats';
import { PERFORMANCE_CHART_COLORS as COLORS } from './performanceColors';
import { buildPerformanceSeries, type PerformancePoint, summarizePerformance } from './performanceSeries';

/** A session in the chart. One that isn't added up has its place there, and the lines run level. */
export type ChartedSession = SessionPerformanceRow & { isCounted: boolean };

/** The sessions of the chart. They keep their order, the oldest first. */
export function chartedSessions(
  sessions: SessionPerformanceRow[],
  range: DateRange,
  gameType: GameTypeFilter,
  nowMs: number,
): ChartedSession[] {
  // The period only decides which sessions are shown. What counts is settled below over all
  // sessions of the game, so a shorter period never turns an uncounted session into a counted one.
  const startMs = dateRangeStartMs(range, nowMs);
  const ofGame = sessionsOfGame(sessions, gameType);
  // Membership goes by object identity. It has to be asked of the rows themselves, as the spread
  // below makes new objects that the set wouldn't know.
  const counted = new Set(countedPlay(ofGame));
  // A session that began exactly at the start of the period is kept. One without a readable start
  // has time 0, so it drops out as soon as the period starts later than that.
  return ofGame
    .filter(session => startedMs(session) >= startMs)
    .map(session => ({ ...session, isCounted: counted.has(session) }));
}

/** The totals of the sessions that are added up. `all` are those that were asked for. */
export function performanceTotals(
  counted: SessionPerformanceRow[],
  links: SessionSittingLink[],
  all: SessionPerformanceRow[] = counted,
) {
  // The wording comes from the sessions asked for, not from the counted ones, so that the volume
  // line can say what the figures cover. It leads that line only when there is such a word.
  const { what } = countedSessions(all);
  const { totalWinnings, totalNonShowdownWinnings, showdownHandCount, totalHandCount } = summarizePerformance(
    buildPerformanceSeries(counted),
  );
  const tile = (label: string, wonBb: number) => ({
    label,
    value: formatSignedNumber(wonBb),
    unit: 'BB',
    isLoss: wonBb < 0,
  });
  // The win rate is per 100 hands: 45 BB over 300 hands give 45 / 300 * 100 = 15. Without hands it
  // is null, which avoids a division by zero. Showdown is what remains of the result, so a result
  // of 30 with -12 won without showdown leaves 42.
  return {
    total: formatSignedNumber(totalWinnings),
    winRate: totalHandCount > 0 ? winRateView((totalWinnings / totalHandCount) * 100, counted) : null,
    volume: `${what ? `${what} · ` : ''}${countOf(totalHandCount, 'hand')} across ${countOf(countNights(counted, links), 'session')}`,
    tiles: [
      tile('Result', totalWinnings),
      tile('Non-SD', totalNonShowdownWinnings),
      tile('Showdown', totalWinnings - totalNonShowdownWinnings),
      { label: 'SD Rate', value: sharePct(showdownHandCount, totalHandCount) ?? '0.0', unit: '%', isLoss: false },
    ],
  };
}

/** What the last days up to now brought, whatever period the chart shows. */
export function recentResults(
  sessions: SessionPerformanceRow[],
  links: SessionSittingLink[],
  gameType: GameTypeFilter,
  nowMs: number,
) {
  return [7, 30].map(days => {
    // As in the chart, what counts is settled before the days are cut off. The two periods
    // overlap: a session of the last 7 days is in the 30 days too.
    const recent = countedPlay(sessionsOfGame(sessions, gameType)).filter(
      session => startedMs(session) >= startOfDays(days, nowMs),
    );
    const { totalWinnings, totalHandCount } = summarizePerformance(buildPerformanceSeries(recent));
    return {
      label: `${days} days`,
      sessions: countNights(recent, links).toLocaleString(),
      hands: countOf(totalHandCount, 'hand'),
      result: formatSignedNumber(totalWinnings, 1),
      isWin: isWon(totalWinnings, recent),
    };
  });
}

/** Null without a session. */
export function performanceChart(charted: ChartedSession[], accountCreatedMs: number | null): LineChartData | null {
  // An uncounted session goes in as a copy with zero winnings but its own hand count. Results of
  // +10, +500 in play money and -4 thus run 10, 10, 6, and the tooltip can still tell how many
  // hands it had.
  const points = buildPerformanceSeries(
    charted.map(session => (session.isCounted ? session : { ...session, hero_win_loss_bb: 0, red_line_bb: 0 })),
  );
  const last = points.at(-1);
  if (!last) return null;
  // The area under the line is filled only when no counted session is a tournament. Its colour
  // follows the end of the line, where exactly zero takes the winning one. Otherwise the spread
  // adds no `area` at all.
  const result: ChartLine = {
    name: 'Result',
    values: points.map(point => point.cumulativeGreenLine),
    color: COLORS.result,
    isMain: true,
    ...(isCash(charted.filter(({ isCounted }) => isCounted)) && {
      area: last.cumulativeGreenLine >= 0 ? WIN_AREA : LOSS_AREA,
    }),
  };
  const nonShowdown: ChartLine = {
    name: 'Non-SD',
    values: points.map(point => point.cumulativeRedLine),
    color: COLORS.nonShowdown,
  };
  const showdown: ChartLine = {
    name: 'Showdown',
    values: points.map(point => point.cumulativeBlueLine),
    color: COLORS.showdown,
    isDashed: true,
  };
  return {
    labels: points.map(point => point.sessionIndex + 1),
    lines: [result, nonShowdown, showdown],
    // One index fits both lists, because the series holds exactly one point for each charted
    // session in the same order. Filtering either of them alone would pair a point with the wrong
    // session.
    describe: index => describeSession(points[index]!, charted[index]!),
    formatValue: value => `${formatSignedNumber(value)} BB`,
    marker: startedMarker(charted, accountCreatedMs),
  };
}

/**
 * The same colour three times, fading to fully transparent.
 */
const WIN_AREA: ChartLine['area'] = ['rgba(75, 222, 128, 0.20)', 'rgba(75, 222, 128, 0.05)', 'rgba(75, 222, 128, 0)'];
const LOSS_AREA: ChartLine['area'] = ['rgba(232, 80, 59, 0.13)', 'rgba(232, 80, 59, 0.04)', 'rgba(232, 80, 59, 0)'];

/**
 * For an uncounted session the series holds a zero that was put there for the line, so the note
 * names its kind instead of a result. The showdown rate falls back to 0 when it had no hands.
 */
const describeSession = (
  { sessionIndex, handCount, showdownCount, sessionGreenLine }: PerformancePoint,
  { isCounted, game_type }: ChartedSession,
) => ({
  title: `Session ${sessionIndex + 1} · ${countOf(handCount, 'hand')}`,
  notes: [
    '',
    isCounted
      ? `This session: ${formatSignedNumber(sessionGreenLine)} BB`
      : `This session: ${isTournamentGame(game_type) ? 'tournament' : 'play money'}`,
    `SD rate: ${sharePct(showdownCount, handCount) ?? 0}%`,
  ],
});

/** Stands at the first session after the account was created, when there are some before it. */
function startedMarker(charted: SessionPerformanceRow[], accountCreatedMs: number | null): ChartMarker | null {
  if (accountCreatedMs === null) return null;
  // The first match is the right one only because the sessions run oldest first. Index 0 means
  // that none came before the account and -1 that none came after it, so only a higher index gets
  // a marker.
  const index = charted.findIndex(session => startedMs(session) >= accountCreatedMs);
  const day = new Date(accountCreatedMs).toLocaleDateString('en-US', { dateStyle: 'medium' });
  return index > 0 ? { index, label: `Started Ostelvan · ${day}` } : null;
}

/**
 * For a filter other than 'all', both sides of the comparison are booleans: 'mtt' keeps the
 * tournaments, any other value keeps what is not a tournament.
 */
const sessionsOfGame = (sessions: SessionPerformanceRow[], gameType: GameTypeFilter) =>
  sessions.filter(({ game_type }) => gameType === 'all' || isTournamentGame(game_type) === (gameType === 'mtt'));

/**
 * A missing time becomes 0, so the comparisons here always have a number to work with.
 */
const startedMs = ({ session_start }: SessionPerformanceRow) => toEpochMs(session_start) ?? 0;

/** Big blinds of rising levels say nothing of who won. */
const isCash = (sessions: SessionPerformanceRow[]) => !sessions.some(({ game_type }) => isTournamentGame(game_type));
/**
 * The sign is asked for at one decimal, the precision in which both callers print the figure, so
 * colour and text agree. A result that shows as zero passes. No sessions, or a tournament among
 * them, never make a win.
 */
const isWon = (resultBb: number, sessions: SessionPerformanceRow[]) =>
  shownSign(resultBb, 1) >= 0 && sessions.length > 0 && isCash(sessions);

const winRateView = (bbPer100: number, sessions: SessionPerformanceRow[]) => ({
  text: `${formatSignedNumber(bbPer100, 1)} BB/100`,
  isWin: isWon(bbPer100, sessions),
});

/**
 * 30 of 120 give '25.0'. An empty whole gives null, and each caller chooses what to show then.
 */
const sharePct = (part: number, whole: number) => (whole > 0 ? ((part / whole) * 100).toFixed(1) : null);
