/*
 * Narrows the archive in two separate steps: `filterSessions` works on single sessions before they
 * are grouped, `searchRows` on the finished rows. The remaining functions offer the choices for
 * the filters and tell whether one is set. A filter with the value "all" lets everything through.
 */
import type { SessionRow } from '../../bridge/rows';
import { dateRangeStartMs } from '../sessions/filterOptions';
import { isTournament } from '../sessions/sessionLabels';
import { groupTitle, type SessionGroup } from './sessionGroups';
import { startedMs } from './sessionSort';
import { isSessionAnalyzed, type KnownStatuses } from './sessionStatus';
import { NO_FILTERS, type ViewSettings } from './sessionsViewState';

type Filters = Pick<ViewSettings, keyof typeof NO_FILTERS>;

/** The sessions that count: in the list, its totals and the running result. */
export function filterSessions(
  sessions: SessionRow[],
  filters: Filters,
  nowMs: number,
  analyzedSittings: KnownStatuses['analyzedSittings'],
): SessionRow[] {
  const { filterRoom, filterAnalyzed, filterGameType, filterStakes, filterDateRange } = filters;
  const fromMs = dateRangeStartMs(filterDateRange, nowMs);
  return sessions.filter(
    session =>
      (filterRoom === 'all' || session.room === filterRoom) &&
      (filterAnalyzed === 'all' || isSessionAnalyzed(session, analyzedSittings) === (filterAnalyzed === 'yes')) &&
      (filterGameType === 'all' || isTournament(session) === (filterGameType === 'mtt')) &&
      (filterStakes === 'all' || session.stakes === filterStakes) &&
      startedMs(session) >= fromMs,
  );
}

/**
 * Goes by the names in `NO_FILTERS`, so other view settings that come along in the object don't
 * count as filters.
 */
export const hasFilters = (filters: Filters) =>
  Object.keys(NO_FILTERS).some(name => filters[name as keyof Filters] !== 'all');

/** Looks for a text in what names a row and its sessions. */
export function searchRows(rows: SessionGroup[], query: string): SessionGroup[] {
  const wanted = query.toLowerCase();
  // Only a blank query is dropped. In others the spaces at the ends are part of what is looked
  // for.
  if (!wanted.trim()) return rows;
  const isIn = (texts: (string | null)[]) => texts.some(text => text?.toLowerCase().includes(wanted));
  return rows.flatMap(row => {
    // A row whose own title matches keeps all its sessions. Otherwise it is cut down to those that
    // match, as a copy with the same key, and a row left with none disappears.
    if (isIn([groupTitle(row)])) return row;
    const sessions = row.sessions.filter(({ title, filename, room, stakes }) =>
      isIn([title || filename, room, stakes]),
    );
    return sessions.length > 0 ? { ...row, sessions } : [];
  });
}

/** The rooms in which something was played, the latest first. */
export const roomChoices = (sessions: SessionRow[]) => distinct(sessions.map(session => session.room));

export const stakesChoices = (sessions: SessionRow[]) =>
  distinct(sessions.filter(session => !isTournament(session)).map(session => session.stakes)).sort();

/**
 * A set keeps the order in which texts first appear, so rooms come latest first only if the
 * sessions do.
 */
const distinct = (texts: (string | null)[]) =>
  [...new Set(texts.filter(text => text !== null && text !== ''))] as string[];
