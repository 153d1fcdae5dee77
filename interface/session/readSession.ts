/*
 * Reads a session or a sitting, and the hands of either, through the database bridge of the
 * window. The kind of the container picks the query, and a sitting is converted so that callers
 * handle both alike.
 */
import type { HandLibraryFilter } from '../../bridge/requests/db';
import { readTournamentEnds } from '../sessions/tournamentEnds';
import { type SessionContainer, sittingAsSession } from './openSession';

/** Null for a session that isn't there. */
export async function readRow({ kind, id }: SessionContainer) {
  const { getSession, getSitting } = window.ostelvan.db;
  if (kind === 'session') {
    const session = await getSession(id);
    // Awaited, so the session is handed over only after its tournament ends have been read.
    if (session) await readTournamentEnds([session]);
    return session;
  }
  const sitting = await getSitting(id);
  return sitting && sittingAsSession(sitting);
}

/** In the order in which they were played. */
export const readListedHands = ({ kind, id }: SessionContainer, which: HandLibraryFilter) =>
  window.ostelvan.db.getListedHands({
    ...(kind === 'session' ? { session_id: id } : { sitting_id: id, sortBy: 'oldest' }),
    ...which,
  });
