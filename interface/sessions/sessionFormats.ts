import type { SessionRow } from '../../bridge/rows';
import { shownSign } from '../../figures/rounding';
import { formatNumber } from '../kit/figures';
import { roomName } from './rooms';

/** What sessions, sittings and nights have in common. */
type Times = Partial<Pick<SessionRow, 'active_ms' | 'session_start' | 'session_end'>>;
type Named = Partial<Pick<SessionRow, 'title' | 'room' | 'game_type'>>;

const MINUTE_MS = 60_000;
const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const SHORT_DATE = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric' });
const DATE_WITH_YEAR = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year: 'numeric' });
const LARGEST_SECONDS = 1e11; // a larger number counts milliseconds

/** The time at the tables without breaks. Null when it is not known. */
export function sessionActiveMs(row: Times): number | null {
  const activeMs = row.active_ms ?? spanMs(row);
  return activeMs > 0 ? activeMs : null;
}

/** The player paused within the session. */
export const hasSessionBreaks = (row: Times) => row.active_ms != null && spanMs(row) > row.active_ms;

/** "2h 5m", to the nearest minute. Null below one. */
export function formatSessionDuration(row: Times): string | null {
  const minutes = Math.round((sessionActiveMs(row) ?? 0) / MINUTE_MS);
  if (minutes < 1) return null;
  return minutes < 60 ? `${minutes}m` : `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** "2h 5m", "2h" or "0m": only whole minutes that were played. */
export function formatActiveDuration(row: Times): string | null {
  const activeMs = sessionActiveMs(row);
  if (activeMs === null) return null;
  const hours = Math.floor(activeMs / HOUR_MS);
  const minutes = Math.floor((activeMs % HOUR_MS) / MINUTE_MS);
  if (hours === 0) return `${minutes}m`;
  return minutes === 0 ? `${hours}h` : `${hours}h ${minutes}m`;
}

/** The database's own times are in UTC but don't say so: "2026-03-05 10:00:00". */
const DATABASE_TIME = /^(\d{4}-\d\d-\d\d) (\d\d:\d\d:\d\d)$/;

/** Reads a date, a date's text, or seconds or milliseconds since 1970. */
export function toEpochMs(value: Date | string | number | null | undefined): number | null {
  if (value === null || value === undefined || value === '') return null;
  const number = value instanceof Date ? Number.NaN : Number(value);
  if (Number.isFinite(number)) return number < LARGEST_SECONDS ? number * 1000 : number;
  const ms = value instanceof Date ? value.getTime() : Date.parse(String(value).replace(DATABASE_TIME, '$1T$2Z'));
  return Number.isNaN(ms) ? null : ms;
}

/** "Mar 5", and in another year "Mar 5, 2014". */
const dayOf = (timeMs: number, nowMs: number) =>
  (new Date(timeMs).getFullYear() === new Date(nowMs).getFullYear() ? SHORT_DATE : DATE_WITH_YEAR).format(timeMs);

/** "Now", "5h", "3d", then the day: "Mar 5". */
export function formatRelativeTime(value: Parameters<typeof toEpochMs>[0], nowMs: number): string {
  const timeMs = toEpochMs(value);
  if (timeMs === null) return '';
  const hours = Math.floor((nowMs - timeMs) / HOUR_MS);
  if (hours < 1) return 'Now';
  if (hours < 24) return `${hours}h`;
  if (hours < 168) return `${Math.floor(hours / 24)}d`;
  return dayOf(timeMs, nowMs);
}

/** How long ago a hand was played: "Today", "Yday", "3d", "Mar 5". */
export function formatHandAge(timestamp: string | null, nowMs: number): string {
  const playedMs = Date.parse(timestamp ?? '');
  if (Number.isNaN(playedMs)) return '—';
  const days = Math.max(0, Math.floor((nowMs - playedMs) / DAY_MS));
  return days < 7 ? (['Today', 'Yday'][days] ?? `${days}d`) : dayOf(playedMs, nowMs);
}

const TOURNAMENT_PATTERN = /tournament|freeroll|sit\s*&?\s*go|\bsng\b|\bmtt\b|satellite|\bko\b|knockout/i;
/** A title that only counts tables says nothing. */
const TABLE_COUNT = /^\d+\s*tables?$/i;

export const isTournamentSession = ({ game_type, title }: Named) =>
  TOURNAMENT_PATTERN.test(game_type ?? '') || TOURNAMENT_PATTERN.test(title ?? '');

/** The session's own title, or what was played where: "PokerStars Cash game". */
export function getSessionTitle(row: Named): string {
  const title = row.title?.trim() ?? '';
  if (title && !TABLE_COUNT.test(title)) return title;
  return [row.room && roomName(row.room), isTournamentSession(row) ? 'Tournament' : 'Cash game']
    .filter(Boolean)
    .join(' ');
}

/** "+18.6", "-6.3", "+1.2k". All null without a result. */
export function formatSessionResult({ hero_win_loss_bb }: { hero_win_loss_bb?: number | string | null }) {
  const value = hero_win_loss_bb === null || hero_win_loss_bb === '' ? Number.NaN : Number(hero_win_loss_bb);
  if (!Number.isFinite(value)) return { value: null, numeral: null, unit: null };
  const size = Math.abs(value);
  const figure = size >= 1000 ? `${(size / 1000).toFixed(1)}k` : formatNumber(size, 1);
  return { value, numeral: `${shownSign(value, 1) < 0 ? '-' : '+'}${figure}`, unit: 'BB' as const };
}

/** From the first hand to the last. Not a number when one of the times is missing. */
const spanMs = ({ session_start, session_end }: Times) =>
  Date.parse(session_end ?? '') - Date.parse(session_start ?? '');
