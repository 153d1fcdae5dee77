/*
 * Splits the insights by family into two sections and draws each as a list of cards. Correlations
 * come first in one flat list, and the rest are gathered under their streets. Nothing is sorted
 * here: the order of `insights` holds within each list, and that of `STREET_GROUPS` decides which
 * street comes first.
 */
import { ScanSearch, Swords } from 'lucide-react';
import type { ReactNode } from 'react';
import { streetOfSpot } from '../../classification/spotIds';
import type { LeakInsightSummary } from '../../insights/hero/leakInsights';
import { DossierPanel, DossierSectionHeading } from '../dossiers/case/paper';
import { CorrelationInsightCard } from './CorrelationInsightCard';
import { LeakInsightCard } from './LeakInsightCard';
import { STREET_GROUPS } from './streetGroups';

type LeakFindingsProps = {
  insights: LeakInsightSummary[];
  /** The day with which the time window begins. */
  since: string;
  /**
   * Drawn instead of both sections when there are no insights at all.
   */
  nothing: ReactNode;
};

/** What was found, the best first: habits of several spots, then the others by street. */
export function LeakFindings({ insights, since, nothing }: LeakFindingsProps) {
  // The two filters are exact opposites, so every insight lands in one of the lists. Once
  // `insights` is known not to be empty, at least one section is drawn.
  const reports = insights.filter(({ family }) => family === 'correlation');
  const sheet = insights.filter(({ family }) => family !== 'correlation');
  if (insights.length === 0) return nothing;
  return (
    <>
      {reports.length > 0 && (
        <section className="mb-6">
          <DossierSectionHeading>
            <Swords size={16} strokeWidth={1.75} aria-hidden />
            Intelligence Report <span className="font-normal text-ink-2">· {reports.length} cross-spot</span>
          </DossierSectionHeading>
          <DossierPanel>
            {reports.map((insight, place) => (
              <CorrelationInsightCard key={insight.key} insight={insight} place={place} />
            ))}
          </DossierPanel>
        </section>
      )}
      {sheet.length > 0 && (
        <section>
          <DossierSectionHeading>
            <ScanSearch size={16} strokeWidth={1.75} aria-hidden />
            Leak Sheet <span className="font-normal text-ink-2">· sorted by street</span>
          </DossierSectionHeading>
          <DossierPanel kicker="Recurring patterns · click to expand · example hands attached">
            {Object.values(STREET_GROUPS).map(({ name, street, icon: Icon }) => {
              // A street without findings is left out with its heading. An insight shows only
              // under a group whose `street` equals its own, so `STREET_GROUPS` needs an entry for
              // each street that `streetOfSpot` can give. `place` counts within the group: with
              // two findings on one street and three on the next, the cards get 0, 1 and then 0,
              // 1, 2.
              const found = sheet.filter(({ spotTypeId }) => streetOfSpot(spotTypeId) === street);
              return (
                found.length > 0 && (
                  <section key={name}>
                    <h4 className="mt-2 font-bold font-mono text-[11px] uppercase tracking-[0.08em]">
                      <Icon size={13} strokeWidth={1.75} className="-mt-0.5 mr-1.5 inline" aria-hidden />
                      {name} <span className="font-normal text-ink-2">{found.length}</span>
                    </h4>
                    {found.map((insight, place) => (
                      <LeakInsightCard key={insight.key} insight={insight} since={since} place={place} />
                    ))}
                  </section>
                )
              );
            })}
          </DossierPanel>
        </section>
      )}
    </>
  );
}
