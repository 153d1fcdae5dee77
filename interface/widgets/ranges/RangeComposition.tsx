import { useMemo, useState } from 'react';
import type { DecisionCategory } from '../../../study/decisionSnapshot';
import { classes } from '../../look';
import { FloatingCard } from '../../pieces/FloatingCard';
import { OpenMark } from '../../pieces/OpenMark';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { Bar } from '../decision/Bar';
import { tenths, whole } from '../decision/figures';
import { CategoryCard } from './CategoryCard';
import { type CompositionGroup, categoryCardView, compositionGroups } from './rangeComposition.view';
import { StrengthDrawHeatmap } from './StrengthDrawHeatmap';

type RangeCompositionProps = {
  categories?: DecisionCategory[] | null;
  title?: string;
  /** "RIVER" */
  street?: string;
};

const VIEWS = [
  { value: 'list', label: 'List' },
  { value: 'grid', label: 'Grid' },
];

/** What a range is made of: a list of made hands with their draws, or the square of both. */
export function RangeComposition({ categories, title = 'Range Composition', street }: RangeCompositionProps) {
  const [view, setView] = useState('list');
  const groups = useMemo(() => compositionGroups(categories ?? []), [categories]);
  if (!categories?.length) return null;
  return (
    <section>
      <header className="mb-3 flex items-center justify-between gap-4">
        <h3 className="type-small font-semibold">{title}</h3>
        <SegmentedControl label="View" value={view} onChange={setView} options={VIEWS} />
      </header>
      {view === 'grid' ? (
        <StrengthDrawHeatmap categories={categories} title={title} showTitle={false} />
      ) : (
        <ul>
          {groups.map((group, place) => (
            <GroupRow
              key={group.displayName}
              group={group}
              isLargest={place === 0}
              categories={categories}
              street={street}
            />
          ))}
        </ul>
      )}
    </section>
  );
}

type GroupRowProps = { group: CompositionGroup; isLargest: boolean; categories: DecisionCategory[]; street?: string };

function GroupRow({ group, isLargest, categories, street }: GroupRowProps) {
  const [isExpanded, setIsExpanded] = useState(false);
  const { displayName, percentOfRange, strategyActions, children } = group;
  const canExpand = children.length > 1;
  const names = [displayName, children[0]!.displayName];
  return (
    <li>
      <FloatingCard
        content={<CategoryCard {...categoryCardView(group, names, categories, street)} />}
        placement="top"
        openAfterMs={300}
        isUntouchable
        className="w-60 p-3"
      >
        <button
          type="button"
          aria-expanded={canExpand ? isExpanded : undefined}
          onClick={() => setIsExpanded(canExpand && !isExpanded)}
          className={classes(
            'grid min-h-8 w-full grid-cols-[32px_1fr_auto_16px] items-center gap-x-3 rounded-lg px-2 py-1 text-left',
            canExpand ? 'hover:bg-card-hover' : 'cursor-default',
            isLargest ? 'text-text' : 'text-text-2',
          )}
        >
          <b className="text-right font-semibold text-[17px] leading-5">{whole(percentOfRange)}</b>
          <span className="min-w-0">
            <span className="type-small block truncate">{displayName}</span>
            <Bar pct={percentOfRange} color={isLargest ? 'bg-accent' : 'bg-white/30'} className="h-1!" />
          </span>
          <span className="text-[12px] leading-4">{strategyActions?.[0]?.action}</span>
          {canExpand && <OpenMark isOpen={isExpanded} isAside />}
        </button>
      </FloatingCard>
      {isExpanded && (
        <ul className="mb-1 ml-11">
          {children.map(row => (
            <li key={row.displayName}>
              <FloatingCard
                content={<CategoryCard {...categoryCardView(row, [row.displayName], categories, street)} />}
                placement="top"
                openAfterMs={200}
                isUntouchable
                className="w-60 p-3"
              >
                <button
                  type="button"
                  className="grid w-full cursor-default grid-cols-[36px_1fr_auto] gap-x-3 rounded-lg px-2 py-0.5 text-left text-[12px] text-text-2 leading-5"
                >
                  <span className="text-right">{tenths(row.percentOfRange)}</span>
                  <span className="truncate">{row.displayName}</span>
                  <span>{row.strategyActions?.[0]?.action}</span>
                </button>
              </FloatingCard>
            </li>
          ))}
        </ul>
      )}
    </li>
  );
}
