/*
 * Asks for ten past sessions and keeps those with hands; a reply without a list counts as empty.
 */
import { apiClient } from '../service';

/** The last sessions of whole hands. */
export async function readSessions() {
  const { data } = await apiClient.get('/v1/drill-play/history', { params: { limit: 10 } });
  const sessions = Array.isArray(data?.sessions) ? data.sessions : [];
  return sessions.filter(({ totalHandsPlayed, totalHandIds }) => totalHandsPlayed > 0 || totalHandIds?.length > 0);
}
