import { useEffect, useRef, useState } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { hudStatsByName } from './hudStats';

/** The statistics of players by their names. Nobody is asked for twice; after a failure the next change of names asks again. */
export function useHudStats(names: string[]): ReadonlyMap<string, PlayerStatsRow> {
  const [stats, setStats] = useState<ReadonlyMap<string, PlayerStatsRow>>(new Map());
  const asked = useRef(new Set<string>()).current;
  const key = JSON.stringify(names);

  useEffect(() => {
    const unknown = (JSON.parse(key) as string[]).filter(name => !asked.has(name));
    if (unknown.length === 0) return;
    for (const name of unknown) asked.add(name);
    window.ostelvan.vov.getPlayerStatsBatch(unknown).then(
      rows => setStats(known => new Map([...known, ...hudStatsByName(rows)])),
      error => {
        for (const name of unknown) asked.delete(name);
        console.warn('[useHudStats] Statistics not read (non-fatal):', error);
      },
    );
  }, [key, asked]);

  return stats;
}
