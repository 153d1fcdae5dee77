/*
 * Builds the rows of the archive and gives each its key, title and screen. `groupSessions` looks
 * up the sittings of each session through the links, then lets the sessions gather under the key
 * of their row. A row without a sitting holds exactly one session, and the title and the screen
 * rely on that.
 */
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { countOf } from '../../words/forms';
import { toEpochMs } from '../sessions/sessionFormats';
import type { SessionLists } from '../sessions/sessionsStore';
import { startedMs } from './sessionSort';

/** One row of the archive: a session, or a sitting with those of its sessions that were looked for. */
export type SessionGroup = { key: string; sessions: SessionRow[]; sitting: SittingRow | null; sortMs: number };

/**
 * The letter keeps session 5 and sitting 5 apart, as "s5" and "g5". `flagKey` reads it too, so the
 * two must change together.
 */
export const groupOfSession = (session: SessionRow): SessionGroup => ({
  key: `s${session.id}`,
  sessions: [session],
  sitting: null,
  sortMs: startedMs(session),
});

export const groupOfSitting = (sitting: SittingRow, sessions: SessionRow[]): SessionGroup => ({
  key: `g${sitting.id}`,
  sessions,
  sitting,
  sortMs: toEpochMs(sitting.session_start) ?? 0,
});

/** Puts tables that were played together into one row, and a file of several evenings into one row for each. */
export function groupSessions(sessions: SessionRow[], { sittings, links }: Omit<SessionLists, 'sessions'>) {
  const sittingsById = new Map(sittings.map(sitting => [sitting.id, sitting]));
  const sittingsOf = new Map<number, SittingRow[]>();
  const sessionsIn = new Map<number, number>();
  for (const { session_id, sitting_id } of links) {
    const sitting = sittingsById.get(sitting_id);
    // A link to a sitting that isn't in the list is passed over; a session with no other link gets
    // a row of its own.
    if (!sitting) continue;
    sittingsOf.set(session_id, [...(sittingsOf.get(session_id) ?? []), sitting]);
    sessionsIn.set(sitting_id, (sessionsIn.get(sitting_id) ?? 0) + 1);
  }

  const groups = new Map<string, SessionGroup>();
  for (const session of sessions) {
    const own = sittingsOf.get(session.id) ?? [];
    // `sessionsIn` counts links, not the sessions handed in. A sitting of two sessions thus stays
    // a sitting when a filter leaves only one of them.
    const isOneTable = own.length === 1 && own[0]!.table_count <= 1 && sessionsIn.get(own[0]!.id) === 1;
    const found =
      own.length === 0 || isOneTable ? [groupOfSession(session)] : own.map(row => groupOfSitting(row, [session]));
    // A session that belongs to two sittings is put into both rows.
    for (const group of found) {
      const known = groups.get(group.key);
      if (known) known.sessions.push(session);
      else groups.set(group.key, group);
    }
  }
  // Rows stand in the order in which their first session came; `sortMs` isn't applied here.
  return [...groups.values()];
}

export const screenOf = ({ sitting, sessions }: SessionGroup) =>
  sitting ? `/sitting/${sitting.id}` : `/session/${sessions[0]!.id}`;

export const groupTitle = ({ sitting, sessions }: SessionGroup) =>
  sitting ? sittingTitle(sitting) : sessionTitle(sessions[0]!);

const sessionTitle = ({ id, title, filename }: Pick<SessionRow, 'id' | 'title' | 'filename'>) =>
  title || filename || `Session #${id}`;

const sittingTitle = ({ title, table_count }: Pick<SittingRow, 'title' | 'table_count'>) =>
  title || countOf(table_count, 'table');
