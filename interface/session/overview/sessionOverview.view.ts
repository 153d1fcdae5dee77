import type { StyleMeasure } from '../../../bridge/requests';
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
import { analyzePreflopStats } from './preflopStats';

/** With fewer hands a single raise decides what somebody is called. */
const LEAST_HANDS_TO_JUDGE = 50;

export const sessionTitle = ({ id, title, filename }: ShownSession) => title || filename || `Session ${id}`;

/** The overview of a session or sitting, from its own figures. The measure comes later, and tells a share of nothing from one of 0%. */
export function sessionOverviewView(session: ShownSession, ends: TournamentEnds, measure: StyleMeasure | null) {
  const { room } = session;
  const place = isTournament(session) && ends.get(session.id)?.place;
  const played = playedHands([session]);
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet } = session;
  const shareOf = (chances: number | undefined, pct: number | null) => (pct || chances ? (pct ?? 0) : null);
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
      { label: 'VPIP', pct: vpip },
      { label: 'PFR', pct: pfr },
      { label: '3-Bet', pct: shareOf(measure?.threeBetChances, threeBet) },
      // The share of bets and raises among his decisions.
      { label: 'AGG', pct: shareOf(measure?.postflopDecisions, session.aggression) },
    ].map(tile => (played > 0 ? tile : { ...tile, pct: null })),
  };
}

/** What stands out in his figures. Nothing while it is too early to tell. */
export function preflopWarnings(session: ShownSession, measure: StyleMeasure | null) {
  const played = playedHands([session]);
  if (played < LEAST_HANDS_TO_JUDGE || !measure) return [];
  const { vpip_pct: vpip, pfr_pct: pfr, three_bet_pct: threeBet } = session;
  return analyzePreflopStats({ vpip, pfr, threeBet }, played, measure);
}

const volumeOf = (session: ShownSession): string =>
  session.hand_count === 0
    ? 'No data'
    : [countOf(session.hand_count, 'hand'), watchedText(session)].filter(Boolean).join(' · ');

/** A collection goes over several days. */
function dateOf(session: ShownSession): string {
  const { session_start, session_end, created_at } = session;
  const range = isCollectionSession(session) && formatDateRange(session_start, session_end, { withYear: true });
  const start = session_start || created_at;
  return range || (formatDateRange(start, start, { withYear: true }) ?? 'Unknown date');
}

/** A tournament has blinds of all sizes. */
const stakesOf = (session: ShownSession) =>
  isTournament(session) ? null : sessionStakesLabel(session) || session.game_type;
