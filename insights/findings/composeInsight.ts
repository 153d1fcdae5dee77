import { defaultNarrative, HERO_NARRATIVES, type Narrator } from '../hero/narratives';
import { OPPONENT_NARRATIVES } from '../opponents/narratives';
import type { InsightFinding, PatternCard } from './finding';
import { insightHeadline } from './headline';

/** Who tells a finding, by its family. Some families are told of the hero and of his opponents, each in its own words. */
export const NARRATIVE_BUILDERS = new Map<string, Narrator>(
  Object.entries({ ...HERO_NARRATIVES, ...OPPONENT_NARRATIVES }).map(([family, tellOpponent]) => {
    const tellHero = HERO_NARRATIVES[family] ?? tellOpponent;
    return [family, finding => (finding.subject === 'hero' ? tellHero : tellOpponent)(finding)];
  }),
);

/** A finding in words, with the figures behind them. */
export type ComposedInsight = Pick<
  InsightFinding,
  'key' | 'family' | 'kind' | 'assertionTier' | 'evidence' | 'score'
> & {
  headline: string;
  narrative: string;
  opps: number;
  /** There when the finding is about a result. */
  resultBb?: number;
} & Partial<Omit<PatternCard, 'headlineOverride'>>;

export function composeInsight(finding: InsightFinding): ComposedInsight {
  const { key, family, kind, assertionTier, evidence, score } = finding;
  const { metricDisplay, shortTip, correlationCategory, correlationVariant, contextChips, detailSections } = finding;
  const tellFinding = NARRATIVE_BUILDERS.get(family) ?? defaultNarrative;
  return {
    key,
    family,
    kind,
    assertionTier,
    headline: insightHeadline(finding),
    narrative: tellFinding(finding),
    evidence,
    score,
    opps: evidence.stability.opps,
    ...(evidence.primaryMetric.key === 'avg_result_bb' && { resultBb: evidence.primaryMetric.value }),
    metricDisplay,
    shortTip,
    correlationCategory,
    correlationVariant,
    contextChips,
    detailSections,
  };
}
