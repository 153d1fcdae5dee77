/*
 * Shows the dashboard's short list of patterns and opens the review of the one that is clicked.
 * The patterns and the training plan are read separately, and both decide what appears: rows, an
 * empty state, a loading shape or a failure with a retry. A failure is shown only while there is
 * nothing else to show, so rows that are already known stay.
 */
import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useLastKnown } from '../../kit/latest';
import { loadable } from '../../kit/loadable';
import { BetaTag, type PatternEntry, PatternsEmptyState, usePatterns } from '../../patterns';
import { Button } from '../../pieces/Button';
import { FailedState } from '../../pieces/FailedState';
import { LoadingShape } from '../../pieces/LoadingShape';
import { SectionHeading } from '../../pieces/SectionHeading';
import { useTrainingPlan } from '../../trainingPlan';
import { HeldPlace } from '../HeldPlace';
import { LeakPatternsTable } from './LeakPatternsTable';
import { shownPatterns } from './patternsTable.view';

/**
 * The dynamic import keeps the review out of the code that the dashboard itself needs.
 */
const LeakPatternReview = loadable(() => import('../../patternReview'))('LeakPatternReview');

/** The mistakes that the player repeats, as far as there is room for them. */
export function LeakPatternsSection() {
  const { data, hasFailed, reread } = usePatterns();
  const plan = useTrainingPlan();
  // A plan that could not be read counts as known too, or an empty list would wait for it forever.
  const isPlanKnown = plan.data !== null || plan.hasFailed;
  const [opened, setOpened] = useState<PatternEntry | null>(null);
  const wasOpened = useLastKnown(opened) !== null; // its code is large
  // Rows appear as soon as there are patterns. An empty list waits for the plan, because the words
  // of the empty state depend on it: with [] and a plan still loading this is null and the loading
  // shape stays, and once the plan is there it becomes [].
  const shown = data && (data.length > 0 || isPlanKnown) ? shownPatterns(data) : null;
  return (
    <section aria-labelledby="dashboard-patterns" className="@container">
      <SectionHeading id="dashboard-patterns" title="Patterns" badge={<BetaTag />} />
      <HeldPlace name="patterns" firstHeightPx={344} isReady={shown !== null}>
        {data && shown && shown.length > 0 && (
          <div>
            <LeakPatternsTable entries={shown} onOpen={setOpened} />
            {data.length > shown.length && <WayToAll count={data.length} />}
          </div>
        )}
        {shown?.length === 0 && <NoPatterns hasPlan={plan.data?.eligible !== false} />}
        {!shown && !hasFailed && <LoadingShape className="rounded-card!" />}
        {!shown && hasFailed && <FailedState title="Your patterns can't be read right now" onRetry={reread} />}
      </HeldPlace>
      {wasOpened && <LeakPatternReview entry={opened} onClose={() => setOpened(null)} />}
    </section>
  );
}

/** Without a plan, the section above leads to where patterns come from. */
const NoPatterns = ({ hasPlan }: { hasPlan: boolean }) => (
  <PatternsEmptyState
    title="No repeating pattern yet"
    {...(!hasPlan && {
      text: 'A pattern is one mistake Ostelvan has now seen you make more than once. They collect here as you play, and the plan above is built from them.',
    })}
    artWidth={hasPlan ? 232 : 176}
    hasWays={hasPlan}
  />
);

/**
 * The count is that of all patterns, not of the rows left out: with 8 patterns and 6 rows it says
 * 8.
 */
function WayToAll({ count }: { count: number }) {
  const navigate = useNavigate();
  return (
    <Button look="quiet" className="mt-2" onClick={() => navigate('/patterns')}>
      View all {count} patterns
      <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
    </Button>
  );
}
