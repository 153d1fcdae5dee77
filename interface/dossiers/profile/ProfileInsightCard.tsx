/*
 * Draws an insight as an expandable card with its headline, a short tip or else the narrative, and
 * a large figure cut from the metric's text. The detail sections go inside, with headings only if
 * there are several.
 */
import type { VillainInsight } from '../../../insights/opponents/villainInsights';
import { Emphasized } from './Emphasized';
import { ExpandableCard } from './ExpandableCard';
import { insightDetailSections, patternIconOf } from './patternCategories';

/** A habit that shows in several spots together. */
export function ProfileInsightCard({ insight }: { insight: VillainInsight }) {
  const { headline, narrative, shortTip, metricDisplay, opps } = insight;
  const sections = insightDetailSections(insight);
  // Splits off the first word as the figure, keeping a leading "< " with it: "< 5% of Hands" gives
  // "< 5%" and "of hands" once lowercased. An empty or missing metric doesn't match, so no figure
  // is drawn.
  const [, figure, rest] = /^((?:< )?\S+)\s*(.*)$/.exec(metricDisplay ?? '') ?? [];
  return (
    <ExpandableCard
      icon={patternIconOf(insight)}
      iconTone="text-accent"
      title={<b className="font-semibold">{headline}</b>}
      text={<Emphasized text={shortTip || narrative} />}
      opps={opps}
      figure={
        figure && (
          <span className="max-w-36 text-right font-mono">
            <span className="block font-semibold text-[20px] text-accent leading-6">{figure}</span>
            <span className="block text-[11px] text-text-2 leading-4">{rest?.toLowerCase()}</span>
          </span>
        )
      }
    >
      {sections.map(({ heading, body }) => (
        <div key={heading}>
          {sections.length > 1 && <h5 className="type-caption mb-0.5 text-text">{heading}</h5>}
          <p>
            <Emphasized text={body} />
          </p>
        </div>
      ))}
    </ExpandableCard>
  );
}
