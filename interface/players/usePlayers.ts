import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { analytics } from '../analytics';
import { useLoaded } from '../kit/latest';
import { readPopulations } from '../opponents/population';
import { readRoomNames } from '../opponents/roomNames';
import { FIRST_FILTERS, filterPlayers, type ListedPlayer, listPlayers, type PlayerFilters } from './playersList';

/** Who met the hero less often is no subject. */
const WANTED = { minHands: 10, limit: 10_000 };

/** Every opponent, one row for each room. Read once while a view is open, so that nobody moves under the pointer. */
export function usePlayers() {
  const [tries, setTries] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another try is another reading
  const load = useCallback(() => readPlayers(), [tries]);
  const { data, error } = useLoaded(load);
  useEffect(() => analytics.openPlayers(), []);
  return {
    players: data,
    hasFailed: error !== null,
    reread: () => setTries(count => count + 1),
  };
}

async function readPlayers(): Promise<ListedPlayer[]> {
  const { vov } = window.ostelvan;
  const [rows, ofSeveralRooms, rooms, populationOf] = await Promise.all([
    vov.getAllPlayerStats(WANTED),
    vov.getPlayersOfSeveralRooms(WANTED.minHands),
    readRoomNames(),
    readPopulations(),
  ]);
  return listPlayers({ rows, ofSeveralRooms, rooms, populationOf });
}

/** Which of them are shown. The list follows the typing as soon as it can, and never holds it up. */
export function usePlayerFilters(players: ListedPlayer[]) {
  const [filters, setFilters] = useState<PlayerFilters>(FIRST_FILTERS);
  const applied = useDeferredValue(filters);
  return {
    filters,
    change: (changes: Partial<PlayerFilters>) => setFilters(known => ({ ...known, ...changes })),
    found: useMemo(() => filterPlayers(players, applied), [players, applied]),
  };
}
