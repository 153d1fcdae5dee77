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
import { HeldPlace } from '../HeldPlace';
import { LeakPatternsTable } from './LeakPatternsTable';
import { shownPatterns } from './patternsTable.view';

const LeakPatternReview = loadable(() => import('../../patternReview'))('LeakPatternReview');

/** The mistakes that the player repeats, as far as there is room for them. */
export function LeakPatternsSection() {
  const { data, hasFailed, reread } = usePatterns();
  const [opened, setOpened] = useState<PatternEntry | null>(null);
  const wasOpened = useLastKnown(opened) !== null; // its code is large
  const shown = data && shownPatterns(data);
  return (
    <section aria-labelledby="dashboard-patterns" className="@container">
      <SectionHeading id="dashboard-patterns" title="Patterns" badge={<BetaTag />} />
      <HeldPlace name="patterns" firstHeightPx={344} isReady={shown !== null}>
        {shown && shown.length > 0 && (
          <div>
            <LeakPatternsTable entries={shown} onOpen={setOpened} />
            {data.length > shown.length && <WayToAll count={data.length} />}
          </div>
        )}
        {shown?.length === 0 && <PatternsEmptyState title="No repeating pattern yet" artWidth={232} />}
        {!shown && !hasFailed && <LoadingShape className="rounded-card!" />}
        {!shown && hasFailed && <FailedState title="Your patterns can't be read right now" onRetry={reread} />}
      </HeldPlace>
      {wasOpened && <LeakPatternReview entry={opened} onClose={() => setOpened(null)} />}
    </section>
  );
}

function WayToAll({ count }: { count: number }) {
  const navigate = useNavigate();
  return (
    <Button look="quiet" className="mt-2" onClick={() => navigate('/patterns')}>
      View all {count} patterns
      <ArrowRight size={14} strokeWidth={1.75} aria-hidden />
    </Button>
  );
}
