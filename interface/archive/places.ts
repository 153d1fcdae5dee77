import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SessionRow } from '../../bridge/rows';
import { goOnWith } from '../kit/goOnWith';
import { isTournament } from '../sessions/sessionLabels';

/** In which place the player finished a tournament, by session. Nothing while it runs, or where no file tells it. */
const placesStore = createStore<ReadonlyMap<number, number>>(() => new Map());
export const usePlace = (sessionId: number | undefined) => useStore(placesStore, places => places.get(sessionId ?? 0));

/** How many hands each session had when it was asked for. */
const asked = new Map<number, number>();

/** Asks once for each tournament, and again when it has gone on. */
export async function readPlaces(sessions: SessionRow[]) {
  const grown = sessions.filter(session => isTournament(session) && asked.get(session.id) !== session.hand_count);
  if (grown.length === 0) return;
  for (const { id, hand_count } of grown) asked.set(id, hand_count);
  const found = await window.ostelvan.db
    .getTournamentPlaces(grown.map(({ id }) => id))
    .catch(goOnWith({}, '[Sessions] No places of tournaments'));
  const places = Object.entries(found).map(([id, place]) => [Number(id), place] as const);
  placesStore.setState(known => new Map([...known, ...places]), true);
}
