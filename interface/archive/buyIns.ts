/*
 * Keeps tournament buy-in labels in a store that readBuyIns fills by session id and useBuyIns
 * hands to components, with a set beside it of the ids already asked for.
 */
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SessionRow } from '../../bridge/rows';
import { isTournament } from '../sessions/sessionLabels';

/** What tournaments cost, such as "$11", by session. Where nobody knows it there is none. */
export type BuyIns = ReadonlyMap<number, string>;

const buyInsStore = createStore<{ buyIns: BuyIns }>(() => ({ buyIns: new Map() }));
export const useBuyIns = () => useStore(buyInsStore, state => state.buyIns);

const asked = new Set<number>();

/** Asks once for each tournament. */
export async function readBuyIns(sessions: SessionRow[]) {
  const ids = sessions.filter(session => isTournament(session) && !asked.has(session.id)).map(({ id }) => id);
  if (ids.length === 0) return;
  // Marked before the await, so that a second call made while this one waits leaves these ids out.
  for (const id of ids) asked.add(id);
  try {
    const found = Object.entries(await window.ostelvan.db.getTournamentBuyIns(ids));
    // Object keys are strings, so "17" has to become 17 to match a session's numeric id.
    const labels = found.map(([id, label]) => [Number(id), label] as const);
    buyInsStore.setState(({ buyIns }) => ({ buyIns: new Map([...buyIns, ...labels]) }));
  } catch (error) {
    console.warn('[Sessions] No buy-ins (non-fatal):', error);
    // After a failure a later call may ask again. An id that a successful answer leaves out stays
    // marked and is not asked for twice.
    for (const id of ids) asked.delete(id);
  }
}
