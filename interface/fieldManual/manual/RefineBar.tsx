/*
 * Shows the manual's filters as a bar that stays in view and a panel that opens below it. It
 * stores no filter itself: the values come in through filters, and each press goes out through
 * choose, chooseSlice or clear, after which the caller is expected to pass the new values. Street,
 * pot and board slice stand in the bar as removable chips while the panel is closed, and in the
 * panel as rows once it is open. The panel turns both kinds of filter into rows of one shape, so
 * that the same list can feed either chips or, in a low window, selects.
 */
import { SlidersHorizontal, X } from 'lucide-react';
import type { ComponentProps } from 'react';
import { useIsLow } from '../../look/useMediaQuery';
import { OpenMark } from '../../pieces/OpenMark';
import { Select } from '../../pieces/Select';
import { SuitTextureDots } from '../../poolReads/glyphs';
import {
  type BoardSlice,
  countActiveFilters,
  type FieldManualFilters,
  MANUAL_FILTERS,
  MANUAL_SLICES,
  type ManualFilter,
  type SliceDimension,
  sliceLabel,
} from '../manualFilters';
import { BoardShapeGlyph } from './BoardShapeGlyph';
import { ChipRow } from './ChipRow';

/**
 * The board slice has its own call because there is at most one for all four dimensions, and null
 * takes it away. The other filters are set one at a time by name and are reset with the value
 * 'all'.
 */
type RefineDeeds = {
  choose: (filter: ManualFilter, value: string) => void;
  chooseSlice: (slice: BoardSlice | null) => void;
  clear: () => void;
};
type RefineProps = RefineDeeds & { filters: FieldManualFilters };

/** Who the player is in the line is always at hand. The other filters open below, or stand here as long as they are closed. */
export function RefineBar({ isOpen, onToggle, ...refine }: RefineProps & { isOpen: boolean; onToggle: () => void }) {
  const { filters, choose, chooseSlice, clear } = refine;
  // Counts the role as well, which removable leaves out. With only a role chosen the badge shows 1
  // and "Clear all" appears, but there is no chip to remove.
  const activeCount = countActiveFilters(filters);
  // One chip for each narrowing that is out of sight while the panel is closed. The role is
  // missing because its own row stays in the bar.
  const removable = [
    ...(filters.slice ? [{ label: sliceLabel(filters.slice), remove: () => chooseSlice(null) }] : []),
    ...(['street', 'pot'] as const).flatMap(filter => {
      // The value must be among the options of its filter. An unknown one would make find return
      // undefined, and reading chosen.value would throw.
      const chosen = MANUAL_FILTERS[filter].find(({ value }) => value === filters[filter])!;
      // An empty array adds no chip. With street 'turn' and pot 'all' the result is a single chip
      // "Turn", whose removal sets street back to 'all'.
      return chosen.value === 'all' ? [] : [{ label: chosen.label, remove: () => choose(filter, 'all') }];
    }),
  ];
  return (
    <div className="border-line border-y py-2 low:py-1">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <button
          type="button"
          aria-expanded={isOpen}
          title={isOpen ? 'Hide filters' : 'Show filters'}
          onClick={onToggle}
          className="inline-flex h-8 items-center gap-2 rounded-lg px-2 font-semibold text-[13px] transition hover:bg-white/6"
        >
          <SlidersHorizontal size={16} strokeWidth={1.75} className="text-accent" aria-hidden />
          Refine
          {activeCount > 0 && (
            <span className="grid size-5 place-items-center rounded-full bg-accent font-bold text-[11px] text-on-accent">
              {activeCount}
            </span>
          )}
          <OpenMark isOpen={isOpen} isAside size={14} className="text-text-2" />
        </button>
        <span className="h-5 w-px bg-line-strong" aria-hidden />
        <ChipRow
          title="Role"
          options={MANUAL_FILTERS.role}
          chosen={filters.role}
          onChoose={role => choose('role', role)}
        />
        {!isOpen &&
          removable.map(({ label, remove }) => (
            <button
              key={label}
              type="button"
              title="Remove"
              onClick={remove}
              className="inline-flex h-8 items-center gap-1.5 rounded-lg bg-white/10 px-2.5 font-mono text-[12px] transition hover:bg-white/15"
            >
              {label}
              <X size={12} strokeWidth={2} aria-hidden />
            </button>
          ))}
        {activeCount > 0 && (
          <button
            type="button"
            onClick={clear}
            className="h-8 rounded-lg px-2 text-[13px] text-text-2 underline underline-offset-4 transition hover:text-text"
          >
            Clear all
          </button>
        )}
      </div>
      {isOpen && <RefinePanel {...refine} />}
    </div>
  );
}

