/*
 * Lists what spotBenchmarkInsights finds in the analytics and rows of a spot, each as a statement
 * with a detail below it. If it finds nothing, the card is left out completely.
 */
import { Eye } from 'lucide-react';
import { useMemo } from 'react';
import type { HeroRangeRow, HeroSpotAnalytics } from '../../bridge/requests';
import type { DecisionSpot } from '../../insights/spots/decisionSpots';
import { spotBenchmarkInsights } from './spotBenchmarks';

type SpotInsightsCardProps = { analytics: HeroSpotAnalytics; rows: HeroRangeRow[]; spot: DecisionSpot };

/** What is unusual here, on paper between the instruments. */
export function SpotInsightsCard({ analytics, rows, spot }: SpotInsightsCardProps) {
  // Worked out again only when one of the inputs is another object, so a render with the same data
  // reuses the list.
  const insights = useMemo(() => spotBenchmarkInsights(analytics, rows, spot), [analytics, rows, spot]);
  if (insights.length === 0) return null;
  // The text of an insight is its React key, so two insights of one spot may not read the same.
  return (
    <section className="rounded-card bg-paper px-5 py-4 text-ink">
      <h2 className="mb-2 flex items-center gap-2 font-bold text-[15px]">
        <Eye size={16} strokeWidth={1.75} aria-hidden />
        Insights
      </h2>
      {insights.map(({ text, detail }) => (
        <div
          key={text}
          className="border-ink/15 border-t border-dashed py-2.5 first-of-type:border-0 first-of-type:pt-0"
        >
          <p className="font-semibold text-[14px] leading-5">{text}</p>
          <p className="text-[13px] text-ink-2 leading-5">{detail}</p>
        </div>
      ))}
    </section>
  );
}
