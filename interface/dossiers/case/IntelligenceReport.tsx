/*
 * Chooses which insights are told and puts them in a grid of cards. One list ranks and shortens
 * all insights, the other keeps only the correlation family, and both draw nothing, not even a
 * title, when no insight is left.
 */
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { DossierInsightCard } from './DossierInsightCard';
import { DossierSection } from './paper';

const MOST_TOLD = 6;

/** What he does wrong comes first, then what shows in several spots. */
const rankOf = ({ kind, family }: VillainInsight) => (kind === 'exploit' ? 0 : family === 'correlation' ? 1 : 2);

/**
 * Sorting comes before cutting, so exploits are kept first: five exploits and three correlations
 * leave five and one. The sort works on a copy and is stable, so equal ranks keep their given
 * order.
 */
export const IntelligenceReport = ({ insights }: { insights: VillainInsight[] }) => (
  <InsightCards
    title="Intelligence Report"
    insights={insights.toSorted((a, b) => rankOf(a) - rankOf(b)).slice(0, MOST_TOLD)}
  />
);

/**
 * Applied after the filter, so other families use up none of these places.
 */
const MOST_CROSS_SPOT = 4;

/** What shows only when several spots are seen together. */
export const CrossSpotPatterns = ({ insights }: { insights: VillainInsight[] }) => (
  <InsightCards
    title="Cross-Spot Patterns"
    insights={insights.filter(({ family }) => family === 'correlation').slice(0, MOST_CROSS_SPOT)}
  />
);

const InsightCards = ({ title, insights }: { title: string; insights: VillainInsight[] }) =>
  insights.length > 0 && (
    <DossierSection title={title}>
      <div className="grid gap-2 lg:grid-cols-2">
        {insights.map(insight => (
          <DossierInsightCard key={insight.key} insight={insight} />
        ))}
      </div>
    </DossierSection>
  );
