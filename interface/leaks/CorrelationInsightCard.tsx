/*
 * Fills a `LeakCard` from one insight. The closed card shows the short tip, or the narrative where
 * there is no tip, and the context chips. The sections go into the details, which a press unfolds.
 * An undefined metric leaves the figure out, and `LeakCard` then draws its open mark there.
 */
import { type LeakInsightSummary, stripSizeFromSpotLabel } from '../../insights/hero/leakInsights';
import { Emphasized } from '../dossiers/profile/Emphasized';
import { BigFigure, ConfidenceBadge, LeakCard } from './LeakCard';
import { cutMetric } from './leakFigures';

/** A habit that shows in several spots together. */
export function CorrelationInsightCard({ insight, place }: { insight: LeakInsightSummary; place: number }) {
  const { headline, narrative, shortTip, metricDisplay, contextChips = [], opps } = insight;
  // Without sections the narrative becomes the only one. Its empty heading is never drawn, because
  // headings appear only from two sections on. They also serve as React keys, so they have to
  // differ within one insight.
  const sections = insight.detailSections ?? [{ heading: '', body: narrative }];
  return (
    <LeakCard
      place={place}
      kicker={
        <>
          <b className="text-stamp">CROSS-SPOT</b>
          <ConfidenceBadge opps={opps} />
        </>
      }
      title={stripSizeFromSpotLabel(headline)}
      figure={metricDisplay && <BigFigure {...cutMetric(metricDisplay)} tone="text-stamp" />}
      details={sections.map(({ heading, body }) => (
        <div key={heading}>
          {sections.length > 1 && (
            <h4 className="font-mono text-[11px] text-ink-2 uppercase tracking-[0.06em]">{heading}</h4>
          )}
          <p>
            <Emphasized text={body} material="paper" />
          </p>
        </div>
      ))}
    >
      <span className="mt-0.5 block text-[13px] leading-5">
        <Emphasized text={shortTip || narrative} material="paper" />
      </span>
      {contextChips.length > 0 && (
        <span className="mt-1 flex flex-wrap gap-x-4 text-[12px] text-ink-2">
          {contextChips.map(({ label, value }) => (
            <span key={label}>
              {label} <b className="text-ink">{value}</b>
            </span>
          ))}
        </span>
      )}
    </LeakCard>
  );
}
