/*
 * Shows, in a dialog, the hands one player revealed from one seat, on a hand grid filtered by
 * action. The outer component only handles the dialog's frame and passes the rest to the inner
 * one, which settles on an action, turns the rows into cells keyed by hand and picks one of three
 * views: no rows, no cells for the action, or the filled grid. The chosen action is owned by the
 * caller, so picking another in the control goes up through onChoose and comes back as a prop.
 */
import { Eye } from 'lucide-react';
import type { VillainRangeRow } from '../../../bridge/requests';
import { sumOf } from '../../../figures/sums';
import { countOf } from '../../../words/forms';
import { Dialog } from '../../pieces/Dialog';
import { EmptyState } from '../../pieces/EmptyState';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { HandGrid } from '../../widgets';
import { availableActions, RANGE_ACTION_FILTERS, type RangeAction, rangeCellIntensity } from './observedRange';

type ObservedRangeModalProps = {
  isOpen: boolean;
  onClose: () => void;
  title: string;
  posLabel: string;
  playerName: string;
  rows: VillainRangeRow[];
  /** The last one that was asked for. It holds where this seat has such hands. */
  chosen: RangeAction | null;
  onChoose: (action: RangeAction) => void;
};

/** The hands that he has shown from one seat, by what he had done with them. */
export function ObservedRangeModal({ isOpen, onClose, title, ...range }: ObservedRangeModalProps) {
  return (
    <Dialog isOpen={isOpen} onClose={onClose} title={title} className="max-w-[640px]">
      <ObservedRange {...range} />
    </Dialog>
  );
}

function ObservedRange({
  posLabel,
  playerName,
  rows,
  chosen,
  onChoose,
}: Omit<ObservedRangeModalProps, 'isOpen' | 'onClose' | 'title'>) {
  const actions = availableActions(rows);
  // The remembered choice wins if this seat offers it, then the first action on offer, then the
  // first filter, so there is a value and a label even when the list is empty. Falling back
  // doesn't call onChoose, so the remembered choice survives a seat that lacks it.
  const { value: action, label } =
    actions.find(({ value }) => value === chosen) ?? actions[0] ?? RANGE_ACTION_FILTERS[0];
  const cells = rangeCellIntensity(rows, action);
  const eye = <Eye size={32} strokeWidth={1.5} aria-hidden />;

  if (rows.length === 0) {
    return (
      <>
        <HandGrid label="No hands" cellOf={() => ({ isInert: true, className: CELL })} className="opacity-15" />
        <EmptyState
          picture={eye}
          title={`No observed hands from ${posLabel}`}
          text={`${playerName} hasn't gone to showdown from this position yet. Range data is only available for hands where cards were revealed.`}
        />
      </>
    );
  }
  if (cells.size === 0) {
    return (
      <EmptyState
        picture={eye}
        title={`No ${label} hands from ${posLabel}`}
        text="Try a different action filter above."
      />
    );
  }
  // Adds up the sightings over the cells: two combos seen 3 times and once make 2 combos and 4
  // observations in the line below the grid.
  const observations = sumOf([...cells.values()], ({ count }) => count);
  return (
    <>
      <p className="type-caption mb-2 text-text-2">Filter by action</p>
      <SegmentedControl
        label="Filter by action"
        value={action}
        onChange={onChoose}
        options={actions}
        className="mb-4"
      />
      <HandGrid
        label={`Hands shown from ${posLabel}`}
        cellOf={hand => {
          const cell = cells.get(hand);
          // A hand without a cell keeps its place in the grid, but is inert and has no count.
          if (!cell) return { title: hand, className: CELL, isInert: true };
          const told = `${hand} — ${countOf(cell.count, 'observation')}`;
          return {
            title: told,
            label: told,
            className: `${CELL} text-white`,
            style: { background: `rgb(25 168 78 / ${cell.opacity})` },
            children: (
              <>
                {hand}
                <span className="block text-[11px] leading-3 opacity-80">{cell.count}</span>
              </>
            ),
          };
        }}
      />
      <p className="mt-3 flex justify-between gap-4 text-[12px] text-text-2">
        <span>{countOf(cells.size, 'combo')} observed</span>
        <span>{countOf(observations, 'observation')}</span>
        <span>brighter = seen more often</span>
      </p>
    </>
  );
}

/**
 * Shared by the faint empty grid and the filled one. A seen hand's inline background overrides the
 * one set here.
 */
const CELL = 'cursor-default rounded-[3px] bg-white/4 font-medium text-[11px] text-text-3 leading-3';
