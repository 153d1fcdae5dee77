import type { PopulationStats } from '../../../bridge/requests';
import { LEAST_PLAYERS, type StatColumn } from '../../../insights/opponents/population';

/** Average and spread of the statistics that a file compares. */
const IN_GENERAL = {
  vpip_pct: { avg: 26, range: 28 },
  pfr_pct: { avg: 19, range: 20 },
  three_bet_pct: { avg: 7.5, range: 10 },
  fold_to_3bet_pct: { avg: 58, range: 32 },
  cbet_flop_pct: { avg: 60, range: 28 },
  wtsd_pct: { avg: 25, range: 20 },
  aggression_factor: { avg: 2.8, range: 3.2 },
} satisfies Partial<Record<StatColumn, { avg: number; range: number }>>;
export type DossierStat = keyof typeof IN_GENERAL;

export type DossierPopulation = {
  stats: Record<DossierStat, { avg: number; range: number }>;
  /** Null as long as the figures are those of players in general. */
  measured: PopulationStats | null;
};

const LEAST_HANDS = 100;

/** How the players in the hero's hands play, once enough of them are known. */
export const readDossierPopulation = async () =>
  dossierPopulation(await window.ostelvan.vov.getPopulationStats(LEAST_HANDS));

export function dossierPopulation(measured: PopulationStats | null): DossierPopulation {
  if (!measured || measured.sampleSize < LEAST_PLAYERS) return { stats: IN_GENERAL, measured: null };
  const stats = Object.entries(IN_GENERAL).map(([key, { avg, range }]) => {
    const stat = key as DossierStat;
    const deviation = measured.stddev[stat] ?? 0;
    return [stat, { avg: measured.avg[stat] ?? avg, range: deviation > 0 ? Math.max(2 * deviation, 1) : range }];
  });
  return { stats: Object.fromEntries(stats) as DossierPopulation['stats'], measured };
}
