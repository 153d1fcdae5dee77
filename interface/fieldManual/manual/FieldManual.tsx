/*
 * Shows the pool reads of the chosen mode as a filtered and sorted list. The mode decides through
 * its lens and tells whether the pressure reads or the showdown groups are computed, and the other
 * list stays empty. Filters, sorting and mode are state of this component; RefineBar and the
 * header just call back into it. User changes to filters pass through choose or chooseSlice, which
 * drop repeats, and then through change, which stores and reports them. Lists, count and wording
 * follow from that state on the next render.
 */
import { useEffect, useMemo, useState } from 'react';
import { analytics } from '../../analytics';
import { readLocal, writeLocal } from '../../kit/localStore';
import { useIsLow } from '../../look/useMediaQuery';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { OnMaterial } from '../../poolReads/material';
import {
  type BoardSlice,
  countActiveFilters,
  isSameSlice,
  MANUAL_SLICES,
  type ManualFilter,
  NO_FILTERS,
} from '../manualFilters';
import { PressureReadsList } from '../pressure/PressureReadsList';
import { PRESSURE_SORTS, type PressureSort, pressureReads } from '../pressure/pressureList';
import { ShowdownTellsList } from '../showdown/ShowdownTellsList';
import { SHOWDOWN_SORTS, type ShowdownSort, showdownGroups } from '../showdown/tellList';
import { ManualBackdrop, ManualHeader } from './ManualHeader';
import { FIELD_MANUAL_MODES, type ManualMode } from './manualModes';
import { RefineBar } from './RefineBar';

/**
 * Holds '1' for open and '0' for closed. Nothing is stored until the player first toggles the bar.
 */
const FIELD_MANUAL_REFINE_KEY = 'ov_field_manual_refine_open';

