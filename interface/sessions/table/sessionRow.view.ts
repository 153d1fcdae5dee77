/*
 * Turns one group of the archive into the finished texts of its row. A group with a sitting is
 * shown by the sitting's own figures, another by its first session, and both paths share the
 * helpers for title, day, playing time and numbers. Nothing is kept between calls, and the present
 * time is handed in, so the same input gives the same row on the same machine.
 */
import type { SessionRow, SittingRow } from '../../../bridge/rows';
import { formatSessionDuration, toEpochMs } from '../../app/sessions/sessionFormats';
import {
  collectionStakesTitle,
  formatClock,
  formatDateRange,
  formatDay,
  isCollectionSession,
  isTournament,
  sessionStakesLabel,
} from '../../app/sessions/sessionLabels';
import type { SessionGroup } from '../sessionGroups';

/** What a row of the archive shows. */
export type SessionRowView = {
  room: string;
  title: string;
  badge: { label: string; isStrong?: boolean } | null;
  /** Stands below the title. */
  details: string | null;
  date: string;
  /** Only where the date alone would mislead. */
  year: string | null;
  stakes: string;
  /** Explains the stakes. */
  stakesTitle: string | null;
  hands: string;
  result: ResultView;
};
export type ResultView = { text: string; isWin: boolean };

/**
 * A group without a sitting must hold at least one session. The buy-in has no say in the row of a
 * sitting.
 */
export function sessionRowView({ sitting, sessions }: SessionGroup, buyIn: string | undefined, nowMs: number) {
  return sitting ? viewOfSitting(sitting, nowMs) : viewOfSession(sessions[0]!, buyIn, nowMs);
}

/**
 * A tournament shows its buy-in as the stakes when that is known, otherwise the usual label, and a
 * dash when there is none either. For the badge, too, being a tournament is checked before being a
 * collection.
 */
function viewOfSession(session: SessionRow, buyIn: string | undefined, nowMs: number): SessionRowView {
  const { session_start, session_end, created_at, hand_count } = session;
  // Spread after `dayView` below, so that a range replaces the single date. The year still comes
  // from `dayView`. When null, it changes nothing.
  const range = isCollectionSession(session) ? formatDateRange(session_start, session_end) : null;
  return {
    room: session.room ?? '',
    title: sessionTitle(session),
    badge: isTournament(session)
      ? stageBadge(hand_count)
      : isCollectionSession(session)
        ? { label: 'Collection' }
        : null,
    details: isCollectionSession(session) ? null : playedTime(session),
    ...dayView(session_start || created_at, nowMs),
    ...(range && { date: range }),
    stakes: (isTournament(session) && buyIn) || sessionStakesLabel(session) || '—',
    stakesTitle: isTournament(session) && buyIn ? 'Buy-in' : collectionStakesTitle(session),
    hands: formatCount(hand_count),
    result: resultView(session.hero_win_loss_bb),
  };
}

const viewOfSitting = (sitting: SittingRow, nowMs: number): SessionRowView => ({
  room: sitting.room ?? '',
  title: sittingTitle(sitting),
  badge: { label: 'Sitting' },
  details: playedTime(sitting),
  ...dayView(sitting.session_start, nowMs),
  stakes: sitting.stakes || '—',
  stakesTitle: null,
  hands: formatCount(sitting.hand_count),
  result: resultView(sitting.hero_win_loss_bb),
});

export const groupTitle = ({ sitting, sessions }: SessionGroup) =>
  sitting ? sittingTitle(sitting) : sessionTitle(sessions[0]!);

/**
 * An empty title counts as none, and so does an empty file name. The id is the last resort.
 */
const sessionTitle = ({ id, title, filename }: Pick<SessionRow, 'id' | 'title' | 'filename'>) =>
  title || filename || `Session #${id}`;

const sittingTitle = ({ title, table_count }: Pick<SittingRow, 'title' | 'table_count'>) =>
  title || `${table_count} ${table_count === 1 ? 'table' : 'tables'}`;

/** "+1,234.5". A million and more are shortened, so that they keep to their column. */
export function resultView(resultBb: number): ResultView {
  // The sign is set by hand before the bare size: -1234.5 gives "-1,234.5", and 1,234,567 gives
  // "+1.2M". Zero gives "+0.0" and counts as a win.
  const size = Math.abs(resultBb);
  const figure = (size < 1e6 ? oneDecimal : shortened).format(size);
  return { text: `${resultBb < 0 ? '-' : '+'}${figure}`, isWin: resultBb >= 0 };
}

export const formatCount = (count: number) => (count < 1e6 ? whole : shortened).format(count);

const whole = new Intl.NumberFormat('en-US');
const oneDecimal = new Intl.NumberFormat('en-US', { minimumFractionDigits: 1, maximumFractionDigits: 1 });
const shortened = new Intl.NumberFormat('en-US', { notation: 'compact', maximumFractionDigits: 1 });

/** How far the player came in a tournament, judged by its hands. The first that holds counts. */
const STAGES = [
  { fromHands: 160, label: 'Deep Run', isStrong: true },
  { fromHands: 60, label: 'Mid Stage' },
  { fromHands: 30, label: 'Early Exit' },
  { fromHands: 0, label: 'MTT' },
];
/**
 * Takes the first match, so the stages must stay sorted from most hands to fewest. 75 hands miss
 * 160 but reach 60: "Mid Stage".
 */
const stageBadge = (hands: number) => STAGES.find(stage => hands >= stage.fromHands) ?? null;

/** "9:05 PM–11:30 PM · 2h 5m" */
function playedTime(row: SessionRow | SittingRow): string | null {
  const startMs = toEpochMs(row.session_start);
  if (startMs === null) return null;
  // A missing end is replaced by the beginning. The set then merges equal clock times, so that one
  // time stands there instead of "9:05 PM–9:05 PM".
  const clock = new Set([startMs, toEpochMs(row.session_end) ?? startMs].map(formatClock));
  return [[...clock].join('–'), formatSessionDuration(row)].filter(Boolean).join(' · ');
}

/**
 * The year is null within the current one: seen from 2026, a day in 2025 gets "2025" and a day in
 * 2026 nothing. An unreadable time gives a dash.
 */
function dayView(time: string | null, nowMs: number) {
  const timeMs = toEpochMs(time);
  if (timeMs === null) return { date: '—', year: null };
  const year = new Date(timeMs).getFullYear();
  return { date: formatDay(timeMs), year: year === new Date(nowMs).getFullYear() ? null : String(year) };
}
