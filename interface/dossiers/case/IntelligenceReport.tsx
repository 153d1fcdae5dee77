import { useMemo } from 'react';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { sidesOfStreets, withoutCommonHabits } from '../../../insights/opponents/commonHabits';
import { buildVillainInsights } from '../../../insights/opponents/dossierInsights';
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import type { VillainProfileData } from '../villainProfile';
import { DossierInsightCard } from './DossierInsightCard';
import { DossierSection } from './paper';

export type PatternLists = Pick<
  VillainProfileData,
  | 'spotBreakdown'
  | 'streetAggression'
  | 'boardBreakdown'
  | 'showdownProfile'
  | 'lineData'
  | 'showdownByLine'
  | 'potFamilySlices'
  | 'population'
  | 'pool'
> & { player: PlayerStatsRow };

const MOST_TOLD = 6;

/** Counted once for each opponent: it looks through everything that is known of him. */
export function useVillainInsights(lists: PatternLists): VillainInsight[] {
  const { spotBreakdown: spots, streetAggression, boardBreakdown, showdownProfile, lineData } = lists;
  const { showdownByLine, potFamilySlices, player, population, pool } = lists;
  const insights = useMemo(() => {
    const known = { spots, streetAggression, boardBreakdown, showdownProfile, lineData, showdownByLine };
    return buildVillainInsights({ ...known, potFamilySlices }, pool);
  }, [spots, streetAggression, boardBreakdown, showdownProfile, lineData, showdownByLine, potFamilySlices, pool]);
  return withoutCommonHabits(insights, player, population, sidesOfStreets(streetAggression, population, pool));
}

/** What he does wrong comes first, then what shows in several spots. */
const rankOf = ({ kind, family }: VillainInsight) => (kind === 'exploit' ? 0 : family === 'correlation' ? 1 : 2);

export function IntelligenceReport(lists: PatternLists) {
  const insights = useVillainInsights(lists).toSorted((a, b) => rankOf(a) - rankOf(b));
  return <InsightCards title="Intelligence Report" insights={insights.slice(0, MOST_TOLD)} />;
}

const MOST_CROSS_SPOT = 4;

/** What shows only when several spots are seen together. */
export function CrossSpotPatterns(lists: PatternLists) {
  const insights = useVillainInsights(lists).filter(({ family }) => family === 'correlation');
  return <InsightCards title="Cross-Spot Patterns" insights={insights.slice(0, MOST_CROSS_SPOT)} />;
}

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
