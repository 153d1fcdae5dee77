/*
 * Turns a group into the texts, tones and fields that the summary panel draws. A sitting or a
 * single session is first brought into one common shape, and the field helpers then work on that
 * row without asking which it was. The review is read from the stored row itself. Helpers return
 * null when a field does not apply, and the caller goes on to the next choice.
 */
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import { countOf, ordinal } from '../../../words/forms';
import { playedHands } from '../../sessions/counted';
import { roomName } from '../../sessions/rooms';
import { formatSessionDuration, toEpochMs } from '../../sessions/sessionFormats';
import {
  collectionStakesTitle,
  formatClock,
  formatDateRange,
  isCollectionSession,
  isTournament,
  sessionStakesLabel,
} from '../../sessions/sessionLabels';
import { isOnlyWatched, sessionResult, watchedText } from '../../sessions/sessionResult';
import { canBeAnalyzed, hasGrown, readReview } from '../../sessions/sessionReview';
import type { TournamentEnds } from '../../sessions/tournamentEnds';
import { formatCount, formatResult } from '../archiveFigures';
import type { BuyIns } from '../buyIns';
import type { SessionGroup } from '../sessionGroups';

type Field = { label: string; value: string; note?: string | null };
/** A sitting has all that is shown here, except for what only files have. */
type Summarized = Pick<
  SessionRow,
  | 'id'
  | 'room'
  | 'stakes'
  | 'hand_count'
  | 'watched_count'
  | 'hero_win_loss_bb'
  | 'session_start'
  | 'session_end'
  | 'active_ms'
  | 'vpip_pct'
  | 'pfr_pct'
  | 'created_at'
  | 'game_type'
  | 'is_collection'
  | 'collection_stakes'
>;

const fullDay = new Intl.DateTimeFormat('en-US', { weekday: 'short', month: 'short', day: 'numeric', year: 'numeric' });

/**
 * Fills the columns that a sitting lacks, so that the helpers for session rows can take it as a
 * cash game that is no collection.
 */
const NOT_A_FILE = { game_type: 'cash', is_collection: 0, collection_stakes: null } as const;

/** The panel beside the list. */
export function sessionSummaryView({ sitting, sessions }: SessionGroup, buyIns: BuyIns, ends: TournamentEnds) {
  // A sitting speaks with its own totals, not with a sum over its sessions. Without one, the group
  // must hold at least one session.
  const row: Summarized = sitting ? { ...sitting, ...NOT_A_FILE } : sessions[0]!;
  // The fourth field depends on the kind of row: the place of a tournament, the days of a
  // collection, or else the pace. The first that is not null wins.
  return {
    room: row.room ?? '',
    roomName: roomName(row.room),
    game: isTournament(row)
      ? ['Tournament', buyIns.get(sessions[0]!.id)].filter(Boolean).join(' · ')
      : sessionStakesLabel(row),
    gameTitle: collectionStakesTitle(row),
    result: sessionResult(row, ends, formatResult),
    ...reviewView(sitting ?? sessions[0]!),
    fields: [
      dateField(row),
      { label: 'Duration', value: formatSessionDuration(row) ?? '—' },
      { label: 'Hands', value: formatCount(row.hand_count), note: watchedText(row) },
      placeField(row, ends) ?? spanField(row) ?? { label: 'BB/100', value: bbPer100(row) },
      { label: 'VPIP', value: formatPct(row.vpip_pct) },
      { label: 'PFR', value: formatPct(row.pfr_pct) },
    ] satisfies Field[] as Field[],
  };
}

/** So many strengths, and so many things to improve. */
const MOST_POINTS = 3;

function reviewView(row: SessionRow | SittingRow) {
  // A finished analysis counts even if no review can be read from it, but hands added since then
  // undo it. Score and points depend on the review alone, not on isAnalyzed. A score with a
  // minority basis keeps the neutral color, however high or low it is.
  const review = readReview(row);
  return {
    isAnalyzed: !hasGrown(row) && (review !== null || row.analysis_complete === 1),
    canBeAnalyzed: canBeAnalyzed(row),
    score:
      review && review.score !== null
        ? {
            value: review.score,
            color: review.basis?.isMinority ? 'text-text' : colorOfScore(review.score),
            basis: review.basis?.text ?? null,
          }
        : null,
    tooFew: review?.tooFew ?? null,
    summary: review?.summary ?? '',
    points: [
      { title: 'Strengths', texts: review?.strengths.slice(0, MOST_POINTS) ?? [], isGood: true },
      { title: 'To improve', texts: review?.improvements.slice(0, MOST_POINTS) ?? [], isGood: false },
    ].filter(({ texts }) => texts.length > 0),
  };
}

/**
 * Each bound belongs to the better side: 85 is good, 84 and 70 are neutral, 69 and 50 call for
 * caution, 49 is bad.
 */
function colorOfScore(score: number): string {
  if (score >= 85) return 'text-good';
  if (score >= 70) return 'text-text';
  return score >= 50 ? 'text-caution' : 'text-bad';
}

function dateField(row: Summarized): Field {
  // False for anything but a collection, and null if no range can be formed; both fall through to
  // the single date.
  const range = isCollectionSession(row) && formatDateRange(row.session_start, row.session_end, { withYear: true });
  if (range) return { label: 'Dates', value: range };
  // With || an empty start, and not only null, gives way to the time of creation.
  const timeMs = toEpochMs(row.session_start || row.created_at);
  if (timeMs === null) return { label: 'Date', value: '—' };
  return { label: 'Date', value: fullDay.format(timeMs), note: formatClock(timeMs) };
}

/** The big blinds of a tournament make no rate. */
function placeField(row: Summarized, ends: TournamentEnds): Field | null {
  // Null means that this is no tournament. An unknown place is still a field with a dash, which
  // keeps the pace from taking its position.
  if (!isTournament(row)) return null;
  const place = ends.get(row.id)?.place;
  return { label: 'Place', value: place ? ordinal(place) : '—' };
}

/** Over how many days of the calendar a collection goes. */
function spanField(row: Summarized): Field | null {
  // A collection without a readable start or end gets no span, and the caller shows its pace
  // instead.
  const [startMs, endMs] = [toEpochMs(row.session_start), toEpochMs(row.session_end)];
  if (!isCollectionSession(row) || startMs === null || endMs === null) return null;
  // From Feb 3, 23:00 to Feb 4, 1:00 the midnights lie one day apart, and counting both ends makes
  // 2 days.
  const days = Math.round((midnightMs(endMs) - midnightMs(startMs)) / 86_400_000) + 1; // a day may have 23 or 25 hours
  return { label: 'Spans', value: countOf(days, 'day') };
}

/**
 * Local midnight, since setHours works in local time; it returns the new time in milliseconds.
 */
const midnightMs = (timeMs: number) => new Date(timeMs).setHours(0, 0, 0, 0);

function bbPer100(row: Summarized) {
  if (isOnlyWatched(row)) return '—';
  // Watched hands do not count here: with 100 of 200 watched, -5 big blinds give -5.00 and not
  // -2.50.
  const hands = playedHands([row]);
  return (hands === 0 ? 0 : (row.hero_win_loss_bb / hands) * 100).toFixed(2);
}

/**
 * Zero reads as no figure, so it becomes a dash and not "0.0%".
 */
const formatPct = (pct: number) => (pct > 0 ? `${pct.toFixed(1)}%` : '—');