/** Line by line how the pool reacts to bets. The first of the live modes is open. */
export function FieldManual({ modes = FIELD_MANUAL_MODES }: { modes?: ManualMode[] }) {
  const liveModes = modes.filter(({ live }) => live);
  // At least one live mode is required, as the first is taken without a check. It is just a
  // starting value: a later change of the modes prop does not move the player to another mode.
  const [mode, setMode] = useState(liveModes[0]!);
  const [filters, setFilters] = useState(NO_FILTERS);
  const [pressureSort, setPressureSort] = useState<PressureSort>('edge');
  // The snap mode starts with the weak hands on top, the others with the strong ones. chooseMode
  // repeats this rule, so the two must be changed together.
  const [showdownSort, setShowdownSort] = useState<ShowdownSort>(mode.id === 'snap' ? 'weak' : 'strong');
  // Counts for the refine bar only on the first render, when nothing is stored: closed in a low
  // window, open otherwise. Resizing later does not fold or unfold it.
  const isLow = useIsLow();
  // Until the player decides, the filters are open where they leave room for the list.
  const [isRefining, setIsRefining] = useState(
    () => (readLocal(FIELD_MANUAL_REFINE_KEY) ?? (isLow ? '0' : '1')) !== '0',
  );
  const { lens, tells } = mode;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each visit
  useEffect(() => analytics.fieldManualViewed({ lens, variant: 'page' }), []);

  // The hook has to run in every mode, so the lens is tested inside it. Outside the pressure lens
  // it costs nothing and gives an empty list, which also keeps PressureReadsList off the page.
  const reads = useMemo(
    () => (lens === 'pressure' ? pressureReads(filters, pressureSort) : []),
    [lens, filters, pressureSort],
  );
  const groups = useMemo(
    () => (tells ? showdownGroups(filters, showdownSort, tells) : []),
    [tells, filters, showdownSort],
  );
  // Follows the lens, as the noun does, so that the count, the sort control and the empty message
  // speak of the same list.
  const count = lens === 'pressure' ? reads.length : groups.length;
  const noun = lens === 'pressure' ? 'spot' : 'tell';

  // Counts the active filters from next, because filters still holds the values of the current
  // render after setFilters.
  function change(next: typeof filters, filter: string, value: string) {
    setFilters(next);
    analytics.fieldManualFilterChanged({
      filter,
      value,
      active_filters_count: countActiveFilters(next),
      lens,
    });
  }
  function choose(filter: ManualFilter, value: string) {
    // Pressing the chosen value again is ignored here, since ChipRow reports that press too.
    // Without the test each repeat would send an event for a change that did not happen.
    if (filters[filter] !== value) change({ ...filters, [filter]: value }, filter, value);
  }
  function chooseSlice(slice: BoardSlice | null) {
    // A null slice removes the current one, but the event still needs the name of its filter. That
    // comes from the slice being removed: clearing one reports its own dimension with the value
    // 'all'. With no slice before or after, changed is null and nothing happens.
    const changed = slice ?? filters.slice;
    if (!changed || isSameSlice(slice, filters.slice)) return;
    change({ ...filters, slice }, MANUAL_SLICES[changed.dim].filter, slice?.val ?? 'all');
  }
  // The source tells the two clear buttons apart in the event. The sort order and the mode are
  // left as they are.
  function clear(source: 'refine_bar' | 'empty_state') {
    analytics.fieldManualFiltersCleared({ cleared_count: countActiveFilters(filters), lens, source });
    setFilters(NO_FILTERS);
  }
  function toggleRefine() {
    // isRefining is still the old state here, so the opposite is stored: closing an open bar
    // writes '0'.
    writeLocal(FIELD_MANUAL_REFINE_KEY, isRefining ? '0' : '1');
    analytics.fieldManualRefineToggled({ open: !isRefining, lens });
    setIsRefining(!isRefining);
  }
  // Sorting returns to the default of the new mode, but the filters are kept, so a player can
  // compare the same selection across modes.
  function chooseMode(chosen: ManualMode) {
    setMode(chosen);
    setPressureSort('edge');
    setShowdownSort(chosen.id === 'snap' ? 'weak' : 'strong');
  }

  return (
    <OnMaterial material="instrument">
      <ManualBackdrop />
      <div className="relative mx-auto max-w-[1320px] px-6 pb-16 max-md:px-4">
        <ManualHeader mode={mode} modes={liveModes} onChoose={chooseMode} />
        {/* Above a long list in a low window the filters stay in view. */}
        <div className="low:sticky low:top-0 low:z-10 low:bg-ground">
          <RefineBar
            filters={filters}
            choose={choose}
            chooseSlice={chooseSlice}
            clear={() => clear('refine_bar')}
            isOpen={isRefining}
            onToggle={toggleRefine}
          />
          <div className="flex flex-wrap items-center justify-between gap-3 py-3 low:py-1">
            <p className="text-[14px] text-text-2" aria-live="polite">
              <b className="text-text">{count}</b> {count === 1 ? noun : `${noun}s`}
            </p>
            {lens === 'pressure' ? (
              <SegmentedControl
                label="Sort"
                isLabelShown
                options={PRESSURE_SORTS}
                value={pressureSort}
                onChange={setPressureSort}
              />
            ) : (
              <SegmentedControl
                label="Sort"
                isLabelShown
                options={SHOWDOWN_SORTS}
                value={showdownSort}
                onChange={setShowdownSort}
              />
            )}
          </div>
        </div>
        {count === 0 && (
          <p className="py-16 text-center text-text-2">
            No {noun}s for the current filters.{' '}
            <button
              type="button"
              onClick={() => clear('empty_state')}
              className="h-8 underline underline-offset-4"
              style={{ color: mode.accent }}
            >
              Clear filters
            </button>
            .
          </p>
        )}
        {reads.length > 0 && <PressureReadsList reads={reads} />}
        {groups.length > 0 && <ShowdownTellsList groups={groups} />}
      </div>
    </OnMaterial>
  );
}
