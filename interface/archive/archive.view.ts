import type { SessionRow } from '../../bridge/rows';
import { sumOf } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { playedHands } from '../sessions/counted';
import { countOutcomes } from '../sessions/sessionResult';
import type { SessionLists } from '../sessions/sessionsStore';
import type { TournamentEnds } from '../sessions/tournamentEnds';
import type { BuyIns } from './buyIns';
import { searchRows } from './sessionFilters';
import { hasFlag, type SessionFlags } from './sessionFlags';
import { groupOfSession, groupOfSitting, groupSessions, type SessionGroup } from './sessionGroups';
import { readSortKey, sortSessions } from './sessionSort';
import { type KnownStatuses, SESSION_STATUSES, statusOf } from './sessionStatus';
import type { ViewSettings } from './sessionsViewState';

type Archive = {
  lists: SessionLists;
  /** The sessions that pass the filters. */
  counted: SessionRow[];
  settings: ViewSettings;
  flags: SessionFlags;
  buyIns: BuyIns;
  statuses: KnownStatuses;
  ends: TournamentEnds;
  nightKey: string | null;
};

/** The rows of the archive, in order. A picked night stands alone, whatever else is looked for. */
export function archiveRows(archive: Archive): SessionGroup[] {
  const { lists, counted, settings, flags, nightKey } = archive;
  const { filterFlag, searchQuery } = settings;
  if (nightKey) {
    const [sessionId, sittingId] = nightKey.split('-').map(Number);
    const session = lists.sessions.filter(({ id }) => id === sessionId);
    const groups = inOrder(session, archive);
    const night = groups.filter(({ sitting }) => sitting?.id === sittingId);
    return night.length > 0 ? night : groups;
  }
  const groups = searchRows(inOrder(counted, archive), searchQuery);
  return filterFlag === 'all' ? groups : groups.filter(group => hasFlag(flags, group, filterFlag));
}

/** Only dates can order sittings. Any other order shows each session by itself. */
function inOrder(sessions: SessionRow[], { lists, settings: { sortBy }, buyIns, statuses, ends }: Archive) {
  const { column, isAscending } = readSortKey(sortBy);
  const statusRankOf = (session: SessionRow) => SESSION_STATUSES.indexOf(statusOf(groupOfSession(session), statuses));
  if (column !== 'date') return sortSessions(sessions, sortBy, { buyIns, ends, statusRankOf }).map(groupOfSession);
  return groupSessions(sessions, lists).sort((a, b) => (isAscending ? a.sortMs - b.sortMs : b.sortMs - a.sortMs));
}

/**
 * What the row with this key stands for, also while a filter hides it. A session that has come into a sitting is found there.
 * Null when it is gone.
 */
export function findGroup(key: string, rows: SessionGroup[], { sessions, sittings, links }: SessionLists) {
  const id = Number(key.slice(1));
  const shown = rows.find(row => row.key === key);
  if (shown) return shown;
  if (key.startsWith('s')) {
    const session = sessions.find(session => session.id === id);
    return session ? (rows.find(row => row.sessions.includes(session)) ?? groupOfSession(session)) : null;
  }
  const sitting = sittings.find(sitting => sitting.id === id);
  const files = new Set(links.filter(link => link.sitting_id === id).map(link => link.session_id));
  const played = sessions.filter(session => files.has(session.id));
  return sitting ? groupOfSitting(sitting, played) : null;
}

/** "128 imports · 24,310 hands total" */
export const importsView = (sessions: SessionRow[]) =>
  `${countOf(sessions.length, 'import')} · ${countOf(playedHands(sessions), 'hand')} total`;

/** "12 winning · 9 losing · 4,210 hands · 8 more only watched" */
export function totalsView(sessions: SessionRow[], ends: TournamentEnds) {
  const { won, lost } = countOutcomes(sessions, ends);
  const watched = sumOf(sessions, session => session.watched_count);
  const totals = `${grouped(won)} winning · ${grouped(lost)} losing · ${countOf(playedHands(sessions), 'hand')}`;
  return watched > 0 ? `${totals} · ${grouped(watched)} more only watched` : totals;
}

const grouped = (count: number) => count.toLocaleString();
