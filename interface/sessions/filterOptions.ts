/*
 * Holds the choices of the two session filters and works out where each begins. The union types
 * are derived from the option lists, so a new entry extends its type as well.
 */
import type { SessionRow } from '../../bridge/rows';
import { isTournamentGame } from '../../handHistory/countedPlay';
import { startOfDays } from '../../insights/hero/timeWindows';

export const DATE_RANGE_OPTIONS = [
  { value: '7d', label: '7D', days: 7 },
  { value: '30d', label: '30D', days: 30 },
  { value: '90d', label: '90D', days: 90 },
  { value: '1y', label: '1Y', days: 365 },
  { value: 'all', label: 'All', days: null },
] as const;
export type DateRange = (typeof DATE_RANGE_OPTIONS)[number]['value'];

export const GAME_TYPE_OPTIONS = [
  { value: 'all', label: 'All' },
  { value: 'cash', label: 'Cash' },
  { value: 'mtt', label: 'MTT' },
] as const;
export type GameTypeFilter = (typeof GAME_TYPE_OPTIONS)[number]['value'];

/** When a period up to now begins. */
export function dateRangeStartMs(range: DateRange, nowMs: number): number {
  const days = DATE_RANGE_OPTIONS.find(({ value }) => value === range)?.days;
  // "All" has null days and so begins at minus infinity, which no time precedes. "7d" passes 7 on
  // to `startOfDays`.
  return days ? startOfDays(days, nowMs) : Number.NEGATIVE_INFINITY;
}

/** The game to begin with: cash as soon as the player has any. */
export function inferGameTypeFilter(sessions: Pick<SessionRow, 'game_type'>[]): GameTypeFilter {
  // `every` is true for an empty list, which would begin with "mtt" without this line.
  if (sessions.length === 0) return 'all';
  return sessions.every(session => isTournamentGame(session.game_type)) ? 'mtt' : 'cash';
}
