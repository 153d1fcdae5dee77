/*
 * Turns a session group into the texts and tones that a row shows, without touching React or any
 * store: the time, buy-ins and tournament ends are passed in. A group with a sitting is described
 * by that sitting, any other by its first session. Both ways share the helpers for date, score and
 * playing time, and both fill missing figures with a dash, so that the columns are not left blank.
 */
import type { TournamentEnd } from '../../../bridge/requests';
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import { ordinal } from '../../../words/forms';
import { formatSessionDuration, toEpochMs } from '../../sessions/sessionFormats';
import {
  collectionStakesTitle,
  formatClock,
  formatDateRange,
  formatDay,
  isCollectionSession,
  isTournament,
  sessionStakesLabel,
  stakesLabel,
} from '../../sessions/sessionLabels';
import { type SessionResult, sessionResult } from '../../sessions/sessionResult';
import { readReview } from '../../sessions/sessionReview';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import { formatCount, formatResult } from '../archiveFigures';
import type { BuyIns } from '../buyIns';
import { groupTitle, type SessionGroup } from '../sessionGroups';

/** What a row of the archive shows. */
export type SessionRowView = {
  room: string;
  title: string;
  badge: { label: string; isStrong?: boolean } | null;
  /** Stands below the title. */
  details: string | null;
  /**
   * A single day, or for a collection the range from its start to its end where there is one.
   */
  date: string;
  /** Only where the date alone would mislead. */
  year: string | null;
  stakes: string;
  /** Explains the stakes. */
  stakesTitle: string | null;
  hands: string;
  score: string;
  scoreTitle: string | undefined;
  result: SessionResult;
};

export function sessionRowView(
  group: SessionGroup,
  buyIns: BuyIns,
  nowMs: number,
  ends: TournamentEnds,
): SessionRowView {
  const title = groupTitle(group);
  // Without a sitting only the first session is described, so such a group must hold at least one.
  const [session] = group.sessions;
  return group.sitting
    ? { title, ...viewOfSitting(group.sitting, nowMs) }
    : { title, ...viewOfSession(session!, buyIns.get(session!.id), nowMs, ends) };
}

type Untitled = Omit<SessionRowView, 'title'>;

function viewOfSession(session: SessionRow, buyIn: string | undefined, nowMs: number, ends: TournamentEnds): Untitled {
  const { session_start, session_end, created_at, hand_count } = session;
  // Null for anything but a collection. Spread after dayView below, a range replaces the date but
  // leaves the year, while null adds nothing.
  const range = isCollectionSession(session) ? formatDateRange(session_start, session_end) : null;
  // Undefined means that nothing has been learned of this tournament yet, and its badge and
  // details wait for that. Other sessions don't wait.
  const end = ends.get(session.id);
  // What is known of a tournament comes at once, so that it moves nothing.
  const isAskedFor = isTournament(session) && end === undefined;
  // For the stakes, a tournament's buy-in comes first, then the session's own label, then the
  // dash. An empty text counts as missing and falls through.
  return {
    room: session.room ?? '',
    badge: isAskedFor
      ? null
      : isTournament(session)
        ? stageBadge(hand_count, end ?? null)
        : isCollectionSession(session)
          ? { label: 'Collection' }
          : null,
    details: isAskedFor || isCollectionSession(session) ? null : playedTime(session),
    ...dayView(session_start || created_at, nowMs),
    ...(range && { date: range }),
    stakes: (isTournament(session) && buyIn) || sessionStakesLabel(session) || '—',
    stakesTitle: isTournament(session) && buyIn ? 'Buy-in' : collectionStakesTitle(session),
    hands: formatCount(hand_count),
    ...scoreView(session),
    result: sessionResult(session, ends, formatResult),
  };
}

const NO_TOURNAMENTS: TournamentEnds = new Map();

const viewOfSitting = (sitting: SittingRow, nowMs: number): Untitled => ({
  room: sitting.room ?? '',
  badge: { label: 'Sitting' },
  details: playedTime(sitting),
  ...dayView(sitting.session_start, nowMs),
  stakes: stakesLabel(sitting) || '—',
  stakesTitle: null,
  hands: formatCount(sitting.hand_count),
  ...scoreView(sitting),
  result: sessionResult(sitting, NO_TOURNAMENTS, formatResult),
});

function scoreView(row: SessionRow | SittingRow) {
  // Without a review all three are undefined. A score of 0 also becomes the dash, and the reason
  // for too few hands goes before the basis as the title.
  const { score, basis, tooFew } = readReview(row) ?? {};
  return { score: score ? String(score) : '—', scoreTitle: tooFew ?? basis?.text };
}

/** How far the player came in a tournament whose file tells no place, judged by its hands. The first that holds counts. */
const STAGES = [
  { fromHands: 160, label: 'Deep Run', isStrong: true },
  { fromHands: 60, label: 'Mid Stage' },
  { fromHands: 30, label: 'Early Exit', isEnd: true },
  { fromHands: 0, label: 'MTT' },
];
/**
 * A known place beats the stages. Otherwise 45 hands give "Early Exit" once the tournament is
 * over, but "MTT" while it is not, because the stage that needs an end is passed over.
 */
const stageBadge = (hands: number, end: TournamentEnd | null) =>
  end?.place
    ? { label: `${ordinal(end.place)} place`, isStrong: end.place === 1 }
    : (STAGES.find(({ fromHands, isEnd }) => hands >= fromHands && (!isEnd || end?.isOver)) ?? null);

/** "9:05 PM–11:30 PM · 2h 5m" */
function playedTime(row: SessionRow | SittingRow): string | null {
  const startMs = toEpochMs(row.session_start);
  if (startMs === null) return null;
  // A missing end is replaced by the start, and the Set merges equal texts, so the row shows "9:05
  // PM" and not the same time twice.
  const clock = new Set([startMs, toEpochMs(row.session_end) ?? startMs].map(formatClock));
  return [[...clock].join('–'), formatSessionDuration(row)].filter(Boolean).join(' · ');
}

function dayView(time: string | null, nowMs: number) {
  const timeMs = toEpochMs(time);
  if (timeMs === null) return { date: '—', year: null };
  // Both years are taken in local time. A session from December seen in January shows its year;
  // one from the current year shows none.
  const year = new Date(timeMs).getFullYear();
  return { date: formatDay(timeMs), year: year === new Date(nowMs).getFullYear() ? null : String(year) };
}
