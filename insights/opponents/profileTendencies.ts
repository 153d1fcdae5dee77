import type { JudgedStats, Population } from './population';
import { buildStatThresholdInsights } from './statThresholds';
import type { VillainInsight } from './villainInsights';

/** The few sentences of a profile. */

const MOST_CHARACTERS = 300;
/** As in " (60 opps — worth exploiting)." at the end. What rests on few hands says so, and keeps saying it. */
const SAMPLE_NOTE = /\s*\(\d+ (?:opportunities|opps?)(?:\s*—[^)]*)?\)\s*\.?\s*$/;

/** What several spots together say comes first. */
export function selectTopTendencies(insights: VillainInsight[], limit: number): string[] {
  const isPattern = ({ family }: VillainInsight) => Number(family === 'correlation');
  return insights
    .toSorted((a, b) => isPattern(b) - isPattern(a) || b.score - a.score)
    .map(({ narrative, headline }) => {
      const text = narrative.replace(SAMPLE_NOTE, '');
      return text.length > MOST_CHARACTERS ? headline : text;
    })
    .filter(Boolean)
    .slice(0, limit);
}

/** Adds what the statistics say, until there are enough sentences. */
export function fillTendenciesFromStats(
  stats: JudgedStats,
  population: Population,
  tendencies: string[],
  limit: number,
): string[] {
  if (tendencies.length >= limit) return tendencies;
  const { exploitable, postflop, preflop } = buildStatThresholdInsights(stats, population);
  const more = [...exploitable, ...postflop, ...preflop].map(({ text }) => text);
  return [...new Set([...tendencies, ...more])].slice(0, limit);
}
