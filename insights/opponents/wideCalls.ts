import type { Population } from './population';

/** What says that somebody calls too much. */
const FAMILIES = ['callstation', 'line_callwide'];
const KEYS = [
  'showdown-weak',
  'synthesis-callstation-showdown',
  'correlation-B2_calldown_station',
  'correlation-F4_sticky_loser',
];

export type Showdowns = { wtsd_pct?: number | null };

export const seldomShowsDown = (stats: Showdowns | null, { stats: { wtsd_pct } }: Population) =>
  typeof stats?.wtsd_pct === 'number' && stats.wtsd_pct < wtsd_pct.avg;

/** Who reaches showdown less often than others doesn't call too wide, whatever single spots say. */
export const withoutFalseCalls = <Insight extends { family: string; key: string }>(
  insights: Insight[],
  stats: Showdowns | null,
  population: Population,
) =>
  seldomShowsDown(stats, population)
    ? insights.filter(({ family, key }) => !FAMILIES.includes(family) && !KEYS.includes(key))
    : insights;