/**
 * The order of the rows in the panel. All four write to the same slice, so a choice in one row
 * replaces a choice made in another.
 */
const SLICE_ROWS: SliceDimension[] = ['board', 'archetype', 'suit', 'runout'];
/**
 * Stands for "no slice" in the board rows. It is never stored as a slice value, since onChoose
 * turns it into null.
 */
const ALL = 'all';

function RefinePanel({ filters, choose, chooseSlice }: RefineProps) {
  const isLow = useIsLow();
  // Street and pot each hold their own value, so these rows are independent of one another, unlike
  // the board rows below.
  const lineRows = (['street', 'pot'] as const).map(filter => ({
    title: filter === 'street' ? 'Street' : 'Pot',
    options: MANUAL_FILTERS[filter],
    chosen: filters[filter],
    onChoose: (value: string) => choose(filter, value),
  }));
  const boardRows = SLICE_ROWS.map(dim => {
    const { title, options } = MANUAL_SLICES[dim];
    // The marks are for the chips. The selects of a low window take only value and label from each
    // option.
    const marked = options.map(option => ({ ...option, mark: markOf(dim, option.value) }));
    // Three cases: the slice belongs to this row, to another row, or there is none. With { dim:
    // 'suit', val: 'monotone' } the Texture row marks 'monotone' and the others get null, so "All
    // boards" is not marked while a slice is active elsewhere.
    const chosen = filters.slice?.dim === dim ? filters.slice.val : filters.slice ? null : ALL;
    // A select needs an entry for the unset state, so in a low window each row has one. Among
    // chips a single "All boards" in the first row is enough for all four.
    const hasAll = dim === 'board' || isLow;
    return {
      title,
      options: hasAll ? [{ value: ALL, label: isLow ? 'All' : 'All boards' }, ...marked] : marked,
      chosen,
      // Choosing the value that is already chosen also gives null. That is how a slice is undone
      // from a row without an "All" option.
      onChoose: (val: string) => chooseSlice(val === ALL || val === chosen ? null : { dim, val }),
    };
  });
  // A row whose chosen is null falls back to ALL here. The select's own label is hidden, so the
  // chosen option carries the row's title, as in "Pot: 3-bet", while the other options keep their
  // plain label.
  if (isLow) {
    return (
      <div className="flex flex-wrap gap-2 pt-2">
        {[...lineRows, ...boardRows].map(row => (
          <Select
            key={row.title}
            label={row.title}
            isLabelHidden
            value={row.chosen ?? ALL}
            onChange={row.onChoose}
            options={row.options.map(({ value, label }) => ({
              value,
              label: value === (row.chosen ?? ALL) ? `${row.title}: ${label}` : label,
            }))}
          />
        ))}
      </div>
    );
  }
  return (
    <div className="grid gap-x-10 gap-y-3 pt-3 pb-1 xl:grid-cols-[auto_minmax(0,1fr)]">
      <RefineGroup title="The line" rows={lineRows} />
      <RefineGroup title="Narrow to a board · optional" rows={boardRows} />
    </div>
  );
}

/**
 * A row's title serves as its caption and its React key, so titles must differ within a group.
 */
const RefineGroup = ({ title, rows }: { title: string; rows: ComponentProps<typeof ChipRow>[] }) => (
  <div>
    <h3 className="type-caption mb-1 flex items-center gap-3 text-text-2">
      {title}
      <span className="h-px flex-1 bg-line" />
    </h3>
    {rows.map(row => (
      <div key={row.title} className="flex items-start gap-2 py-0.5">
        <span className="type-caption w-[76px] shrink-0 pt-2 text-text-2">{row.title}</span>
        <ChipRow {...row} />
      </div>
    ))}
  </div>
);

function markOf(dim: SliceDimension, value: string) {
  if (dim === 'archetype') return <BoardShapeGlyph archetype={value} />;
  return dim === 'suit' ? <SuitTextureDots texture={value} size={7} /> : undefined;
}
