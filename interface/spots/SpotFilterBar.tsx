/*
 * Offers the two filters that hold for all spots, and beside them the name and frequency of a spot
 * when the parent passes one as title. The bar keeps no state: the selects show the given filters,
 * and each reports only the field that it changes. A select whose value differs from
 * NO_SPOT_FILTERS is tinted.
 */
import type { HeroSpotCount } from '../../bridge/requests';
import { type DecisionSpot, SPOT_POSITION_FILTERS, STACK_DEPTH_FILTERS } from '../../insights/spots/decisionSpots';
import { classes } from '../look/classes';
import { Select } from '../pieces/Select';
import { NO_SPOT_FILTERS, type SpotFilters } from './spotData';
import { formatSpotPct } from './spotFigures';
import { spotIcon } from './spotIcon';

type SpotFilterBarProps = {
  filters: SpotFilters;
  /**
   * Gets only the changed field, so the receiver has to merge it into the filters that are in
   * force.
   */
  change: (changes: Partial<SpotFilters>) => void;
  /** The spot whose own heading is scrolled away. */
  title: DecisionSpot | null;
  /**
   * Null and undefined both leave out the frequency; the title is shown without it.
   */
  count: HeroSpotCount | null | undefined;
};

/**
 * Options carry strings, so an id of null becomes the text 'null'. The select's onChange turns
 * exactly this text back into null; Number would make NaN of it. Other ids go the same way as
 * digits: 3, '3', 3.
 */
const POSITIONS = SPOT_POSITION_FILTERS.map(({ id, label }) => ({ value: String(id), label }));
/**
 * Trimmed because an empty hint would leave a space at the end.
 */
const STACKS = STACK_DEPTH_FILTERS.map(({ id, label, hint }) => ({ value: id, label: `${label} ${hint}`.trim() }));

/** A filter that hides something can't be overlooked. */
const IS_ON = '[&_select]:border-accent/60 [&_select]:bg-accent/12';

/** Filters by position and stack, which hold for all spots. */
export function SpotFilterBar({ filters, change, title, count }: SpotFilterBarProps) {
  // Null without a title. The name is capitalised because JSX takes a lowercase tag for an HTML
  // element.
  const Icon = title && spotIcon(title.icon);
  return (
    <div className="flex min-h-14 shrink-0 items-center gap-2 border-line border-b px-6 low:min-h-11 low:px-4">
      <Select
        label="Position"
        isLabelHidden
        value={String(filters.positionId)}
        onChange={value => change({ positionId: value === 'null' ? null : Number(value) })}
        options={POSITIONS}
        className={classes(filters.positionId !== NO_SPOT_FILTERS.positionId && IS_ON)}
      />
      <Select
        label="Stack depth"
        isLabelHidden
        value={filters.stackId}
        onChange={stackId => change({ stackId })}
        options={STACKS}
        className={classes(filters.stackId !== NO_SPOT_FILTERS.stackId && IS_ON)}
      />
      {title && Icon && (
        <p className="ml-4 flex min-w-0 animate-[arrive-from-below_0.2s] items-center gap-2 font-medium text-[14px]">
          <Icon size={16} strokeWidth={1.75} className="shrink-0 text-accent" aria-hidden />
          <span className="truncate">{title.label}</span>
          {count && <span className="font-mono text-text-2">{formatSpotPct(count.frequency)}</span>}
        </p>
      )}
    </div>
  );
}
