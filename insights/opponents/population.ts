/** How players play: the measure for everybody who is said to do something too often. */
export type Population = {
  stats: Record<PopulationStat, Usual>;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
};
/** An average, and twice the spread around it. */
export type Usual = { avg: number; range: number };

export type PopulationStat = keyof typeof PLAYERS_IN_GENERAL;

const PLAYERS_IN_GENERAL = {
  vpip_pct: { avg: 26, range: 28 },
  pfr_pct: { avg: 19, range: 20 },
  /** The hands that he plays without a raise. */
  gap: { avg: 7, range: 14 },
  three_bet_pct: { avg: 7.5, range: 10 },
  fold_to_3bet_pct: { avg: 58, range: 32 },
  cbet_flop_pct: { avg: 60, range: 28 },
  fold_to_cbet_pct: { avg: 52, range: 28 },
  steal_pct: { avg: 34, range: 24 },
  fold_to_steal_pct: { avg: 66, range: 24 },
  wtsd_pct: { avg: 25, range: 20 },
  wsd_pct: { avg: 52, range: 20 },
  wwsf_pct: { avg: 45, range: 16 },
  aggression_factor: { avg: 2.8, range: 3.2 },
};

/** Mean and standard deviation over the players whom the hero met often. A statistic that nobody has is missing. */
export type PopulationStats = {
  avg: Partial<Record<PopulationStat, number>>;
  stddev: Partial<Record<PopulationStat, number>>;
  sampleSize: number;
};

const LEAST_PLAYERS = 10;

/** The hero's own opponents, once enough of them are known. */
export function populationOf(measured: PopulationStats | null): Population {
  if (!measured || measured.sampleSize < LEAST_PLAYERS) return { stats: PLAYERS_IN_GENERAL, sampleSize: null };
  const stats = Object.entries(PLAYERS_IN_GENERAL).map(([key, general]) => {
    const { [key as PopulationStat]: avg = general.avg } = measured.avg;
    const { [key as PopulationStat]: deviation = 0 } = measured.stddev;
    return [key, { avg, range: deviation > 0 ? Math.max(2 * deviation, 1) : general.range }];
  });
  return { stats: Object.fromEntries(stats), sampleSize: measured.sampleSize };
}

export type Side = 'low' | 'normal' | 'high';

/** Whether somebody differs from the others. Within the spread he plays as they do. */
export function sideOf(value: number, { avg, range }: Usual): Side {
  if (!(Math.abs(value - avg) > range / 2)) return 'normal';
  return value > avg ? 'high' : 'low';
}
