/*
 * Builds the texts and figures of the session overview from the session, the tournament results
 * and a measure of the playing style. `sessionOverviewView` works without the measure, so the page
 * can be drawn at once, and then fills in what depends on it. `preflopWarnings` reads the same
 * percentages but gives nothing until the measure is there. Everything is returned as plain data
 * for the components to draw.
 */
import type { StyleMeasure } from '../../../bridge/requests';
import { isUsualTable } from '../../../insights/opponents/population';
import { countOf, ordinal } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { playedHands } from '../../sessions/counted';
import { roomName } from '../../sessions/rooms';
import { formatSessionDuration } from '../../sessions/sessionFormats';
import {
  collectionStakesTitle,
  formatDateRange,
  isCollectionSession,
  isTournament,
  sessionStakesLabel,
} from '../../sessions/sessionLabels';
import { sessionResult, watchedText } from '../../sessions/sessionResult';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import type { ShownSession } from '../openSession';
import { analyzePreflopStats, type StatWarning } from './preflopStats';

/**
 * Empty strings fall through like null, so a session with neither title nor file name becomes
 * "Session 7".
 */
export const sessionTitle = ({ id, title, filename }: ShownSession) => title || filename || `Session ${id}`;

/** The overview of a session or sitting, from its own figures. The measure comes later, and tells a share of nothing from one of 0%. */
export function sessionOverviewView(session: ShownSession, ends: TournamentEnds, measure: StyleMeasure | null) {
  const { room } = session;
  // False for a cash game and undefined for a tournament without a known place. Both leave out the
  // detail.
  const place = isTournament(session) && ends.get(session.id)?.place;
  const played = playedHands([session]);
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet } = session;
  const aggression = measure?.aggressionFactor ?? null;
  // Details without text are filtered out, so the header puts no separator next to a gap. A 3-bet
  // rate above 0 proves by itself that there were chances, while a rate of 0 is shown only once
  // the measure has counted some. If no hand was played, all four tiles get a dash and an empty
  // bar, whatever the stored figures say.
  return {
    title: sessionTitle(session),
    isCollection: isCollectionSession(session),
    details: [
      { text: dateOf(session) },
      { text: formatSessionDuration(session) },
      { text: stakesOf(session), title: collectionStakesTitle(session) },
      { text: room && roomName(room) },
      { text: place ? `${ordinal(place)} place` : null },
    ].filter(({ text }) => text),
    result: sessionResult(session, ends, resultBb => formatSignedNumber(resultBb, 1)),
    volume: volumeOf(session),
    tiles: [
      shareTile('VPIP', vpip),
      shareTile('PFR', pfr),
      shareTile('3-Bet', threeBet || measure?.threeBetChances ? threeBet : null),
      { label: 'AGG', figure: aggression?.toFixed(1) ?? '—', barPct: Math.min(100, (aggression ?? 0) * 20) },
    ].map(tile => (played > 0 ? tile : { ...tile, figure: '—', barPct: 0 })),
  };
}

/**
 * Null reads as a dash and 0 as "0%", though both leave the bar empty.
 */
const shareTile = (label: string, pct: number | null) => ({
  label,
  figure: pct === null ? '—' : `${pct.toFixed(0)}%`,
  barPct: Math.min(100, pct ?? 0),
});

/** What stands out in his figures. With two or three players it is right to play, call and raise more than the limits allow. */
export function preflopWarnings(session: ShownSession, measure: StyleMeasure | null): StatWarning[] {
  if (!measure || !isUsualTable(measure.players)) return [];
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet } = session;
  const { threeBetChances, aggressionFactor: aggression } = measure;
  // Without a chance to 3-bet the stored rate says nothing, and null keeps a 0 from being called
  // too low.
  return analyzePreflopStats({ vpip, pfr, threeBet: threeBetChances > 0 ? threeBet : null, aggression });
}

/**
 * A session without hands says so in words. Otherwise an empty note about watched hands is dropped
 * together with its separator.
 */
const volumeOf = (session: ShownSession): string =>
  session.hand_count === 0
    ? 'No data'
    : [countOf(session.hand_count, 'hand'), watchedText(session)].filter(Boolean).join(' · ');

/** A collection goes over several days. */
function dateOf(session: ShownSession): string {
  const { session_start, session_end, created_at } = session;
  // False for a single session, which then shows its start day alone, even if it ran past
  // midnight.
  const range = isCollectionSession(session) && formatDateRange(session_start, session_end, { withYear: true });
  // An empty start counts as missing too, and the time of creation stands in for it.
  const start = session_start || created_at;
  return range || (formatDateRange(start, start, { withYear: true }) ?? 'Unknown date');
}

/** A tournament has blinds of all sizes. */
const stakesOf = (session: ShownSession) =>
  isTournament(session) ? null : sessionStakesLabel(session) || session.game_type;
