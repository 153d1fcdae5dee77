import { type Population, type PopulationStat, type Side, sideOf } from './population';

type Claim = { key: string };
type Stats = Partial<Record<Exclude<PopulationStat, 'gap'>, number | null>>;

/** What says that somebody calls too much. */
const WIDE_CALLS =
  /^((cross-)?callstation|line-callwide|showdown-weak|synthesis-callstation|correlation-(B2_calldown_station|F4_sticky_loser))/;

/** Habits that also show in a measured figure. Spot 20 is his bet on the flop, 22 that of another. */
const MEASURED: { key: RegExp; stat: keyof Stats; side: Side }[] = [
  { key: /^correlation-C3_rfi_fold_3bet$/, stat: 'fold_to_3bet_pct', side: 'high' },
  { key: /^overfold-(cond-)?22$/, stat: 'fold_to_cbet_pct', side: 'high' },
  { key: /^hyperaggro-(cond-)?20$/, stat: 'cbet_flop_pct', side: 'high' },
  { key: /^passive-(cond-)?20$/, stat: 'cbet_flop_pct', side: 'low' },
  { key: /^correlation-(A1_cbet_giveup|C1_pre_aggro_post_passive)$/, stat: 'cbet_flop_pct', side: 'low' },
];

/** Who reaches showdown less often than others doesn't call too wide, whatever single spots say. */
export const seldomShowsDown = ({ wtsd_pct: pct }: Stats, { stats: { wtsd_pct } }: Population) =>
  typeof pct === 'number' && pct < wtsd_pct.avg;

/** Leaves out what somebody does no more than the others, by the figures that stand beside it. */
export function withoutCommonHabits<Insight extends Claim>(
  insights: Insight[],
  stats: Stats | null,
  population: Population,
): Insight[] {
  if (!stats) return insights;
  const isCommon = ({ key }: Claim) =>
    (WIDE_CALLS.test(key) && seldomShowsDown(stats, population)) ||
    MEASURED.some(habit => {
      const value = stats[habit.stat];
      return (
        habit.key.test(key) && typeof value === 'number' && sideOf(value, population.stats[habit.stat]) !== habit.side
      );
    });
  return insights.filter(insight => !isCommon(insight));
}
