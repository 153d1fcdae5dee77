/*
 * Draws the hands seen in a spot as a grid in which a stronger colour means more observations. The
 * spot's primary actions decide which action is wanted, and observedRange returns the cells
 * together with the action they really belong to. If the two differ, a line above the grid says
 * so. The chosen class is kept by the parent; a click only reports it.
 */
import { Eye } from 'lucide-react';
import type { HeroRangeRow } from '../../bridge/requests';
import { sumOf } from '../../figures/sums';
import { type DecisionSpot, defaultSpotActionFilter, SPOT_ACTION_FILTERS } from '../../insights/spots/decisionSpots';
import { countOf } from '../../words/forms';
import { EmptyState } from '../pieces/EmptyState';
import { HandGrid } from '../widgets';
import { observedRange } from './observedRange';

type ObservedRangeGridProps = {
  spot: DecisionSpot;
  rows: HeroRangeRow[];
  /**
   * The class that is enlarged in the grid, or null if none is chosen.
   */
  selected: string | null;
  onChoose: (handClass: string) => void;
};

const CELL = 'rounded-[3px] text-[11px] font-medium';

/** The hands that he held in the spot when he took the line. Where he never took it, those of another action, which is named. */
export function ObservedRangeGrid({ spot, rows, selected, onChoose }: ObservedRangeGridProps) {
  const wanted = defaultSpotActionFilter(spot.primaryActions);
  const { action, cells } = observedRange(rows, wanted);
  // Without any cell the grid is still drawn, faint and inert, so the place keeps its shape above
  // the message.
  if (cells.size === 0) {
    return (
      <>
        <HandGrid
          label="No hands"
          cellOf={() => ({ isInert: true, className: `${CELL} bg-white/4 text-text-3` })}
          className="opacity-30"
        />
        <EmptyState picture={<Eye size={28} strokeWidth={1.5} aria-hidden />} title="No observed hands for this spot" />
      </>
    );
  }
  // Adds up how often the hands were seen, while cells.size counts different classes: AKs seen
  // three times and QQ once are 2 combos and 4 observations.
  const observations = sumOf([...cells.values()], ({ count }) => count);
  return (
    <>
      {action !== wanted && (
        <p className="type-small mb-2 text-caution">
          No {labelOf(wanted)} here yet. These are hands with another action: {labelOf(action)}.
        </p>
      )}
      <HandGrid
        label="Observed range"
        onChoose={onChoose}
        cellOf={hand => {
          // A class that was never seen has no entry. It stays in the grid as an inert cell and
          // can't be chosen as a filter.
          const cell = cells.get(hand);
          if (!cell) return { isInert: true, title: hand, className: `${CELL} bg-white/3 text-text-3` };
          const isChosen = hand === selected;
          const told = `${hand} — ${countOf(cell.count, 'observation')}`;
          // The opacity is a fraction that becomes the share of orange in the mix: 0.4 gives 40%
          // orange and 60% ground colour. The text on top isn't faded by it, as it would be by a
          // CSS opacity.
          return {
            isChosen,
            title: told,
            label: told,
            className: `${CELL} cursor-pointer text-white transition-transform ${isChosen ? 'z-1 scale-[1.55] overflow-visible! ring-2 ring-accent' : ''}`,
            style: { background: `color-mix(in srgb, #ee7b30 ${cell.opacity * 100}%, var(--color-ground))` },
          };
        }}
      />
      <p className="mt-2 flex flex-wrap justify-between gap-x-3 text-[12px] text-text-2">
        <span>{cells.size} combos observed</span>
        <span>{countOf(observations, 'observation')}</span>
        <span>brighter = seen more often</span>
      </p>
    </>
  );
}

/**
 * A key that isn't among the filters is called All.
 */
const labelOf = (key: string) => SPOT_ACTION_FILTERS.find(filter => filter.key === key)?.label ?? 'All';
