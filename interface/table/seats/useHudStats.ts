import { useEffect, useRef, useState } from 'react';
import { readPopulations } from '../../opponents/population';
import { type HudStats, hudStatsByName } from './hudStats';

/** The statistics of players by their names. Nobody is asked for twice; after a failure the next change of names asks again. */
export function useHudStats(names: string[]): ReadonlyMap<string, HudStats> {
  const [stats, setStats] = useState<ReadonlyMap<string, HudStats>>(new Map());
  const asked = useRef(new Set<string>()).current;
  const key = JSON.stringify(names);

  useEffect(() => {
    const unknown = (JSON.parse(key) as string[]).filter(name => !asked.has(name));
    if (unknown.length === 0) return;
    for (const name of unknown) asked.add(name);
    readStats(unknown).then(
      stats => setStats(known => new Map([...known, ...stats])),
      error => {
        for (const name of unknown) asked.delete(name);
        console.warn('[useHudStats] Statistics not read (non-fatal):', error);
      },
    );
  }, [key, asked]);

  return stats;
}

async function readStats(names: string[]): Promise<[string, HudStats][]> {
  const stats = hudStatsByName(await window.ostelvan.vov.getPlayerStatsBatch(names));
  const populationOf = await readPopulations();
  return [...stats].map(([name, row]) => [name, { ...row, population: populationOf(row) }]);
}
