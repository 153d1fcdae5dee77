import { type ComposedInsight, composeInsight } from '../findings/composeInsight';
import type { AtTables } from '../findings/difference';
import type { InsightFinding } from '../findings/finding';
import { makePatternRules } from '../patterns/correlationPatterns';
import { evaluateCorrelationPatterns, withoutRedundantPatterns } from '../patterns/evaluatePatterns';
import type { PatternTexts } from '../patterns/patternRule';
import type { PatternsContext } from '../patternsContext';
import heroPatternRules from './data/heroPatternRules.json';
import { lineInsights } from './leakLines';
import { crossSpotInsights } from './leakSpots';

/** What the hero's own play costs or earns him, in words and with the figures behind it. */
export type LeakInsightSummary = Omit<ComposedInsight, 'evidence' | 'resultBb'> & {
  /** 0 for a habit of several spots, -1 for a line. */
  spotTypeId: number;
  resultBb: number;
  /** The boards on which it shows most. */
  boardTier?: string;
};

/** The rules are those for opponents. Only the words are the hero's. */
const HERO_PATTERN_RULES = makePatternRules(heroPatternRules as PatternTexts[]);

const ASSERTION_TIER_BONUS = new Map([
  ['pricing', 3],
  ['composite', 3],
  ['pool', 2],
  ['plan', 1],
  ['exploitability', -1],
]);

/** How many insights of a family are told. Of all others it is two. */
const INSIGHT_FAMILY_CAPS = new Map([
  ['correlation', 3],
  ...[
    'cross_initiative',
    'cross_passive',
    'cross_street',
    'line_barrel',
    'line_calldown',
    'line_callwide',
    'line_board',
    'line_profit',
    'line_giveup',
  ].map((family): [string, number] => [family, 1]),
]);
const USUAL_CAP = 2;
const MAX_INSIGHT_CARDS = 15;

/** The best first. `tables` are the same decisions beside those of his opponents, where enough of these are known. */
export function buildHeroInsights(context: PatternsContext, tables: AtTables[]): LeakInsightSummary[] {
  const patterns = evaluateCorrelationPatterns({ ...context, rules: HERO_PATTERN_RULES });
  const findings = [
    ...crossSpotInsights(context.spots),
    ...lineInsights(context.lineData, tables),
    ...withoutRedundantPatterns(patterns, HERO_PATTERN_RULES),
  ];
  return rankInsights(findings).map(composeInsight).map(toLeakInsightSummary);
}

export function rankInsights(findings: InsightFinding[]): InsightFinding[] {
  const best = new Map<string, InsightFinding>();
  for (const finding of findings) {
    // A key keeps its first place, which decides between equal scores.
    if (finding.score > (best.get(finding.key)?.score ?? Number.NEGATIVE_INFINITY)) best.set(finding.key, finding);
  }
  const rankOf = ({ score, assertionTier }: InsightFinding) => score + (ASSERTION_TIER_BONUS.get(assertionTier) ?? 0);
  const sizeOf = ({ evidence }: InsightFinding) => Math.abs(evidence.primaryMetric.value);
  const told = new Map<string, number>();
  return [...best.values()]
    .sort((a, b) => rankOf(b) - rankOf(a) || sizeOf(b) - sizeOf(a))
    .filter(({ family }) => {
      const count = told.get(family) ?? 0;
      told.set(family, count + 1);
      return count < (INSIGHT_FAMILY_CAPS.get(family) ?? USUAL_CAP);
    })
    .slice(0, MAX_INSIGHT_CARDS);
}

function toLeakInsightSummary({ evidence, resultBb = 0, ...insight }: ComposedInsight): LeakInsightSummary {
  const board = evidence.supportingSlices.find(({ dimension }) => dimension === 'board_tier');
  return {
    ...insight,
    spotTypeId: insight.key.startsWith('line-') ? -1 : Number(/-(\d+)$/.exec(insight.key)?.[1] ?? 0),
    resultBb,
    ...(board && { boardTier: board.bucketKey }),
  };
}

/** What costs him most, for his own file. What he does well is left out. */
export const heroTopLeaks = (insights: LeakInsightSummary[], count = 3) =>
  insights
    .filter(({ kind }) => kind !== 'strength')
    .sort((a, b) => Number(b.kind === 'leak') - Number(a.kind === 'leak') || b.score - a.score)
    .slice(0, count);

/** "Overfolds to bets (33% pot)" without the size. */
export const stripSizeFromSpotLabel = (label: string) =>
  label
    .replace(/\s+\(\d[\d–-]*%?\s*pot\)/gi, '')
    .replace(/\s+\([\d–-]+%\s*(?:of\s+)?pot\)/gi, '')
    .replace(/(\s+vs\s+(?:small|medium|large|overbet))\s*\([^)]*\)/gi, '$1')
    .trim();
