import { useMemo } from 'react';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { isOnlyWatched } from '../sessions/sessionResult';
import { isAnalyzed } from '../sessions/sessionReview';
import { useSessions } from '../sessions/sessionsStore';
import { useUnanalyzedSessions } from '../sessions/unanalyzedSessionsStore';
import type { SessionGroup } from './sessionGroups';

/**
 * In the order in which the list sorts them. "idle" waits for an analysis too, but nobody is reminded of it. What the player only
 * watched has nothing to analyse.
 */
export const SESSION_STATUSES = ['live', 'unanalyzed', 'idle', 'analyzed', 'watched'] as const;
export type SessionStatus = (typeof SESSION_STATUSES)[number];

/** What the status of each session follows from. */
export type KnownStatuses = {
  live: ReadonlySet<number>;
  unanalyzed: ReadonlySet<number>;
  analyzedSittings: ReadonlySet<number>;
};

export const analyzedSittings = (sittings: SittingRow[]): KnownStatuses['analyzedSittings'] =>
  new Set(sittings.filter(isAnalyzed).map(({ id }) => id));

/** A session is analysed by itself, or with all tables of its sitting. */
export const isSessionAnalyzed = (session: SessionRow, sittings: KnownStatuses['analyzedSittings']) =>
  isAnalyzed(session) || (session.sitting_id !== null && sittings.has(session.sitting_id));

export function statusOf({ sitting, sessions }: SessionGroup, known: KnownStatuses): SessionStatus {
  if (sessions.some(({ id }) => known.live.has(id))) return 'live';
  const isDone =
    (sitting && isAnalyzed(sitting)) ||
    (sessions.length > 0 && sessions.every(session => isSessionAnalyzed(session, known.analyzedSittings)));
  if (isDone) return 'analyzed';
  if (isOnlyWatched(sitting ?? sessions[0]!)) return 'watched';
  return sessions.some(({ id }) => known.unanalyzed.has(id)) ? 'unanalyzed' : 'idle';
}

export function useKnownStatuses(): KnownStatuses {
  const sittings = useSessions(lists => lists.sittings);
  const ids = useUnanalyzedSessions(state => state.ids);
  const liveIds = useUnanalyzedSessions(state => state.liveIds);
  return useMemo(
    () => ({ live: new Set(liveIds), unanalyzed: new Set(ids), analyzedSittings: analyzedSittings(sittings) }),
    [sittings, ids, liveIds],
  );
}
