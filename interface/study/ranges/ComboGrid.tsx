/*
 * Draws one tile for each combo that the board leaves of a starting hand, filled from the bottom
 * by its weight and coloured by how it is played. The tiles come from comboCells, so a combo that
 * is absent from the input still appears, with weight 0. The grid keeps no state of its own: the
 * active combo comes in through the props, and pointing, focus and clicks go out through onHover
 * and onSelect.
 */
import type { Card } from '../../../poker/cards';
import { canonicalComboKey, comboGridColumns } from '../../../poker/comboClass';
import { formatPctShort } from '../../../poker/numberFormats';
import { classes } from '../../look';
import { ComboChip } from '../../table';
import { mixBackground } from '../actionMix';
import { comboCells, comboLabel, type ShownCombo } from './comboGrid.view';

/**
 * Fills a tile whose combo has weight but no frequencies, or no menu, to take colours from.
 */
export const ARRIVAL_COLOR = '#5f6d79';

type ComboGridProps = {
  handClass: string;
  combos: readonly ShownCombo[];
  board: readonly Card[];
  menu?: readonly string[];
  size?: 'sm' | 'md';
  showWeight?: boolean;
  activeCombo?: string | null;
  onSelect?: (combo: string) => void;
  onHover?: (combo: string | null) => void;
};

/** The single combos of a starting hand: how much of each is there, and what it does. */
export function ComboGrid(props: ComboGridProps) {
  const { handClass, combos, board, menu, size = 'sm', showWeight, activeCombo, onSelect, onHover } = props;
  const cells = comboCells(handClass, combos, board);
  return (
    <div
      className={classes('grid gap-1', size === 'md' && 'w-72 max-w-full')}
      style={{ gridTemplateColumns: `repeat(${comboGridColumns(cells.length)}, minmax(0, 1fr))` }}
      onPointerLeave={() => onHover?.(null)}
    >
      {cells.map(cell => {
        const isInRange = cell.weight > 0;
        // Compared by canonical key, so that the match does not hang on how either text is
        // written.
        const isActive = activeCombo && canonicalComboKey(activeCombo) === canonicalComboKey(cell.combo);
        const look = {
          className: classes(
            'relative grid place-items-center overflow-hidden rounded-md bg-white/4',
            size === 'md' ? 'h-14' : 'h-11',
            isActive && 'shadow-[inset_0_0_0_2px_white]',
          ),
          'aria-label': comboLabel(cell, menu),
          onPointerEnter: () => onHover?.(cell.combo),
          onFocus: () => onHover?.(cell.combo),
        };
        // The fill is capped at the height of the tile: a weight of 0.25 fills its lowest quarter,
        // and 1.3 fills no more than 1 does.
        const content = (
          <>
            {isInRange && (
              <span
                className="absolute inset-x-0 bottom-0"
                style={{
                  height: `${Math.min(1, cell.weight) * 100}%`,
                  background: cell.frequencies && menu ? mixBackground(menu, cell.frequencies) : ARRIVAL_COLOR,
                }}
              />
            )}
            <span className="relative flex flex-col items-center gap-0.5">
              <ComboChip combo={cell.combo} dim={!isInRange} />
              {showWeight && (
                <span className="rounded bg-black/45 px-1 font-study text-[11px] leading-4">
                  {formatPctShort(cell.weight)}
                </span>
              )}
            </span>
          </>
        );
        // A combo of weight 0 is no button, even where onSelect is given. It keeps its label and
        // its hover through the shared look, but a plain div takes no keyboard focus.
        return onSelect && isInRange ? (
          <button key={cell.combo} type="button" onClick={() => onSelect(cell.combo)} {...look}>
            {content}
          </button>
        ) : (
          <div key={cell.combo} role="img" {...look}>
            {content}
          </div>
        );
      })}
    </div>
  );
}
