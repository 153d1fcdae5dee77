import { useCallback, useMemo } from 'react';
import type { PopulationStat, PopulationStats } from '../../../bridge/requests';
import { useLoaded } from '../../kit/latest';

/** Average and spread of the statistics that the file compares. */
export const POPULATION_DEFAULTS = {
  vpip: { column: 'vpip_pct', avg: 26, range: 28 },
  pfr: { column: 'pfr_pct', avg: 19, range: 20 },
  three_bet: { column: 'three_bet_pct', avg: 7.5, range: 10 },
  fold_3bet: { column: 'fold_to_3bet_pct', avg: 58, range: 32 },
  cbet_flop: { column: 'cbet_flop_pct', avg: 60, range: 28 },
  wtsd: { column: 'wtsd_pct', avg: 25, range: 20 },
  af: { column: 'aggression_factor', avg: 2.8, range: 3.2 },
} satisfies Record<string, { column: PopulationStat; avg: number; range: number }>;
export type DossierStat = keyof typeof POPULATION_DEFAULTS;

export type DossierPopulation = {
  stats: Record<DossierStat, { column: PopulationStat; avg: number; range: number }>;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
};

const LEAST_HANDS = 100;
const LEAST_PLAYERS = 10;

/** How the hero's own opponents play, once enough of them are known. */
export function useDossierPopulation(): DossierPopulation {
  const load = useCallback(() => window.ostelvan.vov.getPopulationStats(LEAST_HANDS), []);
  const { data } = useLoaded(load);
  return useMemo(() => dossierPopulation(data), [data]);
}

export function dossierPopulation(measured: PopulationStats | null): DossierPopulation {
  if (!measured || measured.sampleSize < LEAST_PLAYERS) return { stats: POPULATION_DEFAULTS, sampleSize: null };
  const stats = Object.entries(POPULATION_DEFAULTS).map(([key, { column, avg, range }]) => {
    const deviation = measured.stddev[column] ?? 0;
    return [
      key,
      { column, avg: measured.avg[column] ?? avg, range: deviation > 0 ? Math.max(2 * deviation, 1) : range },
    ];
  });
  return { stats: Object.fromEntries(stats) as DossierPopulation['stats'], sampleSize: measured.sampleSize };
}
