/*
 * Shows the player's recurring patterns as a sortable, groupable list beside a radar chart of how
 * much each kind of mistake weighs. PatternsPage reads the data and picks one state: failure,
 * loading, empty or filled. Only the filled state mounts Patterns, which holds the choices of
 * sort, grouping, hovered kind and opened entry. Hovering in the rows reaches the chart through
 * that shared state, and opening a row hands its entry to the review.
 */
import { Layers } from 'lucide-react';
import { useMemo, useState } from 'react';
import { countOf } from '../../words/forms';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import { loadable } from '../kit/loadable';
import { type PatternEntry, PatternsEmptyState, usePatterns } from '../patterns';
import { Button } from '../pieces/Button';
import { Card } from '../pieces/Card';
import { FailedScreen } from '../pieces/FailedScreen';
import { LoadingShape } from '../pieces/LoadingShape';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { PatternRadarChart } from './PatternRadarChart';
import { PatternRows } from './PatternRows';
import { type ChartedKind, mistakeKindScores, type PatternSort, sortPatterns } from './patternsPage.view';

/**
 * The import() sits inside a function, so loadable decides when it runs. The string names the
 * export to take from that module.
 */
const LeakPatternReview = loadable(() => import('../patternReview'))('LeakPatternReview');

/** The mistakes that the player repeats, and which kinds of them are his. */
export function PatternsPage() {
  useGlobalShortcuts({ onImport: importHands });
  const { data, hasFailed, reread } = usePatterns();
  // Failure takes the whole screen only while there is no data. If a reread fails when patterns
  // are already held, they stay visible.
  if (!data && hasFailed) return <FailedScreen title="Your patterns can't be read right now" onRetry={reread} />;
  return (
    <div className="@container h-full overflow-y-auto [scrollbar-gutter:stable]">
      <div className="mx-auto max-w-[1240px] p-6 low:p-4">
        <header className="mb-6 low:mb-4">
          <div className="flex flex-wrap items-baseline gap-x-3">
            <h1 className="type-heading">
              Patterns<span className="text-accent">.</span>
            </h1>
            {data && data.length > 0 && (
              <span className="type-small text-text-2">{countOf(data.length, 'recurring pattern')}</span>
            )}
          </div>
          <p className="text-text-2">Recurring leaks from your analyzed postflop decisions and drills.</p>
        </header>
        {!data && <Loading />}
        {data?.length === 0 && <PatternsEmptyState artWidth={280} className="py-16!" />}
        {data && data.length > 0 && <Patterns entries={data} />}
      </div>
    </div>
  );
}

const SORTS: { value: PatternSort; label: string }[] = [
  { value: 'rank', label: 'Rank' },
  { value: 'severity', label: 'Severity' },
  { value: 'times', label: 'Times' },
  { value: 'recent', label: 'Recent' },
];
const LAYOUT = 'grid items-start gap-4 @min-[960px]:grid-cols-[minmax(0,1fr)_360px]';

function Patterns({ entries }: { entries: PatternEntry[] }) {
  const [sort, setSort] = useState<PatternSort>('rank');
  const [isGrouped, setGrouped] = useState(false);
  // Lives here because the rows set it and the chart reads it. It is typed as a plain string, and
  // the cast at the chart checks nothing at run time.
  const [hoveredKind, setHoveredKind] = useState<string | null>(null);
  // Holds the entry itself, not its position, so sorting or grouping anew doesn't change which one
  // is open. Null means none.
  const [opened, setOpened] = useState<PatternEntry | null>(null);
  // Sorting makes a new array and leaves `entries` as it was. Memoized because each hover renders
  // this component again.
  const sorted = useMemo(() => sortPatterns(entries, sort), [entries, sort]);
  // Taken from `entries`, not from `sorted`: the order has no effect on the sums, so a new sort
  // needs no new scores.
  const scores = useMemo(() => mistakeKindScores(entries), [entries]);
  return (
    <div className={LAYOUT}>
      <Card dense aria-label="Patterns" className="px-2!">
        <div className="mb-3 flex flex-wrap items-center justify-between gap-2 px-2">
          <SegmentedControl label="Sort" isLabelShown options={SORTS} value={sort} onChange={setSort} />
          <Button
            look="quiet"
            icon={Layers}
            aria-pressed={isGrouped}
            onClick={() => setGrouped(!isGrouped)}
            className="aria-pressed:bg-white/10 aria-pressed:text-text"
          >
            Group by behavior
          </Button>
        </div>
        <PatternRows
          entries={sorted}
          isGrouped={isGrouped}
          hoveredKind={hoveredKind}
          onHover={setHoveredKind}
          onOpen={setOpened}
        />
      </Card>
      <Card dense className="@min-[960px]:sticky @min-[960px]:top-6">
        <PatternRadarChart scores={scores} hoveredFamily={hoveredKind as ChartedKind | null} />
        <p className="type-small text-center text-text-2">
          Your signature — each axis is one behavior family, sized by how often and how badly it recurs.
        </p>
      </Card>
      <LeakPatternReview entry={opened} onClose={() => setOpened(null)} />
    </div>
  );
}

const Loading = () => (
  <div role="status" aria-label="Loading" className={LAYOUT}>
    <LoadingShape className="h-[420px] rounded-card!" />
    <LoadingShape className="h-[380px] rounded-card!" />
  </div>
);
