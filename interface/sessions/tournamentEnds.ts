import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { TournamentEnd } from '../../bridge/requests';
import type { SessionRow } from '../../bridge/rows';
import { isTournamentGame } from '../../handHistory/countedPlay';
import { goOnWith } from '../kit/goOnWith';

/** How tournaments ended, by session. One that is missing is still asked for, and of one with null nobody knows. */
export type TournamentEnds = ReadonlyMap<number, TournamentEnd | null>;

const endsStore = createStore<TournamentEnds>(() => new Map());
export const useTournamentEnds = () => useStore(endsStore);

/** How many hands each session had when it was asked for. */
const asked = new Map<number, number>();

/** Asks once for each tournament, and again when it has gone on. */
export async function readTournamentEnds(sessions: Pick<SessionRow, 'id' | 'game_type' | 'hand_count'>[]) {
  const grown = sessions.filter(
    ({ id, game_type, hand_count }) => isTournamentGame(game_type) && asked.get(id) !== hand_count,
  );
  if (grown.length === 0) return;
  for (const { id, hand_count } of grown) asked.set(id, hand_count);
  const ids = grown.map(({ id }) => id);
  const found = await window.ostelvan.db
    .getTournamentEnds(ids)
    .catch(goOnWith<Record<string, TournamentEnd>>({}, '[Sessions] No ends of tournaments'));
  endsStore.setState(known => new Map([...known, ...ids.map(id => [id, found[id] ?? null] as const)]), true);
}
