import type { Hint } from './hints';
import type { JudgedStats } from './population';
import { buildStatThresholdInsights } from './statThresholds';
import type { VillainInsight } from './villainInsights';

/** The few sentences of a profile. */

const MOST_CHARACTERS = 300;
/** As in " (60 opps — worth exploiting)." at the end. What rests on few hands says so, and keeps saying it. */
const SAMPLE_NOTE = /\s*\(\d+ (?:opportunities|opps?)(?:\s*—[^)]*)?\)\s*\.?\s*$/;

/** What several spots together say comes first. */
export function selectTopTendencies(insights: VillainInsight[]): Hint[] {
  const isPattern = ({ family }: VillainInsight) => Number(family === 'correlation');
  return insights
    .toSorted((a, b) => isPattern(b) - isPattern(a) || b.score - a.score)
    .map(({ narrative, headline, at, advises }) => {
      const text = narrative.replace(SAMPLE_NOTE, '');
      return { text: text.length > MOST_CHARACTERS ? headline : text, at, advises };
    })
    .filter(({ text }) => text);
}

/** Adds what the statistics say. */
export function fillTendenciesFromStats(stats: JudgedStats, tendencies: Hint[]): Hint[] {
  const { exploitable, postflop, preflop } = buildStatThresholdInsights(stats);
  const more = [...exploitable, ...postflop, ...preflop].map(({ text, at, advises }) => ({ text, at, advises }));
  const all = [...tendencies, ...more];
  return all.filter(({ text }, place) => all.findIndex(other => other.text === text) === place);
}
