import { type RefObject, useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { analytics } from '../analytics';
import { AFTER_CLASSIFICATION } from '../caseFiles';
import { useHeldValue } from '../kit/heldPlace';
import { createLive, useLive } from '../kit/live';
import { readRoomNames } from '../opponents/roomNames';
import { FIRST_FILTERS, filterPlayers, type ListedPlayer, listPlayers, type PlayerFilters } from './playersList';

const NOBODY: ListedPlayer[] = [];

/** Who met the hero less often is no subject. */
const WANTED = { minHands: 10, limit: 10_000 };

/** Every opponent, one row for each room. Null until they are known. */
export function usePlayers() {
  const live = useMemo(
    () => createLive({ failure: 'Failed to load players', read: readPlayers, ...AFTER_CLASSIFICATION }),
    [],
  );
  const { data, hasFailed, reread } = useLive(live);
  useEffect(() => analytics.openPlayers(), []);
  return { players: data, hasFailed: hasFailed && data === null, reread };
}

async function readPlayers(): Promise<ListedPlayer[]> {
  const { vov } = window.ostelvan;
  const [rows, rooms] = await Promise.all([vov.getAllPlayerStats(WANTED), readRoomNames()]);
  return listPlayers(rows, rooms);
}

/**
 * Which of them are shown, null until they are known. The list follows the typing as soon as it can, and never holds it up. After an import nobody changes places
 * while the pointer is there.
 */
export function usePlayerFilters(latest: ListedPlayer[] | null, around: RefObject<HTMLElement | null>) {
  const [filters, setFilters] = useState<PlayerFilters>(FIRST_FILTERS);
  const applied = useDeferredValue(filters);
  const hasMoved = useCallback(
    (shown: ListedPlayer[], next: ListedPlayer[]) => {
      if (shown === next) return false;
      const later = filterPlayers(next, applied);
      return filterPlayers(shown, applied).some(({ key }, place) => key !== later[place]?.key);
    },
    [applied],
  );
  const players = useHeldValue(latest, { around, comesByItself: hasMoved }) ?? NOBODY;
  return {
    players,
    filters,
    change: (changes: Partial<PlayerFilters>) => setFilters(known => ({ ...known, ...changes })),
    found: useMemo(() => filterPlayers(players, applied), [players, applied]),
  };
}
