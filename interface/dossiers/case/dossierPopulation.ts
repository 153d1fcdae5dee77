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

/** What else is usual among players in general. */
const OTHER_AVERAGES = { fold_to_cbet_pct: 52, steal_pct: 34, fold_to_steal_pct: 66, wsd_pct: 52, wwsf_pct: 45 };

export type DossierPopulation = {
  stats: Record<DossierStat, { column: PopulationStat; avg: number; range: number }>;
  /** What is usual, the same wherever the file names it. */
  averages: Record<PopulationStat, number>;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
};

const LEAST_HANDS = 100;
const LEAST_PLAYERS = 10;

/** How the hero's own opponents play, once enough of them are known. */
export const readDossierPopulation = async () =>
  dossierPopulation(await window.ostelvan.vov.getPopulationStats(LEAST_HANDS));

const PLAYERS_IN_GENERAL = dossierPopulation(null);
export const useDossierPopulation = () => useLoaded(readDossierPopulation).data ?? PLAYERS_IN_GENERAL;

export function dossierPopulation(measured: PopulationStats | null): DossierPopulation {
  if (!measured || measured.sampleSize < LEAST_PLAYERS) return withAverages(POPULATION_DEFAULTS, {}, null);
  const stats = Object.entries(POPULATION_DEFAULTS).map(([key, { column, avg, range }]) => {
    const deviation = measured.stddev[column] ?? 0;
    return [
      key,
      { column, avg: measured.avg[column] ?? avg, range: deviation > 0 ? Math.max(2 * deviation, 1) : range },
    ];
  });
  return withAverages(Object.fromEntries(stats), measured.avg, measured.sampleSize);
}

function withAverages(
  stats: DossierPopulation['stats'],
  measured: PopulationStats['avg'],
  sampleSize: number | null,
): DossierPopulation {
  const compared = Object.values(stats).map(({ column, avg }) => [column, avg]);
  return { stats, averages: { ...OTHER_AVERAGES, ...measured, ...Object.fromEntries(compared) }, sampleSize };
}
